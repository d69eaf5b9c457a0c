#pragma once
#include "scene_play/drag_and_drop.h"

/// Games in the picture, with things that are dragged: DragTrigger and DropTrigger carry them, the games judge. They
/// are begun by BeginGame and store nothing: what a win changes is wired to it, with a mark by which the scene opens in
/// its finished look.
namespace Puzzle {

/// Nothing of a game can be moved before it has begun, nor once it is over or has gone with its scene.
class DragGame : public Component {
public:
    using Things = std::vector<Ref<DragTrigger>>;
    void OnDestroy() override { Close(); }

protected:
    void Open(const Things&);  ///< All things of their groups lie again where they lay at first.
    void Close();

private:
    std::vector<int> groups;
    DESCRIBE(DragGame, (Component), ())
};

/// A hand that shows how something is dragged, again and again, until the player has taken anything up himself. Show
/// brings it back.
///     {"name": "Hand", "from": "puzzles/drag-hand",
///      "parts": [{"Puzzle.DragHint": {"thing": "Cloud", "goal": "Hill"}}]}
class DragHint : public Component {
public:
    Ref<DragTrigger> thing;
    Ref<Object> goal;
    Ref<Object> hand;    ///< Its picture.
    float after = 3;     ///< Seconds since the thing can be dragged.
    bool waits = false;  ///< Only Show brings it.

    void Show();
    void OnUpdate() override;

private:
    float open = 0;  // seconds
    DESCRIBE(DragHint, (Component), (thing, goal, hand, after, waits, Show))
};

/// Each thing has its place. All can be laid anywhere, and a tap on a full place sends its thing back. The thing's own
/// animator tells by "Fits" or "Wrong" how it lies, and by "Rests" that it has been taken away. They have one group,
/// and keep `disableColOnDrop`, or they would take the tap.
class RulePlaceInSceneCtrl : public DragGame {
public:
    struct Config {
        Ref<DragTrigger> dragTrigger;
        Ref<DropTrigger> dropTrigger;  ///< Where it belongs.
        DESCRIBE(Config, (), (dragTrigger, dropTrigger))
    };
    bool beginOnStart = false;
    std::vector<Config> configs;
    Event<> eventOnBeginDrag, eventOnFinish;

    void BeginGame();
    void OnFirstFrame() override;

private:
    void Listen();
    void OnDrop(std::size_t place, Ref<DragTrigger>);
    void OnClickDrop(std::size_t place);
    Things laid;  // by place; none: it is empty
    bool isPlaying = false;
    DESCRIBE(RulePlaceInSceneCtrl, (DragGame), (beginOnStart, configs, eventOnBeginDrag, eventOnFinish, BeginGame))
};

/// Two things that meet become one of the next kind, half way between them. Each kind has a group of its own. Where the
/// player may take either of the two, each has a DropTrigger and, behind it, a DragTrigger:
///     {"DropTrigger": {"group": 21, "onDrop": [{"on": "Sky", "call": "OnDropAndCreaterNext"}]}},
///     {"DragTrigger": {"mGroup": 21}}
class CombineCtrl : public DragGame {
public:
    Things stepTemplates;      ///< One of each kind. Copies are made of all but the first.
    Ref<Object> finishTarget;  ///< What two of the last kind become.
    Event<> onFinished;

    void BeginGame() { Open(stepTemplates); }
    void OnDropAndCreaterNext(Ref<DragTrigger>);
    void DoFinish();
    DESCRIBE(CombineCtrl, (DragGame),
             (stepTemplates, finishTarget, onFinished, BeginGame, OnDropAndCreaterNext, DoFinish))
};

/// Everything has to be dropped once, wherever.
class CombineCtrl_AllInOne : public DragGame {
public:
    Things allDrager;             ///< By default all below.
    bool deactiveOnDrop = false;  ///< What was dropped is seen no more.
    Event<> onFinished;
    Things checkDrager;  ///< What has been dropped.

    void BeginGame();
    void OnDrop(Ref<DragTrigger>);
    void DoFinish();
    void SetToFinishedState();
    int CurDropCount() const { return int(checkDrager.size()); }
    void SetUpDefaults() override { allDrager = object().GetAllBelow<DragTrigger>(engine::Search::All); }
    DESCRIBE(CombineCtrl_AllInOne, (DragGame),
             (allDrager, deactiveOnDrop, onFinished, BeginGame, OnDrop, DoFinish, SetToFinishedState, CurDropCount))
};

}  // namespace Puzzle
