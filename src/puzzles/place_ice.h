#pragma once
#include "animation/motion_path.h"
#include "animation/play_tween.h"
#include "engine/physics/bodies.h"
#include "engine/physics/contacts.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "puzzles/framework/openers.h"
#include "puzzles/works.h"
#include "ui/view_keeper.h"

/// Blocks of ice are stacked in a cellar. One at a time hangs above the floor: it is moved to and fro and dropped, and
/// once it lies still the next one comes. One that falls beside the floor costs a life. Players also build towers of
/// their own: ice_works.h. All lengths and speeds are units of the canvas.
namespace Puzzle {

class PlaceIceCtrl;

/// A block. It takes its body, collider and picture from its own object.
class PlaceIceItem : public engine::ContactListener {
public:
    Ref<engine::Body> rigidbody2;
    Ref<engine::Collider> collder2;
    Ref<engine::Image> imgIcon;
    bool isColldered = true;  ///< It makes no sound.

    void Ready();  ///< It hangs, and grows.
    void FallDown();
    void DoStatic();  ///< It stays where it is.

    void OnContact(Moment, bool isTrigger, Ref<Object> other) override;
    void OnUpdate() override;
    void SetUpDefaults() override;

private:
    engine::Vec2 lastVelocity;  // before the step in which it met something
    float angleVelocity = 0;
    Ref<Component> growing;
    DESCRIBE(PlaceIceItem, (engine::ContactListener), (rigidbody2, collder2, imgIcon))
};

/// A row of the table of all blocks. Its sprite stands for it in levels and in towers of one's own.
struct PlaceIceItemData {
    std::shared_ptr<engine::Sprite> sprite;
    Ref<PlaceIceItem> blockTemplate;
    std::string Id() const { return sprite ? sprite->name : "Null"; }
    DESCRIBE(PlaceIceItemData, (), (sprite, blockTemplate))
};

/// {"Puzzle.SObj_PlaceIceLevel": {"prbScenes": ["puzzles/place_ice/floors.template#Flat"], "lifeCount": 2,
///                                "itemIds": ["place_ice/berry", "place_ice/fish"], "places": [0, 10]}}
class SObj_PlaceIceLevel : public engine::DataAsset {
public:
    Ref<Object> prbCtrl;                 ///< For authors only.
    std::vector<Ref<Object>> prbScenes;  ///< Floors; one is drawn by chance, and stays.
    int lifeCount = 1;
    float sizeScrollItem = 400;                            ///< Height of a block's place in the list.
    std::vector<std::shared_ptr<engine::Sprite>> itemIds;  ///< The blocks in their order.
    std::vector<float> places;                             ///< Where they can be dropped, from the middle.
    int mSceneIndex = -1;

    int Count() const { return int(itemIds.size()); }
    Ref<Object> GetSceneTemplate(bool forceReset);  ///< Reset: another one.

private:
    Ref<Object> prbScene;
    DESCRIBE(SObj_PlaceIceLevel, (engine::DataAsset), (prbCtrl, prbScenes, lifeCount, sizeScrollItem, itemIds, places))
};

class SObj_RandomPlaceIceLevel : public PuzzleRandomConfigOf<SObj_PlaceIceLevel> {
    DESCRIBE(SObj_RandomPlaceIceLevel, (PuzzleRandomConfigOf<SObj_PlaceIceLevel>), ())
};

/// Around the play area, blocks included: a drag anywhere moves the hanging block, a tap drops it.
class PlaceIceInputArea : public Component,
                          public engine::BeginDragHandler,
                          public engine::DragHandler,
                          public engine::EndDragHandler,
                          public engine::PointerClickHandler,
                          public engine::SubmitHandler {
public:
    void HandleBeginDrag(engine::PointerEvent&) override;
    void HandleDrag(engine::PointerEvent&) override;
    void HandleEndDrag(engine::PointerEvent&) override;
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;
    DESCRIBE(PlaceIceInputArea, (Component), ())
};

/// A block in the list. In a tower of one's own it is chosen there, by a click or by walking to it; not when the game
/// goes back to it, as after a question.
class PlaceIceScrollItem : public Component,
                           public engine::PointerClickHandler,
                           public engine::SelectHandler,
                           public engine::SubmitHandler {
public:
    Ref<engine::Image> imgIcon;
    Ref<engine::Selectable> selectable;

    void RefreshInputMode(bool isGamePad) { selectable->SetEnabled(isGamePad); }  ///< Only then it can be selected.
    void Refresh(std::shared_ptr<engine::Sprite>, float height);
    void HandlePointerClick(engine::PointerEvent&) override;
    void HandleSelect(engine::PointerEvent&) override;
    void HandleSubmit(engine::PointerEvent&) override;  ///< Drops the block that hangs, or brings another one.
    DESCRIBE(PlaceIceScrollItem, (Component), (imgIcon, selectable, RefreshInputMode))
};

/// The list beside the floor: the blocks still to come, or all there are. It bends along a path.
class PlaceIceScroll : public Component {
public:
    struct ItemPool : QvTool::MonoPool<PlaceIceScrollItem> {};
    ItemPool itemPool;
    Ref<engine::ScrollView> scrollRect;
    Ref<QvTool::MotionPath> motionPath;

