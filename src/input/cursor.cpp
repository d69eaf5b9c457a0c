/*
 * The manager keeps one current group, and the group one current item, which is its look for a
 * state. With a real mouse, each update moves the group to the pointer, tells listeners of the new
 * place and turns the left button into the pressed or default state; in simulation, others move it
 * through SetCursorPos. Without a group, the hardware pointer shows instead. A panel's group puts
 * itself on top when it is enabled and remembers the one before it, so open panels form a chain
 * that must stay whole in whatever order they close.
 */
#include "input/cursor.h"

#include "content_tables/resource_assets.h"
#include "engine/application/application.h"
#include "engine/names/register.h"
#include "engine/reset.h"
#include "engine/ui/hit_test.h"
#include "input/input.h"
#include "tool_core/tools.h"

// How the pointer looks and where it is. What it does for a gamepad is in cursor_hand.cpp.
namespace QvTool {

using engine::Canvas, engine::Platform, engine::Vec2, engine::Vec3;

REGISTER(QvTool::CursorItem)
REGISTER(QvTool::CursorGroup)
REGISTER(QvTool::CursorGroup_Dynamic)
REGISTER(QvTool::CursorManager)

static const bool UNNAMED = engine::AtReset([] { CursorManager::IsMobile = false; });

static void Switch(const Ref<CursorItem>& item, bool isOn) {
    if (item) item->object().SetActive(isOn);
}

// ---- a look ---------------------------------------------------------------------------------------------------------

Ref<CursorManager> CursorGroup::Manager() { return CursorManager::LastInstance; }
bool CursorGroup::IsEnable() { return CursorManager::IsEnable(); }

// Null means the default item. Setting the item that already shows skips the exit, but calls
// OnStateEnter once more.
void CursorGroup::SetCurrentItem(Ref<CursorItem> item) {
    if (!item) item = cursorDefault;
    if (auto before = CurrentItem(); before != item) {
        Switch(before, false);
        if (before) before->OnStateExit();
    }
    mCurShow = item;
    Switch(item, true);
    if (item) item->OnStateEnter();
}

Ref<CursorItem> CursorGroup::GetCursorItem(const std::string& state) const {
    if (state == CursorManager::State_Default) return cursorDefault;
    if (state == CursorManager::State_Pressed) return cursorPressed;
    return tabelCursorData.First(&CursorData::stateName, state).item;
}

void CursorGroup::SwitchState(const std::string& state) {
    // Null must not go on to SetCurrentItem, which would take it for the default: a state without
    // an item leaves the look as it is.
    if (auto item = GetCursorItem(state)) SetCurrentItem(item);
}

void CursorGroup::OnSelected() {
    if (tabelCursorData)
        for (auto& row : *tabelCursorData.Rows) Switch(row.item, false);
    Switch(cursorPressed, false);
    // Last, so that the default shows even if a row or the pressed look shares its item. Neither
    // OnStateExit nor OnStateEnter is called on this way.
    Switch(cursorDefault, true);
    mCurShow = cursorDefault;
}

// ---- a panel's own look ---------------------------------------------------------------------------------------------

void CursorGroup_Dynamic::Enable() {
    if (!IsEnable()) return;
    if (mCanvas) mCanvas->object().SetActive(true);
    object().SetActive(true);
}

void CursorGroup_Dynamic::Disable() {
    (mCanvas ? mCanvas->object() : object()).SetActive(false);
    Leave();  // also when it was hidden before
}

void CursorGroup_Dynamic::SetCanvasEnable(bool isEnable) {
    if (mCanvas) mCanvas->SetEnabled(isEnable);
}

void CursorGroup_Dynamic::OnEnable() {
    if (!IsEnable()) {
        object().SetActive(false);
        return engine::LogWarning("Cursor Manager 并未启用，你应该使用Enable()来进行显示与隐藏，或者应该隐藏此物品");
    }
    auto current = Manager()->curShowCG();
    if (current == Ref<CursorGroup>(*this)) return;  // it was only hidden, or covered by another panel's
    Leave();                                         // from under another one: it comes to the top
    preCursorGroup = current;
    Manager()->SetCurrentCursor(*this);
}

/// As deep as the manager's own cursor.
void CursorGroup_Dynamic::OnFirstFrame() {
    auto canvas = Manager() ? Manager()->CurCanvas() : nullptr;
    if (!canvas || !mCanvas) return;
    mCanvas->overridesSorting = true;
    mCanvas->sortingOrder = canvas->sortingOrder;
    mCanvas->sortingLayer = canvas->sortingLayer;
}

void CursorGroup_Dynamic::OnDisable() {
    if (Manager() && !Manager()->IsHiding()) GiveBack();
}

/// Closed under another panel, it must not come back: whoever lies above it returns to what was before it.
void CursorGroup_Dynamic::Leave() {
    // If this one is on top, GiveBack settles it, and the walk below finds nobody who points here.
    // Otherwise, with C over B over A, closing B finds B in C's preCursorGroup and puts A there,
    // so C later returns to A. The walk ends at null or at a group that is no panel's.
    GiveBack();
    auto above = Manager() ? Manager()->curShowCG() : nullptr;
    while (auto panel = above ? above->object().Get<CursorGroup_Dynamic>() : nullptr) {
        above = panel->preCursorGroup;
        if (above != Ref<CursorGroup>(*this)) continue;
        panel->preCursorGroup = std::exchange(preCursorGroup, nullptr);
        return;
    }
}

/// One that another panel's has replaced gives nothing back.
void CursorGroup_Dynamic::GiveBack() {
    if (!Manager() || Manager()->curShowCG() != Ref<CursorGroup>(*this)) return;
    // With nothing before it this hands over null, and the manager shows the hardware pointer.
    Manager()->SetCurrentCursor(std::exchange(preCursorGroup, nullptr));
}

// ---- the manager ----------------------------------------------------------------------------------------------------

Ref<CursorManager> CursorManager::instance() {
    // Made from the prefab when first asked for, but not while the world closes, when a late call
    // would bring up a new one. The result can be null, so callers have to check it.
    if (!HasInstance() && !engine::world.closing) {
        auto prefab = ResManager::GetCursorManagerPrefab();
        if (auto manager = prefab ? prefab->Get<CursorManager>() : nullptr) {
            QvTools::AddChild(Ref<Object>(), manager, true, false);
            engine::LogInfo("Cursor Manager is created With ResManager!!");
        }
    }
    return HasInstance() ? Singleton::instance() : nullptr;
}

// Goes by LastInstance, because instance() might create a manager just to answer the question.
bool CursorManager::IsEnable() { return LastInstance && LastInstance->Enabled(); }
bool CursorManager::IsTouchPlatform() { return engine::platform == Platform::Phone; }

void CursorManager::Init() {
    LastInstance = *this;
    displayMode = engine::platform == Platform::Desktop ? CursorDisplayMode::RealMouse : CursorDisplayMode::Simulation;
    if (IsTouchPlatform()) {
        IsMobile = true;
        if (disableOnMobils) {
            SetEnabled(false);
            object().SetActive(false);
            object().name += "(Disable)";
            // A manager that is disabled here neither listens for the input mode nor shows the
            // default group.
            return;
        }
        GameInput::GameInputManager::OnInputModeChange.Add(*this, [this](GameInput::InputMode mode) {
            if (hideOnTouchInput && mode == GameInput::InputMode::Touch) HideCurrent();
        });
    }
    if (launchOnAwake && defaultCursorGroup) SwitchDefaultGroup();
}

void CursorManager::SetActiveState(bool active) {
    if (!LastInstance || !LastInstance->object().ActiveInScene()) return engine::LogInfo("LastInstance is null!!");
    // Comes before ShowCurrent, which does nothing for a disabled manager. Switching off hides the
    // group but leaves it in mCurShow, so switching on brings the same one back.
    LastInstance->SetEnabled(active);
    if (!active) return LastInstance->HideCurrent();
    LastInstance->ShowCurrent();
    LastInstance->HideHardwareCursor();
}

void CursorManager::RefreshEvent() {
    if (HasInstance() && IsEnable()) eventOnChangePos.Raise(instance()->GetCursorPos());
}

// ---- how it looks ---------------------------------------------------------------------------------------------------

void CursorManager::SetCurrentCursor(Ref<CursorGroup> group) {
    if (group == mCurShow) return;
    // Replaced before the old group is switched off: a panel's OnDisable gives the cursor back
    // only while its group is still the current one, and would otherwise call in here again in the
    // middle of the change.
    auto before = std::exchange(mCurShow, group);
    if (before) before->object().SetActive(false);
    if (!group) return ShowHardwareCursor();
    HideHardwareCursor();
    // A disabled manager only notes the group; ShowCurrent can show it once the manager is
    // enabled.
    if (!Enabled()) return;
    group->object().SetActive(true);
    group->OnSelected();
    if (isLog) engine::LogInfo("显示光标", group->object());
}

void CursorManager::SwitchGroup(const std::string& name) {
    auto group = tabelCursorGroup.First(&CursorGroupData::name, name).item;
    // Stops here, since passing null on would drop the current group and show the hardware
    // pointer.
    if (!group) return engine::LogError("Don't found Curosr Group " + name);
    SetCurrentCursor(group);
}

void CursorManager::SetState(const std::string& state) {
    if (state == lastState) return;
    if (mCurShow) mCurShow->SwitchState(state);
    lastState = state;
}
void CursorManager::SetStateAndIgnoreListener(const std::string& state) {
    SetState(state);
    ignoreListener = true;
}
void CursorManager::SetStateAndEnableListener(const std::string& state) {
    SetState(state);
    ignoreListener = false;
}

// ---- whether it shows -----------------------------------------------------------------------------------------------

void CursorManager::HideCurrent() {
    if (!mCurShow) return;
    // Tells a panel's OnDisable that its group is hidden only for a while. Without it, the panel
    // would give its place back, and ShowCurrent would then show another group.
    isHiding = true;
    mCurShow->object().SetActive(false);
    isHiding = false;
    if (isLog) engine::LogInfo("Cursor 隐藏光标 ", mCurShow->object());
}
void CursorManager::ShowCurrent() {
    if (!Enabled() || !mCurShow) return;
    mCurShow->object().SetActive(true);
    if (isLog) engine::LogInfo("Cursor 显示光标 ");
}

void CursorManager::HideHardwareCursor() {
    // OnUpdate calls this whenever the mouse moves, so only a real change goes on to the
    // application.
    if (!std::exchange(hardwareCursorIsShowing, false)) return;
    engine::application->ShowPointer(false);
    if (isLog) engine::LogInfo("Cursor 隐藏硬件光标");
}
void CursorManager::ShowHardwareCursor() {
    if (std::exchange(hardwareCursorIsShowing, true)) return;
    engine::application->ShowPointer(true);
    if (isLog) engine::LogInfo("Cursor 显示硬件光标");
}

bool CursorManager::IsShowing() const {
    // With a real mouse and no group, the hardware pointer is the cursor; in simulation, no group
    // means that nothing shows.
    if (IsRealMouse() && !mCurShow) return hardwareCursorIsShowing;
    return mCurShow && mCurShow->object().ActiveInScene();
}

// ---- where it is ----------------------------------------------------------------------------------------------------

Vec2 CursorManager::GetCursorPos() const {
    bool followsMouse = IsRealMouse() && Input::mousePosition() != Vec2();  // else that hasn't been anywhere yet
    if (followsMouse) return Input::mousePosition();
    return mCurShow ? Canvas::ToScreen(mCurShow->object(), mCurShow->object().Position()) : Vec2();
}

/// Whether it has moved.
static bool MoveTo(Object& cursor, Vec2 screenPoint) {
    auto place = Canvas::ToScene(cursor, screenPoint);
    // Compared in the scene, where the cursor lives, so that a pointer at rest raises no event.
    if (Near(cursor.Position(), place)) return false;
    cursor.SetPosition(place);
    // After the move, so that a listener who asks a simulated cursor for its position gets the new
    // one.
    CursorManager::eventOnChangePos.Raise(screenPoint);
    return true;
}

void CursorManager::SetCursorPos(Vec3 position) {
    if (!Enabled() || !IsSimulation() || !mCurShow) return;
    // Takes a screen point and ignores z. A hidden cursor comes back only if this really moves it;
    // the place where it already is leaves it hidden.
    if (MoveTo(mCurShow->object(), position.xy())) ShowCurrent();
}

void CursorManager::OnUpdate() {
    if (!IsRealMouse() || !mCurShow || !mCurShow->object().ActiveInScene()) return;
    auto mouse = Input::mousePosition();
    if (mouse == Vec2()) return;  // it hasn't been anywhere yet: the cursor waits in the middle
    if (MoveTo(mCurShow->object(), mouse)) HideHardwareCursor();
    bool isHeld = Input::GetMouseButton(0);
    // Only a change of the button sets a state. While the listener is off, curIsPressed keeps its
    // old value, so a button that is still held when it comes on again is noticed then.
    if (!IsListenerMouse() || isHeld == curIsPressed) return;
    curIsPressed = isHeld;
    SetState(isHeld ? State_Pressed : State_Default);
}

engine::Hit CursorManager::CheckRaycastObjects(Vec2 position) {
    auto hit = engine::Front(position);
    if (engine::IsPressed(simulatedPointer)) return hit;  // whoever is pressed still needs his event
    // Cleared as a whole, so that nothing of the last event stays. The press position equals the
    // position, so the new event starts without any distance dragged.
    auto& event = simulationPointerData() = {};
    event.pointer = simulatedPointer;
    event.position = event.pressPosition = position;
    event.hit = hit;
    return hit;
}

}  // namespace QvTool
