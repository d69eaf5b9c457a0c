// How state machines lead the season's camera.
#include "engine/names/register.h"
#include "fsm_actions/timed_actions.h"
#include "scene_play/scene_camera.h"

using engine::Field, engine::Vec3;
using EasedPlace = QvTool::Actions::EasedValue<Vec3>;

/// Glides to a place. Meanwhile the player can't move the view; leaving the state gives it back at once.
///     {"PM_MoveCam": {"transformPosition": "$target", "time": 1.2, "curveType": "SineEaseInOut"}}
class PM_MoveCam : public EasedPlace {
public:
    Field<Ref<Object>> transformPosition;  ///< Where it stands when the glide begins. None: `toValue`.

    void Enter() override {
        EasedPlace::Enter();
        isStart = false;
    }
    void Update() override {
        if (camera() && !camera()->LoadingIsFinished()) return;
        isStart ? EasedPlace::Update() : Begin();
    }
    void Exit() override { Release(); }

protected:
    void SetValue(const Vec3& place) override {
        if (camera()) camera()->SetPos(place);
    }
    void DoFinish() override {
        Tell("End");
        Release();
        EasedPlace::DoFinish();
    }

private:
    static Ref<RTS_Camera> camera() { return RTS_Camera::lastInstance; }

    void Begin() {
        isStart = true;
        if (auto target = transformPosition.Get()) to = target->Position();
        if (!camera()) return;
        Tell("Begin");
        from = camera()->object().Position();
        camera()->SetFsmInputCtrl(true);
        isHolding = true;
    }
    void Release() {
        if (std::exchange(isHolding, false) && camera()) camera()->SetFsmInputCtrl(false);
    }
    void Tell(const char* what) const {
        if (RTS_Camera::IsLog())
            engine::LogInfo(fmt::format("Cam {} Move -> [{}]-[{}]", what, Owner().name, machine().ActiveState()));
    }

    bool isStart = false, isHolding = false;
    DESCRIBE(PM_MoveCam, (EasedPlace), (transformPosition))
};

REGISTER(PM_MoveCam)
