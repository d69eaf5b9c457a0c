#pragma once
#include "animation/tweeners.h"
#include "engine/ui/image.h"
#include "input/hand.h"
#include "puzzles/framework/openers.h"
#include "puzzles/works.h"
#include "tool_core/tables/log_switch.h"

/// Pictures of fallen leaves. Each leaf has a pale print on the sheet: laid near it and turned as it is, the leaf
/// settles there for good. Once a picture is whole, the next one comes. Without prints players lay pictures of their
/// own: leaf_works.h. All lengths are units of the canvas.
namespace Puzzle {

inline constexpr LogSwitch LeafLog{"LeafCraftsLog"};

/// A leaf. Several that are equal name the same prints.
///     {"from": "puzzles/leaf_crafts/leaves#Maple", "angle": 40, "parts": [
///         {"Puzzle.LeafCraftsItem": {"imgsShadow": ["Left wing", "Right wing"]}}]}
class LeafCraftsItem : public Component {
public:
    Ref<engine::Image> imgTarget;                ///< Its picture, which is moved and turned.
    std::vector<Ref<engine::Image>> imgsShadow;  ///< Its prints.
    bool isFake = false;                         ///< It belongs nowhere.
    bool calcRot = true;                         ///< It has to be turned as its print is.
    engine::Vec2 preLocalPos;                    ///< Where it lay at first.
    engine::Vec2 restPos;                        ///< Where it lies, or lay before it was taken up.
    bool isNew = false;                          ///< Just taken from a palette, and not laid down yet.

    Object& LocalItem() const { return imgTarget->object(); }
    engine::Vec2 ItemPos() const { return LocalItem().LocalPosition().xy(); }
    float ItemRotZ() const { return LocalItem().LocalAngles().z; }
    engine::Vec2 ToPicture(engine::Vec3 scenePoint) const { return LocalItem().Parent()->ToLocal(scenePoint).xy(); }

    Ref<engine::Image> imgShadow() const;  ///< The nearest of its prints, filled or not.
    bool IsFinish() const;                 ///< It lies on that, and no other leaf does.

    void SetRot(float z) const { LocalItem().SetLocalAngle(z); }
    void MoveTo(engine::Vec2 place, float time,
                float turn = 0);         ///< Its earlier way ends: there is only one at a time.
    void Follow(engine::Vec2 place);     ///< At once, or as the new goal of its way.
    engine::Vec2 Middle() const;         ///< In the scene, at the end of its way.
    void Rest();                         ///< It lies where it was going to.
    void Return();                       ///< It lies where it was taken up.
    void Snap(float time = 1);           ///< Onto its print, turning the shorter way.
    void SetRaycast(bool enable) const;  ///< Whether it can be touched; once locked never.
    void SetSelect(bool selected);       ///< Its outline comes and goes.
    void DoDisable();                    ///< Locked.
    std::string ToLog() const;           ///< How far it is from its print.

