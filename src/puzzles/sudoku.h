#pragma once
#include "animation/image_frame_players.h"
#include "presentation/sprite_choice.h"
#include "puzzles/framework/board.h"
#include "puzzles/framework/grid.h"
#include "puzzles/framework/openers.h"
#include "puzzles/framework/touched_view.h"
#include "ui/looping_rows.h"

/// Nine times nine digits, of which some rows or columns have slid away. What leaves a line at one end comes in again
/// at the other. The puzzle is solved when every row, column and box holds nine digits.
namespace Puzzle {

struct SudokuElement : BaseElement {
    int mNum = 1;
    int mSortRow = 0, mSortColume = 0;  ///< Where it lies now; 0: where it belongs.

    int number() const { return mNum; }
    int sortRow() const { return mSortRow ? mSortRow : row; }
    int sortColume() const { return mSortColume ? mSortColume : colume; }
    int sortId() const { return GetId(sortRow(), sortColume()); }
    // Beyond 1 and 9 they go round, once.
    void SetNumber(int value) { mNum = Wrap(value); }
    void SetSortRow(int value) { mSortRow = Wrap(value); }
    void SetSortColume(int value) { mSortColume = Wrap(value); }
    void ResetSort() { mSortRow = mSortColume = 0; }

private:
    static int Wrap(int value) { return value <= 0 ? value + 9 : value > 9 ? value - 9 : value; }
    DESCRIBE(SudokuElement, (BaseElement), (mNum, mSortRow, mSortColume))
};

enum class SudokuArrayType { Row, Column, Square };
BOOST_DESCRIBE_ENUM(SudokuArrayType, Row, Column, Square)

/// Its map is the solved board; then lines slide away:
///     {"Puzzle.SObj_SudokuLevel": {"map": ["123456789", ...], "slid": [0, 0, 1, 0, 8, 0, 0, 0, 0],
///       "lockStateRow": [true, true, false, ...], "lockStateColume": [true, ...]}}
class SObj_SudokuLevel : public SObj_BaseGridOf<SudokuElement> {
public:
    using Element = SudokuElement;
    std::array<bool, 9> lockStateRow{}, lockStateColume{};
    std::array<int, 9> slid{};  ///< How far each row begins from its place; each column, where no row can move.
    std::map<int, Cell> dictSortingElement;  ///< By the place where they lie now.

    void SetLockState(bool isHor, int num, bool stateLock) {
        (isHor ? lockStateRow : lockStateColume).at(std::size_t(num - 1)) = stateLock;
    }
    bool GetRowLockState(int num) const { return lockStateRow.at(std::size_t(num - 1)); }
    bool GetColLockState(int num) const { return lockStateColume.at(std::size_t(num - 1)); }
    void ToggleRowLockState(int num) { SetLockState(true, num, !GetRowLockState(num)); }
    void ToggleColLockState(int num) { SetLockState(false, num, !GetColLockState(num)); }
    bool CanMoveHor() const { return !std::ranges::all_of(lockStateRow, std::identity()); }

    void MoveMapH(int num, int dir);  ///< To the right,
    void MoveMapV(int num, int dir);  ///< and down.
    void ResetSortingDict();
    void ResetSorting();  ///< All back to where they belong.
    Cell GetSortingElement(int rowNum, int colNum);
    Cell GetSortingElementWithIndex(int index) { return GetSortingElement(index / colume + 1, index % colume + 1); }

    static Shape GetPlaces(SudokuArrayType, int num);  ///< Of a unit, from 1 to 9.
    static bool IsRight(std::vector<int> list);        ///< Nothing is there twice.
    bool IsSolved();
    void OnLoad() override;

protected:
    std::string_view Marks() const override { return "123456789"; }
    void OnMark(Element& cell, const std::string& mark) override { cell.SetNumber(std::stoi(mark)); }
    void OnInitEnd() override { ResetSortingDict(); }
    DESCRIBE(SObj_SudokuLevel, (SObj_BaseGridOf<SudokuElement>), (lockStateRow, lockStateColume, slid))
};

/// Slides the lines of a level anew for each game, whatever that level itself has locked and slid.
class SObj_RandomSudokuLevel : public PuzzleRandomGridConfig<SObj_SudokuLevel> {
public:
    enum class RandomLockType { Hor, Ver };  ///< Rows slide, or columns.
    BOOST_DESCRIBE_NESTED_ENUM(RandomLockType, Hor, Ver)
    bool useRandomLock = false;  ///< Chance decides which of them, not `unlockType`.
    RandomLockType unlockType = RandomLockType::Hor;
    int lockCount = 3;  ///< So many of them stay.
    RandomLockType mLockType = RandomLockType::Hor;
    bool dontRandom = false;

