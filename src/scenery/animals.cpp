/*
 * Brings a cow and a pig to life, part by part. On the first frame unwired parts are looked up by
 * path and the body's idling is started; a callback then waits before MoveParts sets the smaller
 * parts going. Beside this the pig runs an endless loop of pauses and walks, and isWalking tells
 * its tap handler when to do nothing.
 */
#include "scenery/animals.h"

#include "animation/animator_routines.h"
#include "engine/data/random.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"

using engine::Animator;
using namespace Zuv::Extensions::AnimatorExtension;

static void FindPart(const Object& animal, Ref<Animator>& part, std::string_view path) {
    if (part) return;
    if (auto* found = animal.Child(path)) part = found->Get<Animator>();
}
static void PlayAll(std::initializer_list<Ref<Animator>> parts, const std::string& state) {
    for (auto& part : parts)
        if (part) part->Play(state, 0, 0);
}

// ---- cow ------------------------------------------------------------------------------------------------------------

void AniCowCtrller::OnFirstFrame() {
    FindPart(object(), headCtrller, "Cow_body/Cow_head");
    FindPart(object(), earCtrller, "Cow_body/Cow_head/EarCtrller");
    FindPart(object(), tailCtrller, "Cow_body/Cow_tail");
    RandomStartIdling(*this, bodyAnimators, 1, [this] { Start(WaitTimeAndDo(*this, 1, [this] { MoveParts(); })); });
}
void AniCowCtrller::MoveParts() {
    RandomPlayOnAnimation(headCtrller, *this, headStateList, 70);
    RandomPlayOnTime(earCtrller, *this, earStateList, earTimeRound, 0);
    RandomPlayOnAnimation(tailCtrller, *this, tailStateList, 35);
}
void AniCowCtrller::OnPointerClick() { PlayAll({headCtrller, earCtrller, tailCtrller}, "Tap"); }

// ---- pig ------------------------------------------------------------------------------------------------------------

void AniPigCtrller::OnFirstFrame() {
    FindPart(object(), bodyCtrller, "Pig_body");
    FindPart(object(), headCtrller, "Pig_body/Pig_head");
    FindPart(object(), noseCtrller, "Pig_body/Pig_head/Pig_nose");
    FindPart(object(), legCtrller, "Pig_body/Leg_Parent");
    FindPart(object(), tailCtrller, "Pig_body/Pig_tail");
    // Walk subtracts the length from x, so a positive one leads left. For a pig that looks right
    // 0.4 becomes -0.4, and its first walk goes right.
    if (!faceLeft) walkLength = -walkLength;
    RandomStartIdling(*this, bodyAnimators, 1, [this] { Start(WaitTimeAndDo(*this, 1, [this] { MoveParts(); })); });
    Start(Walks());
}
void AniPigCtrller::OnDisable() {
    // A walk cut short doesn't reach its own reset, and taps would stay ignored.
    isWalking = false;  // the walk ends with it
    InputBase::OnDisable();
}
void AniPigCtrller::MoveParts() {
    RandomPlayOnAnimation(headCtrller, *this, headStateList, 70);
    RandomPlayOnTime(noseCtrller, *this, noseStateList, noseTimeRound, 0);
    RandomPlayOnAnimation(tailCtrller, *this, tailStateList, 35);
}
void AniPigCtrller::OnPointerClick() {
    if (!isWalking) PlayAll({bodyCtrller}, "Tap");
}

Routine AniPigCtrller::Walks() {
    while (true) {
        co_await Seconds(engine::random.Range(walkCoolDown.at(0), walkCoolDown.at(1)));
        co_await Walk();
        RandomStartIdling(*this, bodyAnimators, 0);
    }
}

Routine AniPigCtrller::Walk() {
    constexpr float duration = 3.66f;
    auto scale = object().LocalScale();
    // The exchange returns the old value: the first walk keeps the facing, each later one mirrors
    // it.
    if (std::exchange(passFirst, true)) scale.x = -scale.x;
    object().SetLocalScale(scale);

    PlayAll({bodyCtrller, headCtrller, noseCtrller, legCtrller, tailCtrller}, "Walk");
    isWalking = true;
    auto start = object().LocalPosition();
    auto began = engine::now.scaled;
    // Each place is reckoned from start, so frames add up no error. With a straight path and
    // length 0.4, 1.83 of 3.66 seconds takes 0.2 off x.
    for (float passed = 0; passed < duration; passed = float(engine::now.scaled - began)) {
        auto place = start;
        place.x -= DefineWalkpath() * walkPath.Evaluate(passed / duration);
        object().SetLocalPosition(place);
        co_await NextFrame();
    }
    // The loop's last step falls short of the full time, so the end is set outright. This must
    // come before onRight flips, since DefineWalkpath takes its sign from it.
    start.x -= DefineWalkpath();
    object().SetLocalPosition(start);
    object().SetLocalScale(scale);  // whatever a clip has made of it
    isWalking = false;
    onRight = !onRight;
}

REGISTER(AniCowCtrller)
REGISTER(AniPigCtrller)
