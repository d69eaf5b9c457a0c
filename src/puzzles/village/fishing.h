#pragma once
#include "engine/machine/machine.h"
#include "scene_play/pointer_objects.h"

/// Fishing: a float swims to and fro, and a press catches while it is in the zone. What moves it, and what a catch or a
/// miss looks like, is the window's machine:
///     "Begin"     the float swims; a way to go is the answer of GetRandomMovePos
///     "Success"   a catch, "Failed" a miss: then comes another "Begin", or the window closes
/// What is pressed must be on in "Begin" only, or one fish is caught twice.
namespace Puzzle {

class FishingCtrl : public Component {
public:
    Ref<Object> tMover;       ///< The float.
    Ref<Object> left, right;  ///< The edges of the zone. They belong to it.
    Ref<engine::Machine> fsm;
    float moveMinX = 60, moveMaxX = 120;  ///< How far it swims at a time.
    std::function<void()> eventOnSuccess, eventOnFailed;

    void Begin();
    void Load(std::function<void()> onSuccess, std::function<void()> onFailed);
    bool Check() const;  ///< A press would catch now.
    void OnClick() { Check() ? Success() : Failed(); }
    void Success();
    void Failed();
    void FailedClick() { Failed(); }  ///< The machine has waited for long enough.
    float GetRandomMoveX() const;     ///< Always towards the zone and past it.
    engine::Vec3 GetRandomMovePos() const { return {GetRandomMoveX(), 0}; }

private:
    float X(const Ref<Object>& object) const { return object->Position().x; }
    DESCRIBE(FishingCtrl, (Component),
             (tMover, left, right, fsm, moveMinX, moveMaxX, Begin, Check, OnClick, Success, Failed, FailedClick,
              GetRandomMoveX, GetRandomMovePos))
};

class TapOpenFishingGame : public InputBase, public engine::SubmitHandler {
public:
    Ref<FishingCtrl> prbPanel;  ///< The template.
    bool closeOnSuccess = false, closeOnFail = false;
    Event<> onSuccessed, onFialed;

    void OnPointerClick() override { OpenPanel(); }
    void HandleSubmit(engine::PointerEvent&) override { OpenPanel(); }
    void OpenPanel();

private:
    void Tell(bool close, Event<>& event);
    DESCRIBE(TapOpenFishingGame, (InputBase), (prbPanel, closeOnSuccess, closeOnFail, onSuccessed, onFialed, OpenPanel))
};

}  // namespace Puzzle
