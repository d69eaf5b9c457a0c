// What scene state machines do with pictures that share an opacity, a colour or a size.
#include "animation/tween_starters.h"
#include "fsm_actions/component_actions.h"
#include "fsm_actions/effect_fades.h"
#include "fsm_actions/fades.h"
#include "presentation/alpha_groups.h"
#include "presentation/figure_facing.h"
#include "presentation/group_looks.h"
#include "presentation/sway.h"

using namespace QvTool::Actions;
using engine::Colour, engine::Vec3;
using Group = Sprite2dAnimationAdapterGroup;

static float GroupAlpha(const Group& group) { return group.alpha; }
// Goes through SetAlpha and does not touch the field itself, unlike WantAlpha further down.
static void SetGroupAlpha(Group& group, const float& alpha) { group.SetAlpha(alpha); }

// ---- opacity --------------------------------------------------------------------------------------------------------

class Sprite2dSpriteGroupFadeFX : public FadeFX<Group, SetGroupAlpha> {
    void DoEnter() override {
        Base::DoEnter();
        EndWithout("component is null , ", "\n fsm obj is ");
    }
    using Base = FadeFX<Group, SetGroupAlpha>;
    DESCRIBE(Sprite2dSpriteGroupFadeFX, (Base), ())
};

// Fades all groups of an array with one value: SetValue is overridden, so that each alpha goes to
// the whole list.
class Sprite2dSpriteGroupArrayFadeFX : public FadeFX<Group, SetGroupAlpha> {
public:
    Field<engine::Array> array;
    Sprite2dSpriteGroupArrayFadeFX() { fromValue = toValue = {}; }

private:
    void DoEnter() override {
        // Collected before the base enters, so that a value written while it does so already
        // reaches this run's groups. What is put into the array later takes no part until the next
        // entry.
        groups = engine::EachOf<Group>(array);
        Base::DoEnter();
    }
    void SetValue(const float& alpha) override {
        for (auto& group : groups)
            if (group) group->SetAlpha(alpha);
    }
    std::vector<Ref<Group>> groups;
    using Base = FadeFX<Group, SetGroupAlpha>;
    DESCRIBE(Sprite2dSpriteGroupArrayFadeFX, (Base), (array))
};

using Sprite2dSpriteGroupSetAlpha = SetOf<Group, float, GroupAlpha, SetGroupAlpha>;

/// Eases the opacity of a group, by default from a value of its own.
class PM_SetTKAlpha : public EasedValue<float> {
public:
    // Replaced in DoEnter as soon as gameObject yields a group.
    Ref<Group> target;
    Field<bool> setFromWithCurrent = false;
    Field<Ref<Object>> gameObject;  ///< Another one's group.

private:
    void DoEnter() override {
        EasedValue::DoEnter();
        auto other = gameObject.Get();
        // The group found here stays in target: if a later entry finds none, the last one is used
        // again.
        if (auto group = other ? other->Get<Group>() : nullptr) target = group;
        // Has to follow the choice of the target, or it would read the opacity of the wrong group.
        // It overwrites the start value: with from at 0 and a group at 0.4, the easing starts from
        // 0.4.
        if (setFromWithCurrent && target) from = target->alpha;
    }
    void SetValue(const float& alpha) override {
        if (target) target->SetAlpha(alpha);
    }
    DESCRIBE(PM_SetTKAlpha, (EasedValue<float>), (target, setFromWithCurrent, gameObject))
};

REGISTER(Sprite2dSpriteGroupFadeFX)
REGISTER(Sprite2dSpriteGroupArrayFadeFX)
REGISTER(Sprite2dSpriteGroupSetAlpha)
ALIAS(Sprite2dSpriteGroupSetAlpha, "alpha", value)
REGISTER(PM_SetTKAlpha)