    void Init(const std::vector<std::shared_ptr<engine::Sprite>>&, float height, bool canScroll);
    void MoveInSelected(int index, float time);
    void SetAlpha(int index, float alpha, float time = 0.3f);
    void OnLateUpdate() override;
    DESCRIBE(PlaceIceScroll, (Component), (itemPool, scrollRect, motionPath))
};

/// For authors only: a card of a shelf.
class PlaceIceFreeMapItem : public Component {
    Ref<Object> parentItems;
    DESCRIBE(PlaceIceFreeMapItem, (Component), (parentItems))
};

class PlaceIceCtrl : public PuzzleLevelPanel<PlaceIceCtrl, SObj_PlaceIceLevel> {
public:
    enum class State { WaitReady, Ready, WaitFalldown, FallDown, Out };
    using TableItemData = QvTool::DataTable<PlaceIceItemData>;

    TableItemData tableItemData;  ///< All blocks.
    State mState = State::WaitReady;
    /// "OnLoadLevel", "OnCreateItem", "OnPlaceItem", "Placed", "OnOut" and "GameOver": each calls back at its end.
    Ref<engine::Machine> fsmCtrl;
    Ref<Object> parentGamePlay, parentPlacedItems, parentLevelScene;
    Ref<Object> defaultCreatePos;               ///< There the first block hangs.
    Ref<Object> limitMoveLeft, limitMoveRight;  ///< Between them it can be moved. No block hangs above the left one.
    Ref<Object> limitOutButtom;                 ///< Below it a block is out.
    float createAddPosY_withHigtPos = 300;      ///< So far above the tower the next one hangs, if there is room.
    float placedMinSpeed = 0.01f, placedMaxTime = 0.5f;  ///< It lies once it has been as slow for so long,
    float placedTotalTime = 10;                          ///< or so long after its drop.
    Ref<QvTool::QvPlayTween> tweenFalldown;  ///< Plays with this picture over a block that has come to rest.
    Ref<engine::Image> imgFalldown;
    Ref<PlaceIceScroll> scrollCtrl;
    // A block is heard when it meets something at that speed, or with that spin at a speed of its own; then not for
    // `collsionSoundDistance` seconds.
    float collsionSoundVelocity = 150, collsionSoundAngleVelocity = 150, collsionSoundVelocityForAngle = 150,
          collsionSoundDistance = 0.15f;
    float moveSpeedWithKey = 15;  ///< Units in a sixtieth of a second.
    QvTool::SoundReference soundLevelPass, soundLevelFail, soundNextItem;
    Ref<Object> goLevelGamePlay;  ///< Seen only with levels.
    Ref<engine::Text> txtLevelProgress;
    int failedCount = 0;
    Ref<Object> goFailed;
    Ref<QvTool::SignalLightCtrl> lives;  ///< A light for each fall that is still forgiven.
    int lifeCount = 0, curPlaceIndex = 0;
    Ref<PlaceIceItem> curPlaceItem;  ///< The one that hangs or falls.
    Ref<Works> works;                ///< Towers of one's own.
    Ref<Object> goFreeGamePlay;      ///< Seen only with them: the floor on which they stand.
    Ref<Object> goBtnUndo;
    Ref<Object> goSaveTarget;  ///< Shows while a tower can be kept that isn't yet.
    // For authors only: the shelf in `works` has parts of its own.
    Ref<Object> goSaveHandle, goMapParent, goShareParent, goMapButtons;
    Ref<QvTool::ScrollRectViewKeeper> viewKepper;
    Ref<QvTool::QvCanvasScrollCtrl> mapScrollCtrl;
    Ref<QvTool::QvCanvasScrollItem> itemAdd;
    QvTool::MonoPool<PlaceIceFreeMapItem> mapItemPool;

    using PuzzleLevelPanel::BeginGame;
    void BeginGame(Levels, Finished) override;
    void OnLoadLevel() override;
    void LevelPass() override { soundLevelPass.Play(); }
    void OnRestart() override;