    bool IsHorUnlock() const { return mLockType == RandomLockType::Hor; }

protected:
    void OnCreateInscanceLevel(SObj_SudokuLevel&) override;
    DESCRIBE(SObj_RandomSudokuLevel, (PuzzleRandomGridConfig<SObj_SudokuLevel>),
             (useRandomLock, unlockType, lockCount, dontRandom))
};

/// The view of a place. What it shows slides away with its line.
class SudokuItem : public TouchedView<SudokuItem, class SudokuCtrl, QvTool::ScrollChildItemOf<SudokuItem>> {
public:
    Ref<engine::Image> imgIcon, imgIconOutline, imgSlot;
    Ref<Object> goRightRow, goRightCol, goRightSqu;  ///< Show while that unit is in order.
    Ref<GameFlow::ImgFramePlayer> imgLock;           ///< Plays the digit of a place that can't move.
    Ref<engine::Selectable> selectable;
    Ref<Object> goParticleOnRight;
    Ref<SudokuElement> element, waitElement;
    int SourceRow = 0, SourceCol = 0;
    bool rLegal = false, cLegal = false, qLegal = false;

    using ScrollChildItemBase::Init;
    void Init(Ref<SudokuElement>);  ///< At the start of a level.
    void Refresh(Ref<SudokuElement>);
    void RefreshRightRow(bool state) { RefreshRight(goRightRow, rLegal, state); }
    void RefreshRightCol(bool state) { RefreshRight(goRightCol, cLegal, state); }
    void RefreshRightSqu(bool state) { RefreshRight(goRightSqu, qLegal, state); }
    void CheckOutline();  ///< It lies flat when two of its units are in order.

    bool CanMoveRow() const;
    bool CanMoveCol() const;
    bool CanInput() const { return CanMoveRow() || CanMoveCol(); }

    void PlayParticle() { QvTool::QvExtension::Show(goParticleOnRight, true); }
    void PlayParticleAndFrame();
    void PlayLockState();  ///< It will never move again.

    void OnRefresh(Ref<SudokuItem> source) override;
    void CacheItem(Ref<SudokuItem> source) override;
    void RefreshToCache() override;
    void SetUpDefaults() override;

    void HandlePointerClick(engine::PointerEvent&) override;

private:
    void RefreshRight(Ref<Object> mark, bool& legal, bool state);
    void PlayLock();
    using Base = TouchedView<SudokuItem, SudokuCtrl, QvTool::ScrollChildItemOf<SudokuItem>>;
    DESCRIBE(SudokuItem, (Base),
             (imgIcon, imgIconOutline, imgSlot, goRightRow, goRightCol, goRightSqu, imgLock, selectable,
              goParticleOnRight))
};

/// Slides one line at a time, whichever it is given. It has to be sticky.
class SudokuScrollCtrl : public QvTool::ScrollChildCtrlOf<SudokuItem> {
public:
    void Stop();  ///< Back to where the line lay.
    DESCRIBE(SudokuScrollCtrl, (QvTool::ScrollChildCtrlOf<SudokuItem>), ())
};

/// Pushes a line by one place. It keeps its room in the layout; only `parent` comes and goes.
class SudokuArrow : public Component {
public:
    enum class Dir { RowRight, RowLeft, ColUp, ColDown };
    BOOST_DESCRIBE_NESTED_ENUM(Dir, RowRight, RowLeft, ColUp, ColDown)
    Ref<Object> parent;
    Dir dir = Dir::RowLeft;
    int number = 0;

    void Refresh(bool state, int num);
    void OnPointerClick();
    DESCRIBE(SudokuArrow, (Component), (parent, dir, OnPointerClick))
};

using SudokuPanel = PuzzleLevelPanel<class SudokuCtrl, SObj_SudokuLevel>;
class SudokuCtrl : public SudokuPanel {
public:
    struct UnitNote {
        std::string name;
        std::vector<Ref<SudokuItem>> items;
        DESCRIBE(UnitNote, (), (name, items))
    };
    using Sprites = std::vector<std::shared_ptr<engine::Sprite>>;
    using Items = std::vector<Ref<SudokuItem>>;
    struct SudokuArray {  ///< A row, column or box.
        SudokuArrayType type;
        int num;
        Items items;
        std::string GetName() const;
        bool IsLegal() const;
        bool WillBeLegal() const;  ///< Once the line that glides has arrived.
        bool CheckLegal() const;   ///< And its views show it.
    };

