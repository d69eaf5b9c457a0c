#pragma once
#include "engine/ui/image.h"
#include "input/cursor.h"
#include "puzzles/framework/drawing_hand.h"
#include "puzzles/framework/grid_panel.h"
#include "puzzles/framework/openers.h"

/// A field that is sown in one stroke. It begins on any bed, goes from neighbour to neighbour, takes back its last step
/// on the way it came, and has to pass every bed once.
namespace Puzzle {

enum class ConnectType {
    Done,     ///< The stroke can't pass; also how a bed looks that is sown.
    NeedOper  ///< The stroke has to come by.
};
BOOST_DESCRIBE_ENUM(ConnectType, Done, NeedOper)

struct ConnectElement : BaseElement {
    ConnectType connectType = ConnectType::Done;
    int showIndex = 0;  ///< Which of the looks of its type.

    ConnectElement() = default;
    ConnectElement(int row, int col, int show, ConnectType type)
        : BaseElement(row, col), connectType(type), showIndex(show) {}
    bool NeedOper() const { return connectType == ConnectType::NeedOper; }
    bool CanMove() const { return NeedOper(); }
    bool IsDone() const { return !NeedOper(); }
    DESCRIBE(ConnectElement, (BaseElement), (connectType, showIndex))
};

/// In its map "o" is a bed, a number a place with that look where nothing can be sown:
///     {"Puzzle.SObj_Connect": {"map": ["oo2",
///                                      "1oo"], "modeElements": [["NeedOper", 0, "connect/bed"], ...]}}
class SObj_Connect : public SObj_BaseGridOf<ConnectElement> {
public:
    using Element = ConnectElement;
    struct ElementInfo {
        ConnectType connectType = ConnectType::Done;
        int showIndex = 0;
        std::shared_ptr<engine::Sprite> sprite;
        DESCRIBE(ElementInfo, (), (connectType, showIndex, sprite))
    };
    std::vector<ElementInfo> modeElements;  ///< The looks. A bed that is sown has that of `Done` with its own number.
    int rangeTargetDoneShowIndex = 1;       ///< How the land around a small field looks.
    bool isRandomMap = false;               ///< Another field each time it is loaded:
    int rangeTargetMin = 3, rangeTargetMax = 7;  ///< with so many beds, fewer than the second number,
    int rangeTargetNeedOperShowIndex = 0;        ///< which look so.
    Cells needOperElements;                      ///< All beds; those of a random map in the order of a solution.

    int needOperCount() { return Links(), int(needOperElements.size()); }
    std::shared_ptr<engine::Sprite> GetSprite(ConnectType, int showIndex) const;  ///< None without such a look.
    void DrawRandomMap();

protected:
    std::string_view Marks() const override { return "o0123456789"; }
    void OnMark(Element& cell, const std::string& mark) override;
    void OnInitEnd() override;

private:
    Cells DrawWay(int length);
    DESCRIBE(SObj_Connect, (SObj_BaseGridOf<ConnectElement>),
             (modeElements, rangeTargetDoneShowIndex, isRandomMap, rangeTargetMin, rangeTargetMax,
              rangeTargetNeedOperShowIndex))
};

/// A place of the field. Keys and gamepad draw by stepping from one to the next.
class ConnectItem : public PuzzleItemBase<ConnectElement>,
                    public engine::PointerEnterHandler,
                    public engine::PointerDownHandler,
                    public engine::SelectHandler,
                    public engine::PointerClickHandler,
                    public engine::SubmitHandler,
                    public engine::BeginDragHandler,
                    public engine::DragHandler,
                    public engine::EndDragHandler {
public:
    Ref<engine::Image> imgBase, imgIcon;  ///< Earth, and what is on it,
    Ref<Object> goDisable;                ///< or this, where there is no picture.
    Ref<engine::Image> imgOutline;        ///< The stroke has come by.
    Ref<Object> goFinished;               ///< It grows.

    bool canInput() const;
    bool disableMove() const { return curElement->IsDone(); }
    void SetSprite(std::shared_ptr<engine::Sprite>);
    void RefreshToDefault();
    void RefreshToSelected() { imgOutline->SetEnabled(true); }
    void RefreshToFinish();
    void OnRefresh() override;

    void HandlePointerEnter(engine::PointerEvent&) override;
    void HandlePointerDown(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override {}
    void HandleEndDrag(engine::PointerEvent&) override;
    DESCRIBE(ConnectItem, (PuzzleItemBase<ConnectElement>), (imgBase, imgIcon, goDisable, imgOutline, goFinished))
};

using ConnectPanel = PuzzleGridPanel<class ConnectCtrl, SObj_Connect, ConnectElement, ConnectItem>;
class ConnectCtrl : public ConnectPanel {
public:
    using PoolConnect = QvTool::MonoPool<engine::Image>;

    float volPointerDown = 0.5f, volClose = 0.5f;
    std::string soundLevelPass;
    PoolConnect connectPool;        ///< What lies between two places of the stroke, drawn from left to right.
    Ref<engine::Machine> fsm;       ///< "StepDone" and "GameDone" show what was sown, "NextLevel" the way to new land.
    bool showLineOneByOne = false;  ///< The stroke goes as the beds turn green, not all at once.
    Ref<Object> traStartPoint;      ///< Lies where the stroke began.
    Ref<Object> goDrags;            ///< Who only taps is shown by this hand that one drags.
    Ref<GameInput::UISelectedItem> uISelectedItem;  ///< For authors only.
    bool expandMap = false;                ///< Small fields lie in the middle of land, so that all are alike in size:
    static constexpr int minMapLimit = 5;  ///< this many rows and columns.

    std::vector<Ref<ConnectItem>> curConnectList;  ///< The stroke, its beginning first.
    DrawingHand hand;
    int curStep = 0;  ///< Strokes since the panel was opened; a mere tap is none.

    void OnEnterItem(ConnectItem&);
    void OnPressItem(ConnectItem&);  ///< Begins the stroke, or ends it.
    void EndStroke();
    float ShowDoneOneByOne(float distance);  ///< A bed every so many seconds turns green. Gives the time for all.
    void AddAchievementStep() { curStep++; }

    using ConnectPanel::BeginGame;
    void BeginGame(Levels, Finished) override;
    void OnLoadLevel() override;
    void OnItemInit(Ref<ConnectItem>, Ref<ConnectElement>) override;
    void LevelPass() override { PlaySound(soundLevelPass, 1); }
    void LevelPassWithFlow(Level next) override;
    bool OnBackPrevious() override;
    void DoDefaultSelection() override;  ///< The nearest bed.
    void OnHelpPanelCallHide() override;
    float volumePercentOnDown() const override { return volPointerDown; }
    float volumePercentOnClose() const override { return volClose; }

private:
    void Append(ConnectItem&);
    void TakeBackStep();
    void Clear();
    void CheckLegal();
    void ShowWhatIsMissing();
    void JoinBeds();
    void ShowDone(std::size_t place);

    bool needAddStep = false;  // the next place makes it a stroke
    ConnectElement filler;     // all land around a small field, and gaps
    DESCRIBE(ConnectCtrl, (ConnectPanel),
             (volPointerDown, volClose, soundLevelPass, connectPool, fsm, showLineOneByOne, traStartPoint, goDrags,
              uISelectedItem, expandMap, ShowDoneOneByOne, AddAchievementStep))
};

}  // namespace Puzzle
