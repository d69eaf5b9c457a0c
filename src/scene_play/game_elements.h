#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/machine/machine.h"

/// Something that lies over a season scene: a bar, a button, a title. It comes and goes by two states of its machine.
/// It shows while everybody agrees: the game (puzzles, poems and the opening of a scene hide all elements), the element
/// itself, and the answer to whether elements may show right now.
class UIGameElement : public Component {
public:
    using DelInternalState = std::function<bool()>;

    Ref<engine::Machine> fsm;
    std::string enterState = "Enter", exitState = "Exit";
    bool localStateIsShow = true;
    DelInternalState onInternalState;  ///< Its own answer, in place of everybody's.

    static inline bool GlobalStateIsShow = false;
    static inline StaticEvent<bool&> onGlobalInternalState;  ///< The last one that answers counts.
    static void Show();
    static void Hide();
    static void RefreshState();  ///< Everybody looks anew whether to show.

    void CheckState() { SwitchState(NeedShow() ? enterState : exitState); }
    void SetLocalState(bool isShow);
    void Enter() { SwitchState(enterState); }
    void Exit() { SwitchState(exitState); }
    void SwitchState(const std::string& state);
    bool IsEnter() const { return curState == enterState; }
    bool NeedShow() const { return GlobalStateIsShow && localStateIsShow && InternalIsShow(); }
    bool InternalIsShow() const { return onInternalState ? onInternalState() : GlobalInternalIsShow(); }
    static bool GlobalInternalIsShow();

    void SetUpDefaults() override;
    void OnCreate() override;
    void OnDestroy() override;

private:
    std::string curState;  // the last one that it was sent to
    DESCRIBE(UIGameElement, (Component),
             (fsm, enterState, exitState, localStateIsShow, Show, Hide, CheckState, IsEnter, SetLocalState, Enter, Exit))
};