    bool IsFalling() const { return mState == State::WaitFalldown || mState == State::FallDown; }
    engine::Vec2 Place(const Object& object) const { return parentGamePlay->ToLocal(object.Position()).xy(); }
    void OnBeginDragMove(engine::Vec2 pointer);
    void OnDragMove(engine::Vec2 pointer);
    void OnEndDragMove() { isDragging = false; }
    void OnClickToPlaceCurrent();
    bool isDragging = false;

    // ---- towers of one's own ----

    void OpenFreeMode();
    bool IsFreeMode() const { return isFreeMode; }
    void OnClickScrollItem(const std::shared_ptr<engine::Sprite>&);  ///< Of this kind is the next block.
    void OnClickUndo();                                              ///< Takes the last block back.
    void OnClickAddMap() { works->OnClickEdit(); }
    void OnClickEditMap() { works->OnClickEdit(); }
    void OnClickDeleteMap() { works->OnClickDelete(); }
    void OnClickSaveMap() { works->OnClickSave(); }
    void OnClickShare() { works->OnClickShare(); }
    void OnClickCloseShare() { works->OnClickCloseShare(); }
    void GoToTable(bool isThere);  ///< The player comes to the table, or leaves it.
    void EndFall();                ///< What falls is gone,
    void EndTower();               ///< and what hangs, too: nothing can be taken back any more.

    void OnBtnNorth() override;
    void OnBtnWest() override { OnClickUndo(); }
    bool StepBack() override { return isFreeMode && works->StepBack(); }
    void DoDefaultSelection() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    const PlaceIceItemData* GetData(const std::shared_ptr<engine::Sprite>&) const;
    void CheckPlace();
    bool CreatePlaceItem(const PlaceIceItemData&);
    float HighPosY() const;
    std::optional<float> RoomNear(engine::Vec2 place, engine::Vec2 size) const;
    void OnItemReady();
    void MoveTo(float x);
    bool CanDoPlaceDone();
    void OnItemPlaced();
    void ShowPlaced();
    void OnOut();
    void OnFailed();
    void ShowFailed(bool);
    void ShowProgress();
    void EndCurrent();

    bool isFreeMode = false;
    float curKeepTime = 0, curTotalTime = 0;  // how long it has lain still, and since its drop
    float beginDragOffser = 0;                // from the block to the pointer
    float steeredTo = 0;                      // by the stick: the block may have to jump over the tower
    Ref<PlaceIceItem> mUndoItem;
    engine::PhysicsSteps stepsBefore{};
    using Base = PuzzleLevelPanel<PlaceIceCtrl, SObj_PlaceIceLevel>;
    DESCRIBE(PlaceIceCtrl, (Base),
             (tableItemData, fsmCtrl, parentGamePlay, parentPlacedItems, parentLevelScene, defaultCreatePos,
              limitMoveLeft, limitMoveRight, limitOutButtom, createAddPosY_withHigtPos, placedMinSpeed, placedMaxTime,
              placedTotalTime, tweenFalldown, imgFalldown, scrollCtrl, collsionSoundVelocity,
              collsionSoundAngleVelocity, collsionSoundVelocityForAngle, collsionSoundDistance, moveSpeedWithKey,
              soundLevelPass, soundLevelFail, soundNextItem, goLevelGamePlay, txtLevelProgress, goFailed, lives, works,
              goFreeGamePlay, goBtnUndo, goSaveTarget, goSaveHandle, goMapParent, goShareParent, goMapButtons,
              viewKepper, mapScrollCtrl, itemAdd, mapItemPool, OnBeginDragMove, OnEndDragMove, OnClickToPlaceCurrent,
              OnItemPlaced, OnClickUndo, OnClickAddMap, OnClickEditMap, OnClickDeleteMap, OnClickSaveMap, OnClickShare,
              OnClickCloseShare))
};

class TapOpenPlaceIcePanel : public TapOpenPanelLevels<PlaceIceCtrl, SObj_PlaceIceLevel> {
public:
    bool isFree = false;           ///< Opens the shelf of towers.
    bool checkLevelRepeat = true;  ///< Levels drawn by chance differ from the first one, or at least their floors do.

    Levels GetLevels() override;
    void OnClickOpenPanel() override;

private:
    using Base = TapOpenPanelLevels<PlaceIceCtrl, SObj_PlaceIceLevel>;
    DESCRIBE(TapOpenPlaceIcePanel, (Base), (isFree, checkLevelRepeat))
};

}  // namespace Puzzle
