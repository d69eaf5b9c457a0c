#pragma once
#include "engine/machine/machine.h"
#include "engine/physics/bodies.h"
#include "engine/physics/contacts.h"
#include "engine/text/text.h"
#include "scene_play/pointer_objects.h"
#include "ui/popup_windows.h"

/// Catching: things fall for half a minute, and whoever walks below them with a basket has a point for each. When the
/// time is up, those in the air may still be caught; then the window tells the score. All lengths are units of the
/// window's canvas.
namespace Puzzle {

class CatchItemCtrl;

/// What falls. It should meet the basket and nothing else (content/Layers).
class CatchItem_Item : public engine::ContactListener {
public:
    Ref<engine::Body> rigid;
    float startYForce = 20;               ///< A push upwards at first.
    float minSpeed = 95, maxSpeed = 120;  ///< It never falls faster than its own limit between the two.
    float curSpeed = 0;
    float endY = 0;  ///< There it is gone.

    void Begin(engine::Vec3 startPosition, float yLimit);
    void Hide();
    void OnCaught();
    void OnContact(Moment, bool isTrigger, Ref<Object> other) override;
    void OnUpdate() override;
    void SetUpDefaults() override { rigid = object().Get<engine::Body>(); }

private:
    DESCRIBE(CatchItem_Item, (engine::ContactListener), (rigid, startYForce, minSpeed, maxSpeed))
};

/// On the window.
class CatchItemCtrl : public Component {
public:
    using DelNotify = Event<>;
    using DelNotifyInt = Event<int>;
    using DelNotifyFloat = Event<float>;

    Ref<Object> edgeLeft, edgeRight, edgeButtom;
    Ref<Object> character;
    float charMoveSpeed = 50;  ///< Units a second.
    Ref<CatchItem_Item> prbItem;
    bool isPlaying = false;
    float curTimeCount = 0;  ///< Seconds left.
    int score = 0;
    float lastX = 0;                                   ///< Where the character walks to.
    std::vector<Ref<CatchItem_Item>> curList, gcList;  ///< In the air; free for the next.
    DelNotify onBeginGame, onTimeOver, onEndGame;
    DelNotifyInt onScore;
    DelNotifyFloat eventOnTimeCount;
    std::function<void(int score)> eventOnEnd;
    static inline Ref<CatchItemCtrl> instance;  ///< The one that was switched on last.

    void BeginGame() { BeginGame(30, nullptr); }
    void BeginGame(float time, std::function<void(int score)> finished);
    void AddItem(Object& from);
    Ref<CatchItem_Item> GetItem();
    void AddToGC(CatchItem_Item&);
    void AddScore(CatchItem_Item&);
    void BtnLeft() { Face(-1); }
    void BtnRight() { Face(1); }
    engine::Vec2 Place(const Object& object) const { return this->object().ToLocal(object.Position()).xy(); }
    float MinX() const { return Place(*edgeLeft).x; }
    float MaxX() const { return Place(*edgeRight).x; }
    float LimitPosY() const { return Place(*edgeButtom).y; }

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Face(float side);
    void Walk();
    engine::Routine End();
    engine::PhysicsSteps stepsBefore{};
    bool isPushed = false;  // by keys or a gamepad
    DESCRIBE(CatchItemCtrl, (Component),
             (edgeLeft, edgeRight, edgeButtom, character, charMoveSpeed, prbItem, onBeginGame, onTimeOver, onEndGame,
              onScore, eventOnTimeCount, BtnLeft, BtnRight))
};

/// Where things fall from. Its machine may move it, to places that GetRandomPos tells, and call AddItem.
class CatchItem_Fsm : public Component {
public:
    Ref<engine::Machine> fsm;
    std::string beginState = "Begin", timeOverState = "TimeOver";
    bool repeatCreate = false;                   ///< Something falls every now and then,
    float minTimeCreate = 1, maxTimeCreate = 2;  ///< after so many seconds.

    void OnBegin();
    void OnTimeOver();
    void AddItem();
    engine::Vec3 GetRandomPos() const;
    void OnFirstFrame() override;
    void OnDisable() override { StopRoutines(); }

private:
    engine::Routine RepeatCreate();
    DESCRIBE(CatchItem_Fsm, (Component),
             (fsm, beginState, timeOverState, repeatCreate, minTimeCreate, maxTimeCreate, AddItem, GetRandomPos))
};

class CatchItem_Score : public Component {
public:
    Ref<engine::Text> txtScore;
    void OnScore(int score) { txtScore->text = std::to_string(score); }
    void OnEnable() override { txtScore->text.clear(); }
    void OnFirstFrame() override;
    DESCRIBE(CatchItem_Score, (Component), (txtScore))
};

class CatchItem_TimeCount : public Component {
public:
    Ref<engine::Text> txtTimeCount;
    void TimeCount(float time) { txtTimeCount->text = std::to_string(int(time)); }
    void OnEnable() override { txtTimeCount->text.clear(); }
    void OnFirstFrame() override;
    DESCRIBE(CatchItem_TimeCount, (Component), (txtTimeCount))
};

class TapOpenCatchItem : public InputBase, public engine::SubmitHandler {
public:
    using _OnEndGame = Event<int>;
    Ref<CatchItemCtrl> prbPanel;  ///< The template.
    bool hidePanelOnComplete = true;
    float time = 30;       ///< Seconds of play.
    _OnEndGame onEndGame;  ///< With the score.

    void OnPointerClick() override { OpenPanel(); }
    void HandleSubmit(engine::PointerEvent&) override { OpenPanel(); }
    void OpenPanel();
    void HidePanel() { QvTool::UIPopupWindowCtrl::HideCurrent(); }

private:
    void OnFinished(int score);
    Ref<Object> window;
    DESCRIBE(TapOpenCatchItem, (InputBase), (prbPanel, hidePanelOnComplete, time, onEndGame, OpenPanel, HidePanel))
};

}  // namespace Puzzle
