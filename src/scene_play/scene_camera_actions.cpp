// How state machines lead the season's camera.
#include "engine/names/register.h"
#include "fsm_actions/timed_actions.h"
#include "scene_play/scene_camera.h"
#include "tool_core/extensions.h"

using engine::AtOnce, engine::Field, engine::StateAction, engine::Target, engine::Vec3;

static Ref<RTS_Camera> camera() { return RTS_Camera::lastInstance; }
static bool IsOpening() { return camera() && !camera()->LoadingIsFinished(); }

static void Tell(const char* what, Object& owner, std::string_view state) {
    RTS_Camera::Log("Cam {} -> [{}]-[{}]", what, owner.name, state);
}

// ---- glides: the player can't move the view meanwhile
// -----------------------------------------------------------------

static int holds = 0;  // by glides that run at the same time: the last one gives the camera back

/// Leads the camera from where it is, once it has opened the scene. Leaving the state gives it back at once.
template<class T>
class CameraGlide : public QvTool::Actions::EasedValue<T> {
public:
    void Enter() override {
        Base::Enter();
        isStart = false;
    }
    void Update() override {
        if (IsOpening()) return;
        if (std::exchange(isStart, true)) return Base::Update();
        if (!std::exchange(isHolding, true)) holds++;
        if (camera()) camera()->SetFsmInputCtrl(true);
        Begin();
    }
    void Exit() override { Release(); }

protected:
    virtual void Begin() = 0;  ///< Puts the ends in place.
    void DoFinish() override {
        Release();
        Base::DoFinish();
    }

private:
    void Release() {
        if (std::exchange(isHolding, false) && --holds == 0 && camera()) camera()->SetFsmInputCtrl(false);
    }
    bool isStart = false, isHolding = false;
    using Base = QvTool::Actions::EasedValue<T>;
    DESCRIBE(CameraGlide, (Base), ())
};

/// Glides to a place.
///     {"PM_MoveCam": {"transformPosition": "$target", "time": 1.2, "curveType": "SineEaseInOut"}}
class PM_MoveCam : public CameraGlide<Vec3> {
public:
    Field<Ref<Object>> transformPosition;  ///< Where it stands when the glide begins. None: `toValue`.

private:
    void Begin() override {
        if (auto target = transformPosition.Get()) to = target->Position();
        if (!camera()) return;
        from = {camera()->object().Position().xy(), to.z};  // its depth doesn't count
        Tell("Begin Move", Owner(), machine().ActiveState());
    }
    void SetValue(const Vec3& place) override {
        if (camera()) camera()->SetPos(place);
    }
    void DoFinish() override {
        Tell("End Move", Owner(), machine().ActiveState());
        CameraGlide::DoFinish();
    }
    DESCRIBE(PM_MoveCam, (CameraGlide<Vec3>), (transformPosition))
};

/// Comes to a size, half the height that is shown.
class PM_ZoomCam : public CameraGlide<float> {
    void Begin() override {
        if (camera()) from = camera()->GetZoomFactor();
    }
    void SetValue(const float& size) override {
        if (camera()) camera()->SetZoom(size);
    }
    void DoFinish() override {
        if (reverse && !fromValue.IsNone()) SetValue(fromValue);
        CameraGlide::DoFinish();
    }
    DESCRIBE(PM_ZoomCam, (CameraGlide<float>), ())
};

REGISTER(PM_MoveCam)
REGISTER(PM_ZoomCam)

// ---- placing: the camera opens the scene first ----------------------------------------------------------------------

/// Puts the camera to a place, or lets it go along with an object:
///     {"PM_SetCamPos": {"transformPosition": "Swallow", "everyFrame": true}}
class PM_SetCamPos : public StateAction {
public:
    Field<Ref<Object>> transformPosition;  ///< None: `vectorPosition`.
    Field<Vec3> vectorPosition;
    bool keepOffset = true;  ///< Going along, it stays as far away as it is now.
    bool everyFrame = false;

    void Enter() override {
        offset = keepOffset && everyFrame && camera() ? Wanted() - camera()->object().Position() : Vec3();
        Update();
    }
    void Update() override {
        if (IsOpening()) return;
        if (camera()) Place();
        if (!everyFrame) Finish();
    }

private:
    void Place() {
        camera()->SetPos(Wanted() - offset);
        Tell("Set Pos", Owner(), machine().ActiveState());
    }
    Vec3 Wanted() const {
        auto target = transformPosition.Get();
        return target ? target->Position() : vectorPosition.Get();
    }
    Vec3 offset;
    DESCRIBE(PM_SetCamPos, (StateAction), (transformPosition, vectorPosition, keepOffset, everyFrame))
};

