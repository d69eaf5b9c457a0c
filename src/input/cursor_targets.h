#pragma once
#include "input/cursor.h"

namespace GameInput {

/// A place that the gamepad's cursor jumps to. Where things stand far apart, it needs no steering: a push of the stick
/// takes it to the next target in that direction. A scene switches that on by the EnableCurrent of any target, and it
/// ends with the scene. The cursor's keys have to be live, see GamePlaySwitch.
class CursorSelectable : public Component {
public:
    int group = 0;           ///< Only the targets of one group count at a time.
    float maxDistance = 10;  ///< How far a push reaches from here, in units of the scene,
    float maxAngel = 30;     ///< and how many degrees beside its direction.

    void EnableCurrent() { Enable(group); }
    void DisableCur() { DisableCurrent(); }

    static void Enable(int group);  ///< The cursor goes to the nearest one.
    static void DisableCurrent() { SetCurIsEnable(false); }
    static bool CurIsEnable();
    static void SetCurIsEnable(bool);
    static int CurGroup();
    static void SetCurGroup(int);
    static inline bool IsScreenMode = false;  ///< Targets stand in window pixels, not in the scene.

    static Ref<CursorSelectable> CurSelectable();  ///< Where the cursor was sent last.
    static void DoRecentSelection();               ///< To the target that is nearest to the cursor.
    static void MoveCursor(Ref<CursorSelectable> target, float time);
    using List = std::vector<Ref<CursorSelectable>>;
    static const List* GetList(int group);  ///< Those that are on, in the order in which they came on. Or none.
    static const List* GetCurList() { return GetList(CurGroup()); }
    static int Sort(const Ref<CursorSelectable>& l, const Ref<CursorSelectable>& r) {
        return l->tmpDis < r->tmpDis ? -1 : 1;
    }
    static Ref<CursorCtrl> cursorCtrl() { return CursorCtrl::HasInstance() ? CursorCtrl::instance() : nullptr; }
    static bool IsGamePad() { return GameInputManager::IsGamePad(); }
    static std::string GetLog(Ref<CursorSelectable>);

    void OnEnable() override;
    void OnDisable() override;

private:
    static void OnPush(engine::Vec2 stick);
    bool Contains(CursorSelectable& candidate, engine::Vec2 stick) const;

    // As seen from the present target at the last push.
    float tmpDis = 0, tmpAngel = 0;
    engine::Vec2 tmpDir;
    DESCRIBE(CursorSelectable, (Component), (group, maxDistance, maxAngel, EnableCurrent, DisableCur))
};

}  // namespace GameInput
