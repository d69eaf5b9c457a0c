/*
 * Three games of dragging, and a hand that shows the player how. Each game opens the groups of its
 * things through DragGame, hears of drops, and closes the groups before it tells of the win, so
 * listeners find nothing movable. RulePlaceInSceneCtrl compares what lies in each place with what
 * belongs there, CombineCtrl replaces a pair by the next kind, and CombineCtrl_AllInOne counts
 * different things dropped.
 */
#include "puzzles/village/drag_games.h"

#include "engine/animation/animator.h"
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/time/clock.h"
#include "tool_core/lists.h"
#include "tool_core/tables/log_switch.h"
#include "tool_core/time/game_clock.h"

using namespace QvTool::QvExtension;

namespace Puzzle {

REGISTER(Puzzle::DragHint)
REGISTER(Puzzle::RulePlaceInSceneCtrl)
REGISTER(Puzzle::CombineCtrl)
REGISTER(Puzzle::CombineCtrl_AllInOne)

// ---- groups ---------------------------------------------------------------------------------------------------------

void DragGame::Open(const Things& things) {
    groups.clear();
    for (auto& thing : things)
        if (!Contains(groups, thing->Group())) groups.push_back(thing->Group());
    for (int group : groups) DragTrigger::Begin(group);
}
void DragGame::Close() {
    // The list is emptied before the groups are stopped, so a second Close, as from OnDestroy
    // after a win, stops nothing twice.
    for (int group : std::exchange(groups, {})) DragTrigger::Stop(group);
}

void DragHint::Show() {
    waits = false;
    // With the time already at the limit, the hand appears in the next update in which the thing
    // can be dragged, without the usual wait.
    open = after;
}

/// One way takes two seconds, the last part of them in rest.
void DragHint::OnUpdate() {
    waits |= bool(DragTrigger::curPickUpItem());
    bool isOpen = !waits && thing && thing->IsOn() && thing->IsEnable() && goal;
    open = isOpen ? open + engine::now.delta : 0;
    hand->SetActive(open > after);
    if (open <= after) return;
    // The move takes 1.4 seconds and the rest 0.6. At 0.35 seconds `way` is 0.25, which the easing
    // below turns into about 0.16; from 1.4 on it stays 1.
    float way = std::min(std::fmod(open - after, 2.0f) / 1.4f, 1.0f);
    object().SetPosition(Lerp(thing->object().Position(), goal->Position(), way * way * (3 - 2 * way)));
}

// ---- each in its place ----------------------------------------------------------------------------------------------

void RulePlaceInSceneCtrl::OnFirstFrame() {
    if (beginOnStart) BeginGame();
}

static void Show(Ref<DragTrigger> thing, const char* state) {
    if (auto animator = thing->object().Get<engine::Animator>(); animator && animator->HasState(state))
        animator->Play(state);
}

void RulePlaceInSceneCtrl::BeginGame() {
    if (configs.empty()) return;
    // One thing is enough, because all of them share its group.
    Open({configs[0].dragTrigger});
    for (auto& thing : laid)
        if (thing) Show(thing, "Rests");
    // Only the first game finds `laid` empty, since it is filled below. A later BeginGame
    // therefore doesn't add the listeners again.
    if (laid.empty()) Listen();
    for (auto& [thing, place] : configs) place->SetDropEnable(true);
    laid.assign(configs.size(), nullptr);
    isPlaying = true;
}

void RulePlaceInSceneCtrl::Listen() {
    for (std::size_t i = 0; i < configs.size(); i++) {
        auto& [thing, place] = configs[i];
        thing->onBeginDrag.Add(*this, [this] { eventOnBeginDrag.Raise(); });
        place->onDrop.Add(*this, [this, i](Ref<DragTrigger> dropped) { OnDrop(i, dropped); });
        place->onClick.Add(*this, [this, i](auto) { OnClickDrop(i); });
    }
}

static void GlideOnto(Ref<DragTrigger> thing, engine::Vec3 place) {
    StaticQvTimeCount::DoQvTimeCount(thing, 0.1f, [=](float time, float sum) {
        thing->object().SetPosition(Lerp(thing->object().Position(), place, engine::Fraction(time, sum)));
    });
}

void RulePlaceInSceneCtrl::OnDrop(std::size_t place, Ref<DragTrigger> thing) {
    // A full place takes no second thing until a tap has emptied it in OnClickDrop.
    configs[place].dropTrigger->SetDropEnable(false);
    laid[place] = thing;
    GlideOnto(thing, configs[place].dropTrigger->object().Position());
    Show(thing, thing == configs[place].dragTrigger ? "Fits" : "Wrong");
    // Compared place by place; an empty one holds null and so differs from its configured thing.
    if (!std::ranges::equal(laid, configs, {}, {}, &Config::dragTrigger)) return;
    isPlaying = false;
    Close();
    eventOnFinish.Raise();
    LogSwitch("RulePlaceInSceneCtrlLog")("Rule Place Scene - Finish~");
}

/// Whatever the player has in his hand can be laid there by the same tap.
void RulePlaceInSceneCtrl::OnClickDrop(std::size_t place) {
    if (!isPlaying || !laid[place]) return;
    auto thing = std::exchange(laid[place], nullptr);
    thing->ResetToBegin();
    Show(thing, "Rests");
    configs[place].dropTrigger->SetDropEnable(true);
}

// ---- two become one -------------------------------------------------------------------------------------------------

void CombineCtrl::OnDropAndCreaterNext(Ref<DragTrigger> dropped) {
    auto target = dropped->DropTarget();
    SetActive(target, false);
    SetActive(dropped, false);
    auto middle = engine::Lerp(dropped->object().Position(), target->object().Position(), 0.5f);
    // With three templates, two of the second kind give a copy of the third, and two of the third
    // give finishTarget. A group that isn't among the templates ends the game too.
    auto kind = std::ranges::find(stepTemplates, dropped->Group(), [](auto& one) { return one->Group(); });
    bool isLast = kind == stepTemplates.end() || std::next(kind) == stepTemplates.end();
    auto next = isLast ? finishTarget : Clone((*std::next(kind))->object());
    next->SetPosition(middle);
    next->SetActive(true);
    if (isLast) DoFinish();
}

void CombineCtrl::DoFinish() {
    Close();
    onFinished.Raise();
}

// ---- all into one ---------------------------------------------------------------------------------------------------

/// Shown first: a group doesn't know those that are hidden.
void CombineCtrl_AllInOne::BeginGame() {
    checkDrager.clear();
    for (auto& thing : allDrager) SetActive(thing, true);
    Open(allDrager);
}

void CombineCtrl_AllInOne::OnDrop(Ref<DragTrigger> thing) {
    if (deactiveOnDrop) SetActive(thing, false);
    // A thing dropped again is not counted twice.
    if (Contains(checkDrager, thing)) return;
    checkDrager.push_back(thing);
    if (checkDrager.size() == allDrager.size()) DoFinish();
}

void CombineCtrl_AllInOne::DoFinish() {
    Close();
    onFinished.Raise();
}

void CombineCtrl_AllInOne::SetToFinishedState() {
    // Only the look of the end: no event is raised and no group is closed.
    for (auto& thing : allDrager) SetActive(thing, false);
}

}  // namespace Puzzle
