/*
 * Dresses villagers by choosing sprites from lists by index. Human treats coat, head and legs
 * alike: a Part names the list, the stored index and the drawing method, and Apply, Random,
 * ForceRefresh and Refresh work on whichever Part they get. HumanExtra adds gloves and a scarf and
 * passes Human the season to refresh for. SetHumanState lets a state machine change these pieces
 * one by one through HumanExtra.
 */
#include "scene_play/villagers.h"

#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"
#include "fsm_actions/component_actions.h"
#include "progress/flow_data.h"
#include "tool_core/lists.h"

namespace GameFlow {

using Renderer = Ref<engine::SpriteRenderer>;

// Goes round by one end only, not by remainder: of 5 sprites, 5 and 9 both give 0, and -1 gives 4.
// The list must not be empty, since no index would fit it.
static int Wrapped(int index, const SpriteList& all) {
    int count = int(all.size());
    return index >= count ? 0 : index < 0 ? count - 1 : index;
}

static int PlaceOf(const Renderer& shown, const SpriteList& sprites) {
    return shown ? QvTool::QvExtension::IndexOf(sprites, shown->sprite) : -1;
}
static void Show(const std::vector<Renderer>& all, const std::shared_ptr<engine::Sprite>& sprite) {
    for (auto& one : all)
        if (one) one->sprite = sprite;
}

// ---- what there is to wear ------------------------------------------------------------------------------------------

Season Human::curSeason() const { return season == SeasonType::FlowManager ? FlowData::CurSeason : Season(season); }

// Empty while there is no manager, and the lists below are then empty as well.
std::shared_ptr<ResHuman> Human::res() const {
    return ResMonoManager::HasInstance() ? ResMonoManager::instance()->resCurSeason : nullptr;
}
SpriteList Human::heads() const {
    auto all = res();
    return !all ? SpriteList() : isMale ? all->GetMaleHeads() : all->GetFamaleHeads();
}
SpriteList Human::legs() const {
    auto all = res();
    return !all ? SpriteList() : isMale ? all->GetMaleLegs() : all->GetFamaleLegs();
}
std::vector<ResHuman::Coat_Arm> Human::coat_arm() const {
    auto all = res();
    return all ? all->GetCoat_Arms() : std::vector<ResHuman::Coat_Arm>();
}
SpriteList Human::coats() const {
    SpriteList coats;
    // Keeps the order of the pairs, since DrawCoat uses an index into this list to find coat and
    // arm together.
    for (auto& pair : coat_arm()) coats.push_back(pair.coat);
    return coats;
}

// ---- head, coat and legs --------------------------------------------------------------------------------------------

void Human::DrawHead(int index) { sprHead->sprite = heads().at(std::size_t(index)); }
void Human::DrawLegs(int index) { Show(sprLegs, legs().at(std::size_t(index))); }
void Human::DrawCoat(int index) {
    // Coat and arm come from one pair, so the sleeves fit the body.
    auto [coat, arm] = coat_arm().at(std::size_t(index));
    if (sprBody) sprBody->sprite = coat;
    if (sprCover) {
        sprCover->object().SetLocalPosition({});
        sprCover->sprite = coat;
    }
    Show(sprArms, arm);
}

// What the shared methods need to know about one piece of clothing. Apply also compares its
// address, so the three constants below are passed by reference and not copied.
struct Human::Part {
    const char* name;  // in the log
    bool isOwn;        // special villagers never change it
    int Human::*index;
    SpriteList (Human::*choice)() const;
    Renderer (*shown)(const Human&);
    void (Human::*draw)(int index);
};
const Human::Part Human::coat{
    "Coat", true, &Human::mCoatIndex, &Human::coats, [](auto& human) { return human.sprBody; }, &Human::DrawCoat};
const Human::Part Human::head{
    "Head", true, &Human::mHeadIndex, &Human::heads, [](auto& human) { return human.sprHead; }, &Human::DrawHead};
// All leg renderers get the same sprite, so the first can speak for them. Without any, Seen gives
// -1.
const Human::Part Human::leg{"Leg",
                             false,
                             &Human::mLegIndex,
                             &Human::legs,
                             [](auto& human) { return human.sprLegs.empty() ? Renderer() : human.sprLegs.front(); },
                             &Human::DrawLegs};

// Reads the place from the sprite that is drawn, not from the stored index, so the two can differ.
int Human::Seen(const Part& part) const { return PlaceOf(part.shown(*this), (this->*part.choice)()); }

/// Empty, with an error line, where there is nothing to choose from.
SpriteList Human::Choice(const Part& part) {
    auto all = (this->*part.choice)();
    if (all.empty()) engine::LogError(fmt::format("Human - this scene has no {} for a villager", part.name), *this);
    return all;
}

void Human::Apply(const Part& part, int index) {
    // Special villagers keep coat and head, but their legs may still change. Leaving before Choice
    // also avoids an error line for them.
    if (isSpec && part.isOwn) return;
    auto all = Choice(part);
    if (all.empty()) return;
    index = Wrapped(index, all);
    // A coat that is already worn is not drawn again. The index is wrapped by now, so going round
    // a list of one coat also ends here.
    if (&part == &coat && index == mCoatIndex) return;
    (this->*part.draw)(index);
    this->*part.index = index;
}

void Human::Random(const Part& part) {
    // A random coat may be the present one, and then nothing changes.
    if (auto all = Choice(part); !all.empty()) Apply(part, engine::random.Range(0, int(all.size())));
}

void Human::ForceRefresh(const Part& part, int index) {
    auto all = Choice(part);
    if (all.empty()) return;
    // Unlike Apply, this does not wrap. With 4 pieces, index 4 is refused with a warning and the
    // old piece stays, where Apply would take piece 0.
    if (index < 0 || index >= int(all.size()))
        return engine::LogWarning(
            fmt::format("Human - 此人物在{}没有对应的{}<{}>", engine::EnumName(curSeason()), part.name, index), *this);
    // A wrapped index is at least 0, so -1 makes it differ from the stored one and gets an equal
    // coat past the check in Apply.
    this->*part.index = -1;
    Apply(part, index);
}

void Human::Refresh(const Part& part, Season wanted) {
    // Copied first, because ForceRefresh overwrites the stored index. -1 means that nothing was
    // chosen yet, so there is nothing to repeat.
    int index = this->*part.index;
    if (index == -1)
        return engine::LogWarning(fmt::format("Human - 此人物在{}没有对应的 {} 请检查当前Index<{}>",
                                              engine::EnumName(season), part.name, index),
                                  *this);
    RefreshWithSeason(
        wanted, [&](int present) { ForceRefresh(part, present); }, index);
}
void Human::RefreshWithSeason(Season wanted, const std::function<void(int)>& action, int index) {
    // The wanted season is only borrowed: curSeason answers with it while the action runs, and the
    // villager's own setting returns afterwards.
    auto own = std::exchange(season, SeasonType(wanted));
    engine::Guard([&] { action(index); }, *this);
    season = own;
}

// Set, Next and Previous wrap at the ends. With 5 coats, Next after 4 gives 0 and Previous before
// 0 gives 4. The same holds for head and legs.
void Human::SetCurCoatIndex(int index) { Apply(coat, index); }
void Human::CoatNext() { Apply(coat, mCoatIndex + 1); }
void Human::CoatPrevious() { Apply(coat, mCoatIndex - 1); }
void Human::CoatRandom() { Random(coat); }
void Human::RefreshCoat(Season wanted) { Refresh(coat, wanted); }
void Human::ForceRefreshCoat(int index) { ForceRefresh(coat, index); }
int Human::GetCurCoatIndex() const { return Seen(coat); }

void Human::SetCurHeadIndex(int index) { Apply(head, index); }
void Human::HeadNext() { Apply(head, mHeadIndex + 1); }
void Human::HeadPrevious() { Apply(head, mHeadIndex - 1); }
void Human::RefreshHead(Season wanted) { Refresh(head, wanted); }
void Human::ForceRefreshHead(int index) { ForceRefresh(head, index); }
int Human::GetCurHeadIndex() const { return Seen(head); }

void Human::SetCurLegIndex(int index) { Apply(leg, index); }
void Human::LegNext() { Apply(leg, mLegIndex + 1); }
void Human::LegPrevious() { Apply(leg, mLegIndex - 1); }
void Human::LegRandom() { Random(leg); }
void Human::RefreshLeg(Season wanted) { Refresh(leg, wanted); }
void Human::ForceRefreshLeg(int index) { ForceRefresh(leg, index); }
int Human::GetCurLegIndex() const { return Seen(leg); }

// The head stays as it is.
void Human::RandomWear() {
    CoatRandom();
    LegRandom();
}

void RandomListItemHuman::OnIndexRefresh(int number) {
    if (!human) return;
    // Whatever is neither head nor coat goes to the legs. A number beyond the list is refused by
    // ForceRefresh.
    part == Part::Head   ? human->ForceRefreshHead(number)
    : part == Part::Coat ? human->ForceRefreshCoat(number)
                         : human->ForceRefreshLeg(number);
}

// ---- scarf and gloves -----------------------------------------------------------------------------------------------

std::shared_ptr<ResHuman_Extra> HumanExtra::res() const { return ResManager::GetWinterHumanExtra(); }
SpriteList HumanExtra::gloves() const {
    auto all = res();
    return all ? all->sprsGlove : SpriteList();
}
SpriteList HumanExtra::scarfs() const {
    auto all = res();
    return all ? all->sprsScarf : SpriteList();
}

Ref<Human> HumanExtra::CurHuman() {
    // Looked up at the first need and kept. The clothes can be refreshed only with a Human on the
    // same object.
    if (!mHuman) mHuman = object().Get<Human>();
    return mHuman;
}
Season HumanExtra::fromSeason() {
    auto season = toSeason();
    // Spring has no season before it in the numbering, so it goes back to Winter; the others step
    // down by one.
    return season == Season::Spring ? Season::Winter : Season(int(season) - 1);
}

void HumanExtra::RefreshCoat(bool isSwitch) { CurHuman()->RefreshCoat(isSwitch ? toSeason() : fromSeason()); }
void HumanExtra::RefreshHead(bool isSwitch) { CurHuman()->RefreshHead(isSwitch ? toSeason() : fromSeason()); }
void HumanExtra::RefreshLeg(bool isSwitch) { CurHuman()->RefreshLeg(isSwitch ? toSeason() : fromSeason()); }
// One bit for each piece: 1 gloves, 2 scarf, 4 coat, 8 head, 16 legs. State 5 is 4 + 1, so it
// shows the gloves, takes the coat of toSeason, hides the scarf and leaves head and legs to
// fromSeason. A cleared bit is an order too, not a piece left alone.
void HumanExtra::RefreshState(int state) {
    RefreshCoat(state & 4);
    RefreshHead(state & 8);
    RefreshLeg(state & 16);
    SetGlove(state & 1);
    SetScarf(state & 2);
}

void HumanExtra::SetGlove(bool show) {
    for (auto& glove : sprsGlove)
        if (glove) glove->SetEnabled(show);
}
void HumanExtra::ToggleGlove() {
    // Each glove flips by itself, so one shown and one hidden simply change places.
    for (auto& glove : sprsGlove)
        if (glove) glove->SetEnabled(!glove->Enabled());
}
void HumanExtra::SetScarf(bool show) {
    if (sprScarf) sprScarf->SetEnabled(show);
}
// Without a scarf this passes false, and SetScarf then does nothing.
void HumanExtra::ToggleScarf() { SetScarf(sprScarf && !sprScarf->Enabled()); }

void HumanExtra::SetCurGloveIndex(int index) {
    auto all = gloves();
    // The wrapped index is compared, so a full round back to the same gloves draws nothing. An
    // empty list goes on to RefreshGloves, which logs the error.
    if (!all.empty() && Wrapped(index, all) == mGloveIndex) return;
    if (!all.empty()) mGloveIndex = Wrapped(index, all);
    RefreshGloves();
}
void HumanExtra::RefreshGloves() {
    auto all = gloves();
    if (all.empty()) return engine::LogError("HumanExtra - there are no gloves", *this);
    // Wrapped once more, because the stored index may lie beyond the present list; it then shows
    // the first.
    Show(sprsGlove, all[std::size_t(Wrapped(mGloveIndex, all))]);
}

void HumanExtra::ChangeScarfIndex(const SpriteList& sprites, int index) {
    if (sprites.empty()) return engine::LogError("HumanExtra - there are no scarves", *this);
    if (sprScarf) sprScarf->sprite = sprites[std::size_t(Wrapped(index, sprites))];
}
void HumanExtra::StepScarf(int by) {
    auto all = scarfs();
    // No index is stored for the scarf: the step counts from the sprite that is shown. With 3
    // scarves, 2 + 1 wraps to 0 and 0 - 1 wraps to 2.
    ChangeScarfIndex(all, PlaceOf(sprScarf, all) + by);
}
void HumanExtra::ScarfNext() { StepScarf(1); }
void HumanExtra::ScarfPrevious() { StepScarf(-1); }
void HumanExtra::RefreshScarf() { StepScarf(0); }

REGISTER(GameFlow::ResMonoManager)
REGISTER(GameFlow::Human)
REGISTER(GameFlow::RandomListItemHuman)
REGISTER(GameFlow::HumanExtra)
REGISTER(GameFlow::HumanExtra_Winter)

/// A note for scene authors, without effect.
class PM_Human_AutoSetAnim : public Component {
    DESCRIBE(PM_Human_AutoSetAnim, (Component), ())
};
// Scene data finds it by this name, which differs from that of the class.
REGISTER_NAMED("GameFlow._PM_Human_AutoSetAnim", PM_Human_AutoSetAnim)

}  // namespace GameFlow