    QvTool::SoundReference soundOnMoveBegin;
    PuzzleBoard<SudokuItem> allItems;
    Ref<SudokuScrollCtrl> scrollCtrl;
    Ref<engine::GridLayout> gridLayout;
    QvTool::MonoPool<SudokuArrow> leftPool, rightPool, upPool, downPool;
    std::vector<SudokuArray> units;
    Sprites sprs, sprsOutline;  ///< A picture for each digit.
    std::shared_ptr<engine::Sprite> sprLockSlot, sprSlot;
    QvTool::SpriteCollection lockSprites;  ///< A group for each digit.
    QvTool::MonoPool<engine::Image> poolImageSlot;
    Ref<engine::Machine> fsm;        ///< "Begin" with each level; "Finish" after the last, then it calls back.
    Ref<Object> leftDown, rightTop;  ///< For authors only, as the next one.
    std::vector<UnitNote> sudokuArray;
    Ref<Object> tHorSelector, tVerSelector;  ///< Behind the lines of the selected cell.
    std::vector<Ref<Object>> goHeld;         ///< On these, while he holds them.

    // ---- lines ----

    void MoveRow(int dir, int num);  ///< To the right,
    void MoveCol(int dir, int num);  ///< and up. Nothing, while another line moves.
    void MoveRowWithArrow(int dir, int num);
    void MoveColWithArrow(int dir, int num);
    const Items& GetItems(SudokuArrayType, int num) const;
    bool IsMoveing() const { return scrollCtrl->IsBeginMoveing(); }
    void CheckSingle();
    static bool IsLock(const SudokuElement&);  ///< Neither its row nor its column can move.

    // ---- the player's hand ----

    bool OnBeginMoveScroll(engine::Vec2 delta, engine::Vec2 pos, SudokuItem&);
    void OnPressItem(SudokuItem&);
    void OnDragStart(SudokuItem&, const engine::PointerEvent&);
    void OnDrag(SudokuItem&, engine::Vec2 pos);
    void OnDragEnd(SudokuItem&);
    void OnClickItem(SudokuItem& item, engine::Vec2) { OnSubmitItem(item); }
    void OnSubmitItem(SudokuItem&);  ///< Takes hold of its line, or lets go.
    void CannelPickItem() { SetPickItem({}); }
    void OnSelect(SudokuItem&);

    bool NavigateIsContinuous() const override { return false; }
    void OnNavigate(engine::Vec2) override;
    void OnElementMove(engine::Vec2) override;
    bool OnBackPrevious() override;
    void OnCursorPosChange(engine::Vec2) override;
    void OnKeyboardMouse() override { CannelPickItem(); }
    void OnTouch() override { CannelPickItem(); }
    void OnWindwowDoClose() override { CannelPickItem(); }
    void DoDefaultSelection() override;

    // ---- the end ----

    void LevelPass() override { ShowParticles_UL_DR(0.05f); }
    void LevelsFinish() override;
    void ShowParticles_UL_DR(float waitTime);  ///< From corner to corner.
    void ShowPar();
    void AllItemPlayLockState();
    void PlaySoundOnMoveBegin() { soundOnMoveBegin.Play(); }
    void TestFinish() {  ///< Shows what comes after the last level.
        if (fsm) LevelsFinish();
    }

    std::shared_ptr<engine::Sprite> GetSprite(const Sprites&, const SudokuElement&) const;
    void OnCreate() override;
    void OnDisable() override;
    void OnLoadLevel() override;
    void OnReady() override;
    int GetRecodeLevelIndex() const override { return PuzzleData::instance().SudokuLevel.Get(); }

private:
    void ResetSudoKuArray();
    void SetPickItem(Ref<SudokuItem>);
    void HideSelectors();
    Ref<SudokuItem> curSelectedItem, curPickItem;
    Ref<SudokuItem> dragItem;           // the one by which a line is dragged
    bool isMovingWithPickItem = false;  // the held line follows the cursor
    engine::Vec2 pickupStartPos;
    DESCRIBE(SudokuCtrl, (SudokuPanel),
             (soundOnMoveBegin, allItems, scrollCtrl, gridLayout, leftPool, rightPool, upPool, downPool, sprs,
              sprsOutline, sprLockSlot, sprSlot, lockSprites, poolImageSlot, fsm, leftDown, rightTop, sudokuArray,
              tHorSelector, tVerSelector, goHeld, ShowParticles_UL_DR, ShowPar, AllItemPlayLockState,
              PlaySoundOnMoveBegin, TestFinish))
};

}  // namespace Puzzle
