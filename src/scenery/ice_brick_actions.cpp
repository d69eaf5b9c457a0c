// What scene state machines do with bricks of ice.
#include "engine/data/log.h"
#include "engine/machine/field.h"
#include "engine/render/sprite_renderer.h"
#include "scenery/ice_bricks.h"

using engine::AtOnce, engine::Field, SeasonFlow::IceBrick;

namespace GameActions {

/// The part of a brick that moves; none where no brick has that number.
class PM_GetIceBrick : public AtOnce {
public:
    Field<Ref<Object>> storeObj;
    Field<int> index = 0;

private:
    void Do() override {
        auto brick = IceBrick::GetIce(index);
        storeObj.Set(brick ? Ref<Object>(brick->spr->object()) : nullptr);
    }
    DESCRIBE(PM_GetIceBrick, (AtOnce), (storeObj, index))
};

/// Whether a brick lies on the bank, and which one came first.
class PM_IceBrickIsOnBank : public AtOnce {
public:
    engine::EventField onTrue, onFalse;
    Field<Ref<Object>> storeObj;

private:
    void Do() override {
        auto brick = IceBrick::GetIceOnBank();
        storeObj.Set(brick ? Ref<Object>(brick->object()) : nullptr);
        Send(brick ? onTrue : onFalse);
    }
    DESCRIBE(PM_IceBrickIsOnBank, (AtOnce), (onTrue, onFalse, storeObj))
};

/// Lays the brick that was last found on the bank onto the board.
class PM_SetIceBrickToFinished : public AtOnce {
    void Do() override {
        if (IceBrick::lastIce)
            IceBrick::lastIce->AddCount();
        else
            engine::LogInfo("Script is null");
    }
    DESCRIBE(PM_SetIceBrickToFinished, (AtOnce), ())
};

REGISTER(GameActions::PM_GetIceBrick)
REGISTER(GameActions::PM_IceBrickIsOnBank)
REGISTER(GameActions::PM_SetIceBrickToFinished)

}  // namespace GameActions

namespace GameAction {

/// Puts a brick to its place on the bank. Something else leads on from there.
class PM_FSMCallSetPoistionOnBank : public engine::StateAction {
public:
    engine::Target iceBrickGo;
    void Enter() override {
        if (auto object = iceBrickGo.Get(*this); object && !iceBrick) iceBrick = object->Get<IceBrick>();
        iceBrick ? iceBrick->FSMCallSetPoistionOnBank() : Finish();
    }

private:
    Ref<IceBrick> iceBrick;
    DESCRIBE(PM_FSMCallSetPoistionOnBank, (StateAction), (iceBrickGo))
};
REGISTER(GameAction::PM_FSMCallSetPoistionOnBank)

}  // namespace GameAction