namespace GameAction {

/// Dresses a villager, piece by piece. Unset pieces stay.
class SetHumanState : public QvTool::Actions::PM_SetComponent<GameFlow::HumanExtra> {
public:
    engine::Field<bool> glove, scarf;     ///< Whether they show.
    engine::Field<bool> coat, head, leg;  ///< True: of the present season. False: of the one before.

private:
    void OnScriptEnter() override {
        using GameFlow::HumanExtra;
        // Pairs each field with the method that carries it out, in the order in which they run. A
        // new piece needs only a field and a line here.
        const std::pair<const engine::Field<bool>&, void (HumanExtra::*)(bool)> pieces[] = {
            {glove, &HumanExtra::SetGlove},
            {scarf, &HumanExtra::SetScarf},
            {coat, &HumanExtra::RefreshCoat},
            {head, &HumanExtra::RefreshHead},
            {leg, &HumanExtra::RefreshLeg}};
        // Unset is not the same as false: false hides gloves or scarf, or asks for clothes of the
        // season before.
        for (auto& [wanted, change] : pieces)
            if (!wanted.IsNone()) ((*script).*change)(wanted);
    }
    DESCRIBE(SetHumanState, (PM_SetComponent<GameFlow::HumanExtra>), (glove, scarf, coat, head, leg))
};
REGISTER(GameAction::SetHumanState)

}  // namespace GameAction
