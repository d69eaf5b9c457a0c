#pragma once
#include "achievements/achievement_checks.h"
#include "audio/sound_requests.h"
#include "engine/machine/machine.h"
#include "scene_play/pointer_objects.h"

/// A snake hides among the weeds of a field, in each row behind one of them. It shows itself, then the weeds change
/// places, and the player says where it is now.
namespace Puzzle {

class WeedsSnakeRow;
class WeedsSnakeCtrl;

/// One of the weeds that can be chosen.
class WeedsSnake : public InputBase {
public:
    Ref<WeedsSnakeRow> row;
    void Init(Ref<WeedsSnakeRow> itsRow) { row = itsRow; }
    void OnPointerClick() override;
    DESCRIBE(WeedsSnake, (InputBase), ())
};

/// Its machine leads each round: "Begin" shows the snake, lets weeds change places and calls EnableInput; then follows
/// "DoRight" or "DoWrong". It finds in its variables, where it has them: "switchCount", "realGo", and after each
/// CalcRandom "switchGo1" and "switchGo2" with their places "switchPos1" and "switchPos2".
class WeedsSnakeRow : public Component {
public:
    int switchCount = 3;             ///< How often two weeds change places.
    std::vector<Ref<Object>> weeds;  ///< Each carries a WeedsSnake.
    Ref<engine::Machine> fsm;
    std::vector<engine::Vec3> poses;   ///< Where the weeds stood at first.
    Ref<Object> realGo;                ///< The one that hides the snake.
    Ref<Object> switchGo1, switchGo2;  ///< Those that change places next.
    bool canInput = false;
    Ref<WeedsSnakeCtrl> ctrl;

    void Begin(Ref<WeedsSnakeCtrl>);
    void RandomReal();
    void CalcRandom();
    void EnableInput() { canInput = true; }
    void DisableInput() { canInput = false; }
    void ExitGame();  ///< Every weed back to its place.
    void ReBegin() {}
    void PlaySwitchSound();
    engine::Array GetFakeSnake() const;  ///< All other weeds.
    void OnClickWeedsSnake(const Object& weed);

    void OnCreate() override;
    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }
    DESCRIBE(WeedsSnakeRow, (Component),
             (switchCount, weeds, fsm, canInput, Begin, RandomReal, CalcRandom, EnableInput, DisableInput, ExitGame,
              ReBegin, PlaySwitchSound, GetFakeSnake))
};

/// All rows together. Wrong choices are counted in a mark over all games.
class WeedsSnakeCtrl : public Component {
public:
    std::vector<Ref<WeedsSnakeRow>> rows;
    bool beginOStart = true;           ///< In its first frame, else the scene calls Begin.
    float finishDelay = 3;             ///< Seconds from the last find to the end.
    bool freeCamOnFinished = true;     ///< Gives the camera back to the player,
    bool hideUiElementOnStart = true;  ///< and the status display, which is away meanwhile.
    std::string markStep = "WeedsSnakeStep", markFinished = "WeedsSnakeFinish";
    Event<> eventOnBeginGame, eventCorrect, eventWrong, eventFinished;
    int curCount = 0;      ///< Rows that are done.
    int curFailCount = 0;  ///< Earlier games included.
    QvTool::SoundReference switchPosSound;
    Ref<QvSystem::AchievementCheckCount> achievementChecker;  ///< Hears at the win how often it went wrong.
    Ref<QvTool::SoundPlay> sp;                                ///< While it sounds, no second one begins.

    int targetCount() const { return int(rows.size()); }
    void Begin();
    void PlaySwitchSound();
    void FindReal();
    void FindFake();

    void OnFirstFrame() override {
        if (beginOStart) Begin();
    }
    void OnPause() override { KeepWin(); }
    void OnQuit() override { KeepWin(); }

private:
    void Finished();
    void KeepWin();
    bool isWon = false;  // and not yet told
    DESCRIBE(WeedsSnakeCtrl, (Component),
             (rows, beginOStart, finishDelay, freeCamOnFinished, hideUiElementOnStart, markStep, markFinished,
              eventOnBeginGame, eventCorrect, eventWrong, eventFinished, curCount, curFailCount, achievementChecker,
              switchPosSound, Begin, PlaySwitchSound))
};

}  // namespace Puzzle