    void SetUpDefaults() override { imgTarget = object().Get<engine::Image>(); }
    void OnCreate() override;
    void OnFirstFrame() override { preLocalPos = restPos = ItemPos(); }

private:
    engine::Vec2 goal;
    QvTimeCount way;
    Ref<QvTool::TweenUIShadowAlpha> tween;
    DESCRIBE(LeafCraftsItem, (Component), (imgTarget, imgsShadow, isFake, calcRot))
};

/// Hears for a leaf what the pointer does with it. The leaf makes it; disabled, it is locked.
class LeafCraftsItemInputListener : public Component,
                                    public engine::PointerDownHandler,
                                    public engine::PointerUpHandler,
                                    public engine::PointerClickHandler,
                                    public engine::BeginDragHandler,
                                    public engine::DragHandler,
                                    public engine::EndDragHandler {
public:
    Ref<LeafCraftsItem> item;

    void HandlePointerDown(engine::PointerEvent&) override;
    void HandlePointerUp(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override {}  // or the canvas below would be clicked
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    DESCRIBE(LeafCraftsItemInputListener, (Component), ())
};

/// An arrow beside the selected leaf. A click there turns that by so much, even over another leaf, which only
/// a drag takes up.
class LeafCraftsArrow : public Component {
public:
    float degrees = 15;
    DESCRIBE(LeafCraftsArrow, (Component), (degrees))
};

/// Around the sheet: a drag turns the selected leaf, a click puts back the one that a gamepad carries.
class LeafCraftsInputListener : public Component,
                                public engine::BeginDragHandler,
                                public engine::DragHandler,
                                public engine::EndDragHandler,
                                public engine::PointerClickHandler {
public:
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    DESCRIBE(LeafCraftsInputListener, (Component), ())
};

/// The sheet on which leaves are laid: those whose middle is over it. A drag turns here as well.
class LeafCraftsCanvas : public LeafCraftsInputListener {
public:
    void HandlePointerClick(engine::PointerEvent&) override;
    DESCRIBE(LeafCraftsCanvas, (LeafCraftsInputListener), ())
};

class LeafCraftsCtrl : public PuzzlePanel<LeafCraftsCtrl> {
public:
    float volUp = 0.5f;
    std::string soundOnLevelPass;
    QvTool::SoundReference soundOnItemCorrect, soundMoveOut, soundMoveIn;
    Ref<Object> targetTip;       ///< Shows at the leaf that is being turned.
    Ref<Object> goTurnKeys;      ///< Lies around the chosen leaf on the sheet, with a `LeafCraftsArrow` on each side.
    Ref<Object> goTakeKey;       ///< Lies below the chosen leaf, wherever that is.
    Ref<Object> goParentConfig;  ///< Pictures are laid out in it; none: on the panel.
    Ref<QvTool::SignalLightCtrl> levelSL;
    Ref<engine::Machine> fsmLevelPass;  ///< Its "Begin" celebrates a whole picture, then calls back.
    float cursorSpeed = 750;
    float rotSpeed = 20;                       ///< Degrees a second, by keys.
    engine::Vec2 exitLevelPos, enterLevelPos;  ///< Where pictures go to and come from.
    QvTool::QvTweenParams tweenLevel;
    int angel = 15;       ///< A leaf settles when it is turned less than so many degrees away from its print,
    float distance = 20;  ///< and lies less than so far beside it.
    float addWorldY_Other = 0, addWorldY_Mobiles = 200;  ///< So high a leaf floats above the finger that holds it.
    Ref<Object> parentLevelMode;                         ///< None, or what is seen only with prints to fill.

    // ---- pictures with prints ----

    void LoadLevel(std::vector<Ref<Object>> levels, Finished complete);
    void EnterLevel();  ///< The picture slides in.
    void Check();       ///< Whether the selected leaf settles: after it was laid down or turned.
    void GMSetPos();    ///< Puts every leaf on its print, for those who try out a picture.
    bool IsFilled(const Ref<engine::Image>& print) const { return std::ranges::count(listCheckedShadow, print); }

    // ---- pictures of one's own ----

    void LoadFree(Ref<Object> config);
    bool IsFree() const { return bool(works); }

    // ---- what the hand does ----

    static Ref<LeafCraftsItem> curPickupItem() { return GameInput::Hand::Held<LeafCraftsItem>(); }
    Ref<LeafCraftsItem> lastSelectItem;                               ///< With an outline.
    static bool isDraging() { return GameInput::Hand::IsPressed(); }  ///< By a held button or finger.
    bool CanInput() const { return canInput() && (!works || works->IsAt(Works::Place::Table)); }
    bool CanRot() const { return CanInput() && !curPickupItem() && lastSelectItem; }
    bool IsTurning() const { return isDragingCanvas || checkDelay > 0; }  ///< By a drag, or by keys.
    /// So high it floats above the pointer. What was laid in a picture of one's own goes as it was gripped: it may lie
    /// anywhere there, and has no print that a finger would hide.
    float LiftOf(const LeafCraftsItem& item) const {
        return IsFree() && !item.isNew ? 0 : IsMobilesPlatform() ? addWorldY_Mobiles : addWorldY_Other;
    }

    void SetSelectItem(Ref<LeafCraftsItem>);
    void OnPressDownItem(LeafCraftsItem&, engine::Vec2 pointer);
    bool OnPressUpItem(LeafCraftsItem&, engine::Vec2 pointer);  ///< Whether it is chosen now.
    void BeginDragItem(LeafCraftsItem&, engine::PointerEvent& press);
    void OnPickupWithGamePad(LeafCraftsItem&);  ///< It comes to the cursor, and goes with it.
    static bool KeysPress();                    ///< They lift a leaf by the press itself: no other key of theirs does.
    void DragItem(engine::Vec2 pointer);
    void EndDragItem();         ///< Over the sheet it is laid down, beside it it goes back.
    void Drop();                ///< What is in the hand is laid down here.
    void ResetTargetImg();      ///< It goes back to where it lay at first; in a picture of one's own it is gone.
    void GamePad_BackTarget();  ///< It goes back to where it was taken up.
    void BeginDragCanvas(engine::Vec2 pointer);
    void DragCanvas(engine::Vec2 pointer);
    void EndDragCanvas();
    bool ClickArrow(engine::Vec2 pointer);  ///< False: there is none.
    void LetGo();                           ///< Whatever the hand was about to do.

    float volumePercentOnUp() const override { return volUp; }
    void DoDefaultSelection() override;
    void OnTab(float) override;
    void OnTabUpdate(float direction) override;
    bool OnBackPrevious() override;
    void OnBtnWest() override;
    void OnBtnNorth() override;
    void OnHelpOpen() override { LetGo(); }
    void OnCursorPosChange(engine::Vec2 position) override;
    bool StepBack() override { return works && works->StepBack(); }
    void SetUpDefaults() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    Object& goParent() const { return goParentConfig ? *goParentConfig : object(); }
    std::vector<Ref<LeafCraftsItem>> Leaves() const;
    bool IsOverSheet(const LeafCraftsItem&) const;
    Ref<LeafCraftsArrow> ArrowAt(engine::Vec2 pointer) const;
    void Take(LeafCraftsItem&, engine::PointerEvent* press = nullptr);
    Ref<LeafCraftsItem> EmptyHand();
    void Leave(LeafCraftsItem&);
    void GoBack(LeafCraftsItem&);
    void TakeAway(LeafCraftsItem&);
    void LoadCurLevel();
    void Slide(engine::Vec2 from, engine::Vec2 to, std::function<void()> then);
    void Lock(LeafCraftsItem&);
    void GoToNext();
    void ShowNext();
    void ShowTip(bool);

    std::vector<Ref<Object>> levels;
    int curIndex = 0, curLevelNeedCheckCount = 0;
    Ref<Object> curLevel, preConfig;
    Ref<Works> works;
    Ref<Component> slide;                               // of a picture
    std::vector<Ref<engine::Image>> listCheckedShadow;  // those that are filled
    Ref<LeafCraftsItem> curInput;                       // pressed last
    engine::Vec2 startDragDisPos;                       // from the leaf to the pointer
    engine::Vec2 startDragDirWithCanvas;                // from the leaf to the pointer, when a turn begins
    float startRot = 0, checkDelay = 0;
    bool isDragingCanvas = false;
    DESCRIBE(LeafCraftsCtrl, (PuzzlePanel<LeafCraftsCtrl>),
             (volUp, soundOnLevelPass, soundOnItemCorrect, targetTip, goTurnKeys, goTakeKey, goParentConfig, levelSL,
              fsmLevelPass, cursorSpeed, rotSpeed, exitLevelPos, soundMoveOut, enterLevelPos, soundMoveIn, tweenLevel,
              angel, distance, addWorldY_Other, addWorldY_Mobiles, parentLevelMode, EnterLevel, GMSetPos))
};

class TapOpenLeafCrafts : public TapOpenPanelBase<LeafCraftsCtrl> {
public:
    bool isFree = false;
    Ref<Object> freeConfig;  ///< The table and the shelf for pictures of one's own.
    std::vector<Ref<Object>> levelConfigs;
    int levelCount = 2;  ///< Fewer than there are: drawn by chance, never the same twice in a row.

    std::vector<Ref<Object>> GetLevels() const;
    void OnClickOpenPanel() override;
    DESCRIBE(TapOpenLeafCrafts, (TapOpenPanelBase<LeafCraftsCtrl>), (isFree, freeConfig, levelConfigs, levelCount))
};

}  // namespace Puzzle
