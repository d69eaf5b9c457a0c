#pragma once
#include "audio/sound_requests.h"
#include "puzzles/village/drag_games.h"

/// A figure that is built of things from the scene: each one dropped fills the next step, whether it belongs there or
/// not, and shows which. Once all steps are filled, the order is judged. The place calls OnDrop with what was dropped.
///     {"Puzzle.SnowmanCtrl": {"config": [{"sortDrager": "Big ball", "placePos": "Belly", "rightObj": "Belly"}]}}
namespace Puzzle {

class SnowmanCtrl : public DragGame {
public:
    struct Config {
        Ref<DragTrigger> sortDrager;  ///< What belongs into this step,
        Ref<Object> placePos;         ///< and where.
        Ref<Object> rightObj;         ///< Shows in its place if it came in its turn. None: it lies there itself.
        Ref<Object> wrongObj;         ///< The same if it didn't.
        float height = 0;  ///< Its pictures stand on what lies there already, and lift what comes next. 0: just there.

        bool IsRightPlace(const Ref<DragTrigger>& part) const { return sortDrager == part; }
        Ref<Object> GetPlacePos(bool isRight) const;
        void ActiveRightObj() const { Replace(rightObj); }
        void ActiveWrongObj() const { Replace(wrongObj); }

    private:
        void Replace(const Ref<Object>& picture) const;
        DESCRIBE(Config, (), (sortDrager, placePos, rightObj, wrongObj, height))
    };

    bool isLockCam = false;      ///< The player can't look around meanwhile: only where all parts lie in one view.
    bool resetOnFailed = false;  ///< Otherwise the scene begins anew, once the failure has been seen.
    std::vector<Config> config;
    std::vector<Ref<DragTrigger>> curDragers;  ///< What has been dropped, in that order.
    float moveTime = 0.07f;
    QvTool::SoundReference soundPickUp, soundPut1, soundPut2;  ///< The last one for all but the first drop.
    float volumePut1 = 0.5f, volumePut2 = 0.5f;
    Event<> onFailed, onFinished;

    void BeginGame();
    void ResetToBegin();  ///< Everything lies where it lay at first.
    void OnDrop(Ref<DragTrigger> part);
    void PlayPickUpSound() { soundPickUp.Play(); }

private:
    const Config& curConfig() const { return config.at(curDragers.size() - 1); }
    Config GetConfig(const Ref<DragTrigger>& part) const;
    float Top() const;
    void SetCamInput(bool) const;
    void Check();
    DESCRIBE(SnowmanCtrl, (DragGame),
             (isLockCam, resetOnFailed, config, curDragers, moveTime, soundPickUp, soundPut1, volumePut1, soundPut2,
              volumePut2, onFailed, onFinished, BeginGame, ResetToBegin, OnDrop, PlayPickUpSound))
};

}  // namespace Puzzle