namespace GameActions {

// Only stores the wanted value and leaves it to the group to act on it, where SetGroupAlpha calls
// the group's own method.
static void WantAlpha(Group& group, const float& alpha) { group.alpha = alpha; }
using Sprite2dSpriteGroupArraySetAlpha = SetEach<Group, float, WantAlpha>;
using Sprite2dSpriteGroupFadeTo = FadeOf<Group, float, GroupAlpha, SetGroupAlpha>;

// The counterpart of PM_SetTKAlpha for the custom group, whose weight it eases, not its opacity.
class PM_SetTKAlpha_Custom : public EasedValue<float> {
public:
    Target gameObject;
    Field<bool> setFromWithCurrent = false;

private:
    void DoEnter() override {
        EasedValue::DoEnter();
        auto object = gameObject.Get(*this);
        // Looked up only while none is held: later entries keep the first group, even if
        // gameObject names another object by then.
        if (!group && object) group = object->Get<Sprite2dAnimationAdapterGroup_Custom>();
        if (setFromWithCurrent && group) from = group->weight;
    }
    void SetValue(const float& weight) override {
        if (group) group->SetWeight(weight);
    }
    Ref<Sprite2dAnimationAdapterGroup_Custom> group;
    DESCRIBE(PM_SetTKAlpha_Custom, (EasedValue<float>), (gameObject, setFromWithCurrent))
};

}  // namespace GameActions

REGISTER(GameActions::Sprite2dSpriteGroupArraySetAlpha)
REGISTER(GameActions::Sprite2dSpriteGroupFadeTo)
REGISTER(GameActions::PM_SetTKAlpha_Custom)

// ---- colour, size, direction, material ------------------------------------------------------------------------------

/// Eases a value of a component that the scene names.
template<class C, class T, void (C::*Set)(T)>
class EaseTarget : public EasedValue<T> {
public:
    // While this is empty, the eased values go nowhere.
    Ref<C> target;

private:
    void SetValue(const T& value) override {
        // Set is a pointer to a member, so for PM_SetTKColor this is target->SetColor(value). A
        // colour is applied within the call, provided that updateColor is on; a scale is only
        // stored, and applied in the group's late update.
        if (target) (*target.*Set)(value);
    }
    using Base = EasedValue<T>;
    DESCRIBE(EaseTarget, (Base), (target))
};
using PM_SetTKColor = EaseTarget<Sprite2dGroupColor, Colour, &Sprite2dGroupColor::SetColor>;
using PM_SetTKScale = EaseTarget<Sprite2dGroupScale, Vec3, &Sprite2dGroupScale::SetScale>;

// Turns a figure to one side. Without an object, or without a Sprite2dTransF on it, nothing
// happens.
class PM_SetTransF : public engine::AtOnce {
public:
    Field<Ref<Object>> target;
    bool isLeft = true;

private:
    void Do() override {
        auto object = target.Get();
        if (auto figure = object ? object->Get<Sprite2dTransF>() : nullptr) figure->SetTrans(isLeft);
    }
    DESCRIBE(PM_SetTransF, (AtOnce), (target, isLeft))
};

// Wraps the method in a free function, the form in which EaseFX takes its setter.
static void SetParam(Ef_SetSprRenMatFloat& setter, const float& value) { setter.SetParam(value); }

class PM_EaseSprRenMat : public EaseFX<Ef_SetSprRenMatFloat, SetParam> {
public:
    Field<Ref<Object>> named;  ///< Unset, nothing is eased: never the machine's own object.

private:
    void DoEnter() override {
        // The base goes first, so that whatever it may leave in script is replaced below. With
        // named unset, script ends up null.
        Base::DoEnter();
        auto object = named.Get();
        script = object ? object->Get<Ef_SetSprRenMatFloat>() : nullptr;
    }
    using Base = EaseFX<Ef_SetSprRenMatFloat, SetParam>;
    DESCRIBE(PM_EaseSprRenMat, (Base), (named))
};

REGISTER(PM_SetTKColor)
REGISTER(PM_SetTKScale)
REGISTER(PM_SetTransF)
REGISTER(PM_EaseSprRenMat)
ALIAS(PM_EaseSprRenMat, "owner", named)