/// Has a size at once.
class PM_SetCamViewValue : public StateAction {
public:
    Field<float> viewValue;
    bool everyFrame = false;
    void Enter() override {
        if (!IsOpening()) Update();
    }
    void Update() override {
        if (IsOpening() && !everyFrame) return;
        if (camera()) camera()->SetViewValue(viewValue);
        if (!everyFrame) Finish();
    }
    DESCRIBE(PM_SetCamViewValue, (StateAction), (viewValue, everyFrame))
};

class SetOrthographicCameraSize : public QvTool::Actions::SetField<engine::Camera, float, &engine::Camera::size> {
public:
    SetOrthographicCameraSize() { value = 5.57f; }

private:
    using Base = QvTool::Actions::SetField<engine::Camera, float, &engine::Camera::size>;
    DESCRIBE(SetOrthographicCameraSize, (Base), ())
};

REGISTER(PM_SetCamPos)
REGISTER(PM_SetCamViewValue)
REGISTER(SetOrthographicCameraSize)
ALIAS(SetOrthographicCameraSize, "size", value)

// ---- switching ------------------------------------------------------------------------------------------------------

class PM_SetCamEnable : public AtOnce {
public:
    Field<bool> enable;

private:
    void Do() override {
        if (!camera()) return engine::LogError("RTS_Camera Don't find");
        camera()->SetEnabled(enable);
    }
    DESCRIBE(PM_SetCamEnable, (AtOnce), (enable))
};

/// Whether the player may move and zoom it.
class PM_SetCamInput : public AtOnce {
public:
    Field<bool> enable;

private:
    void Do() override {
        if (!camera() || enable.IsNone()) return engine::LogError("RTS_Camera Don't find");
        camera()->SetCamInput(enable);
        RTS_Camera::Log("Cam Can Input -> {} [{}] - {}", enable ? "True" : "False", machine().ActiveState(),
                        QvTool::QvExtension::GetHiearachyInfo(Owner()));
    }
    DESCRIBE(PM_SetCamInput, (AtOnce), (enable))
};

REGISTER(PM_SetCamEnable)
REGISTER(PM_SetCamInput)

namespace GameFlow {

class ForceSetCamPos : public AtOnce {
public:
    Field<Vec3> vectorPosition;

private:
    void Do() override {
        if (camera()) camera()->ForceSetPos(vectorPosition);
    }
    DESCRIBE(ForceSetCamPos, (AtOnce), (vectorPosition))
};

/// Off, the camera stands still, whoever wants it to move.
class SetRTSCamEnable : public AtOnce {
public:
    bool enableValue = false;

private:
    void Do() override {
        if (camera()) camera()->SetEnabled(enableValue);
    }
    DESCRIBE(SetRTSCamEnable, (AtOnce), (enableValue))
};

REGISTER(GameFlow::ForceSetCamPos)
REGISTER(GameFlow::SetRTSCamEnable)

}  // namespace GameFlow

// ---- what it sees: these send in every frame in which it is so
// --------------------------------------------------------

/// Waits until the player sees a thing.
///     {"PM_CheckCameraView": {"transformPosition": "Old well", "inviewEvent": "SEEN"}}
class PM_CheckCameraView : public StateAction {
public:
    Target transformPosition;
    engine::EventField inviewEvent;

    void Update() override {
        auto target = transformPosition.Get(*this);
        if (target && camera() && camera()->IsInview(target->Position())) Send(inviewEvent);
    }
    DESCRIBE(PM_CheckCameraView, (StateAction), (transformPosition, inviewEvent))
};

/// Waits until the middle of the view has come near.
class PM_CheckCamDis : public StateAction {
public:
    Target goTarget;
    Field<float> distance = 0;
    engine::EventField insideEvent;

    void Update() override {
        auto target = goTarget.Get(*this);
        if (target && camera() && Length((camera()->object().Position() - target->Position()).xy()) < distance)
            Send(insideEvent);
    }
    DESCRIBE(PM_CheckCamDis, (StateAction), (goTarget, distance, insideEvent))
};

REGISTER(PM_CheckCameraView)
REGISTER(PM_CheckCamDis)
