#pragma once
#include "input/controls.h"
#include "tool_core/scene/singleton.h"

namespace GameInput {

/// What the player is doing. Each has keys of its own.
BOOST_DEFINE_ENUM_CLASS(GamePlayInputType, GamePlay, Pause, Puzzle, Puzzle_Item, Illustration, Puzzle_Cursor, Menu)

/// Decides which keys of play are live. While a scene loads, none is.
class GamePlayInput : public Singleton_Dynamic<GamePlayInput> {
public:
    /// Enables exactly the maps of that type. Asked for the present type, it leaves alone what others did to the maps.
    static void SwitchAction(GamePlayInputType);
    static void DoDefault();                        ///< Free play in a season, the menu elsewhere.
    static void NavigateAction(GamePlayInputType);  ///< Until BackNavigateAction returns to the one before.
    static void BackNavigateAction();
    static void SetEnable(engine::ActionMap&, bool enable);

    static GamePlayInputType curInputType();
    static bool HasItem();               ///< Whether the keys of the item bar are live.
    static engine::Vec2 GetMoveValue();  ///< Where the gamepad pushes the cursor.

    static std::shared_ptr<GamePlayMap> Controls();  ///< None before anybody has switched. The maps need it.
    static engine::ActionMap& ActItem() { return Maps().ItemCtrl(); }
    static engine::ActionMap& ActCursor() { return Maps().Cursor(); }
    static engine::ActionMap& ActCamera() { return Maps().Camera(); }
    static engine::ActionMap& ActGamePlayButton() { return Maps().GamePlayButton(); }
    static engine::ActionMap& ActPuzzle() { return Maps().Puzzle(); }
    static engine::ActionMap& ActIllustration() { return Maps().Illustration(); }
    static engine::ActionMap& ActPause() { return Maps().Pause(); }

    void Init() override;
    bool IsDontDestroy() override { return true; }

private:
    static GamePlayMap& Maps();
    DESCRIBE(GamePlayInput, (Singleton_Dynamic<GamePlayInput>), ())
};

/// On a panel or an object of the scene: while it is on, the player has these keys; afterwards the scene's own.
class GamePlaySwitch : public Component {
public:
    GamePlayInputType inputType = GamePlayInputType::GamePlay;

    void OnEnable() override { GamePlayInput::SwitchAction(inputType); }
    void OnDisable() override { GamePlayInput::DoDefault(); }
    DESCRIBE(GamePlaySwitch, (Component), (inputType))
};

}  // namespace GameInput
