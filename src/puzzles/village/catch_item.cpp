/*
 * Plays a catching game in a window: sources drop things, physics lets them fall, and each one
 * that touches the basket scores a point. CatchItemCtrl keeps the clock, walks the character and
 * moves items between a list of those in the air and a list of those free for reuse. Sources and
 * text displays subscribe to its events. They and the items reach it through the static instance,
 * so it has to be enabled before their first frame. When time runs out the sources stop, but the
 * score is handed over only after the last item has left the air.
 */
#include "puzzles/village/catch_item.h"

#include "engine/data/random.h"
#include "engine/names/register.h"
#include "engine/physics/layers.h"
#include "engine/ui/canvas.h"
#include "fsm_actions/state_machines.h"
#include "input/input_mode.h"
#include "input/press.h"
#include "tool_core/tools.h"

namespace Puzzle {

// ---- what falls -----------------------------------------------------------------------------------------------------

void CatchItem_Item::Begin(engine::Vec3 startPosition, float yLimit) {
    object().SetPosition(startPosition);
    object().SetLocalAngle(0);  // the rim may have turned it
    object().layer = engine::LayerNumber("Fruit");
    object().SetActive(true);
    // In the window's own coordinates, the same in which OnUpdate measures the item's height.
    endY = yLimit;
    curSpeed = engine::random.Range(minSpeed, maxSpeed);
    // A reused item still has the motion of its last fall, which would add to the new push.
    rigid->velocity = {};
    rigid->spin = 0;
    rigid->simulated = true;
    rigid->Push({0, startYForce});
}

void CatchItem_Item::OnUpdate() {
    if (!rigid->simulated) return;
    // With a limit of 100, a fall at 130 is set back to 100 and one at 90 is left alone. Sideways
    // motion is dropped as well once the limit is passed.
    if (rigid->velocity.y < -curSpeed) rigid->velocity = {0, -curSpeed};
    if (CatchItemCtrl::instance->Place(object()).y < endY) Hide();
}

void CatchItem_Item::Hide() {
    // This flag also tells whether the item is still in play: OnUpdate and OnContact ignore it
    // from here on.
    rigid->simulated = false;
    object().SetActive(false);
    CatchItemCtrl::instance->AddToGC(*this);
}

void CatchItem_Item::OnContact(Moment moment, bool, Ref<Object>) {
    // Catching switches simulated off, so a second contact of the same item brings no second
    // point. What was touched is not looked at; the layers have to see to it that only the basket
    // is met.
    if (moment == Moment::Enter && rigid->simulated) OnCaught();
}

void CatchItem_Item::OnCaught() {
    CatchItemCtrl::instance->AddScore(*this);
    Hide();
}

// ---- the game -------------------------------------------------------------------------------------------------------

void CatchItemCtrl::OnEnable() {
    instance = *this;
    // The setting is global, so the former one is kept and put back in OnDisable.
    stepsBefore = std::exchange(engine::physicsSteps, engine::PhysicsSteps::Fixed);
}

void CatchItemCtrl::OnDisable() {
    isPlaying = false;
    // Over a copy, because Hide takes the item out of curList through AddToGC.
    for (auto& item : std::vector(curList)) item->Hide();
    engine::physicsSteps = stepsBefore;
}

void CatchItemCtrl::BeginGame(float time, std::function<void(int score)> finished) {
    // Ends a start or an ending of an earlier game that is still waiting, which would otherwise
    // run into this one.
    StopRoutines();
    isPlaying = false;
    score = 0;
    curTimeCount = std::max(time, 1e-6f);  // without any time it is over at once, yet it has been played
    // The goal is where the character already stands, so he does not set off by himself.
    lastX = Place(*character).x;
    eventOnEnd = std::move(finished);
    Start([this]() -> engine::Routine {
        co_await engine::Seconds(0.5f);
        isPlaying = true;
        onBeginGame.Raise();
    });
}

void CatchItemCtrl::OnUpdate() {
    if (!isPlaying) return;
    Walk();
    // Catches the one frame in which the clock reaches zero, so End starts once: 0.01 seconds left
    // and a frame of 0.016 give 0, and in the next frame wasLeft is false. isPlaying stays true
    // meanwhile, so the last items can still be caught.
    bool wasLeft = curTimeCount > 0;
    curTimeCount = std::max(curTimeCount - engine::now.delta, 0.0f);
    if (wasLeft && curTimeCount == 0) Start(End());
    eventOnTimeCount.Raise(curTimeCount);
}

/// To where a press is, or as far as keys and gamepad push.
void CatchItemCtrl::Walk() {
    auto place = object().ToLocal(character->Position());
    auto keys = GameInput::GameInputManager::DefaultInputAction();
    float push = keys ? keys->UI()["NavigateAll"].Value().x : 0;
    // A push aims at the edge on its side. When it ends, the goal becomes the present place and he
    // stops.
    if (std::abs(push) > 0.5f)
        lastX = push < 0 ? MinX() : MaxX();
    else if (isPushed)
        lastX = place.x;
    isPushed = std::abs(push) > 0.5f;
    // Comes after the keys and therefore wins over them.
    if (auto pressed = GameInput::PressedAt()) lastX = object().ToLocal(engine::Canvas::ToScene(object(), *pressed)).x;
    float way = lastX - place.x;
    // Within one unit he counts as arrived, which keeps him from trembling about the goal.
    if (std::abs(way) <= 1) return;
    // At speed 50 a frame of 0.02 seconds allows 1 unit. A shorter way is walked exactly, so he
    // does not overshoot. The clamp needs edgeLeft to lie left of edgeRight.
    float step = std::min(charMoveSpeed * engine::now.delta, std::abs(way));
    place.x = std::clamp(place.x + std::copysign(step, way), MinX(), MaxX());
    character->SetPosition(object().ToScene(place));
}

engine::Routine CatchItemCtrl::End() {
    // Stops the sources first; otherwise the list below might not run empty.
    onTimeOver.Raise();
    while (!curList.empty()) co_await engine::NextFrame();
    isPlaying = false;
    onEndGame.Raise();
    // A copy, since the callback may begin a new game and replace eventOnEnd.
    if (auto tell = eventOnEnd) tell(score);
}

void CatchItemCtrl::AddItem(Object& from) {
    auto item = GetItem();
    curList.push_back(item);
    item->Begin(from.Position(), LimitPosY());
}

// Takes the item that has been free the longest and clones only when none is free, so the number
// of copies follows how many were in the air at once.
Ref<CatchItem_Item> CatchItemCtrl::GetItem() {
    if (gcList.empty()) return QvTool::QvExtension::Clone(prbItem, false);
    auto item = gcList.front();
    gcList.erase(gcList.begin());
    return item;
}

void CatchItemCtrl::AddToGC(CatchItem_Item& item) {
    std::erase(curList, Ref(item));
    // Hiding an item twice must not list it twice, or it could be handed out for two falls at the
    // same time.
    if (!std::ranges::count(gcList, Ref(item))) gcList.push_back(item);
}

void CatchItemCtrl::AddScore(CatchItem_Item&) { onScore.Raise(++score); }

void CatchItemCtrl::Face(float side) {
    if (!isPlaying) return;
    auto scale = character->LocalScale();
    // Only the sign changes: a width of 2 with side -1 becomes -2.
    scale.x = std::copysign(scale.x, side);
    character->SetLocalScale(scale);
}

// ---- where it falls from --------------------------------------------------------------------------------------------

void CatchItem_Fsm::OnFirstFrame() {
    // With neither a machine nor repetition there is nothing to start or stop.
    if (!fsm && !repeatCreate) return;
    CatchItemCtrl::instance->onBeginGame.Add(*this, [this] { OnBegin(); });
    CatchItemCtrl::instance->onTimeOver.Add(*this, [this] { OnTimeOver(); });
}

void CatchItem_Fsm::OnBegin() {
    PM_Extensions::SetState(fsm, beginState);
    if (repeatCreate) Start(RepeatCreate());
}

engine::Routine CatchItem_Fsm::RepeatCreate() {
    while (true) {
        // The wait comes before the first drop and is drawn anew each time. The loop has no end of
        // its own; OnTimeOver and OnDisable stop it.
        co_await engine::Seconds(engine::random.Range(minTimeCreate, maxTimeCreate));
        AddItem();
    }
}

void CatchItem_Fsm::OnTimeOver() {
    PM_Extensions::SetState(fsm, timeOverState);
    StopRoutines();
}

void CatchItem_Fsm::AddItem() { CatchItemCtrl::instance->AddItem(object()); }

// Picks x between the edges in the window's coordinates and keeps the source's own height and
// depth, then turns the place back into the scene's.
engine::Vec3 CatchItem_Fsm::GetRandomPos() const {
    auto& ctrl = *CatchItemCtrl::instance;
    auto own = ctrl.object().ToLocal(object().Position());
    return ctrl.object().ToScene({engine::random.Range(ctrl.MinX(), ctrl.MaxX()), own.y, own.z});
}

// ---- what is told ---------------------------------------------------------------------------------------------------

void CatchItem_Score::OnFirstFrame() {
    CatchItemCtrl::instance->onScore.Add(*this, [this](int score) { OnScore(score); });
}
void CatchItem_TimeCount::OnFirstFrame() {
    CatchItemCtrl::instance->eventOnTimeCount.Add(*this, [this](float time) { TimeCount(time); });
}

void TapOpenCatchItem::OpenPanel() {
    if (!prbPanel) return engine::LogInfo("config or panel is null");
    auto panel = QvTool::UIPopupWindowCtrl::OpenDialogByTemplate(prbPanel, false, false);
    if (!panel) return;
    window = panel->object();
    // The game may outlast this component, so the callback checks its reference before using it.
    panel->BeginGame(time, [self = Ref(*this)](int score) {
        if (self) self->OnFinished(score);
    });
}

void TapOpenCatchItem::OnFinished(int score) {
    engine::LogInfo("Game Finished score is :" + std::to_string(score));
    onEndGame.Raise(score);
    if (hidePanelOnComplete) QvTool::UIPopupWindowCtrl::HideWindow(window);  // a reward may lie over it by now
}

REGISTER(Puzzle::CatchItem_Item)
REGISTER(Puzzle::CatchItemCtrl)
REGISTER(Puzzle::CatchItem_Fsm)
REGISTER(Puzzle::CatchItem_Score)
REGISTER(Puzzle::CatchItem_TimeCount)
REGISTER(Puzzle::TapOpenCatchItem)

}  // namespace Puzzle
