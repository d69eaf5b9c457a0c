#pragma once
// How actions read and write one value of a component, for the source files of actions. A row sets a value:
//     using TwoDLightSetIntensity = SetField<Light, float, &Light::intensity>;
//     REGISTER(TwoDLightSetIntensity)
//     ALIAS(TwoDLightSetIntensity, "intensity", value)
#include "engine/machine/field.h"

namespace QvTool::Actions {

using engine::Field, engine::StateAction, engine::Target;

template<class C, class T, T C::*field>
T ReadField(const C& one) {
    return one.*field;
}
template<class C, class T, T C::*field>
void WriteField(C& one, const T& value) {
    one.*field = value;
}
template<class C>
float ReadAlpha(const C& one) {
    return one.colour.a;
}
template<class C>
void WriteAlpha(C& one, const float& alpha) {
    one.colour.a = alpha;
}

/// Writes a value of the target's component, again in every frame if wanted, and puts the old one back when the state
/// is left, if wanted. Without that component it does nothing.
template<class C, class T, T (*Read)(const C&), void (*Write)(C&, const T&)>
class SetOf : public StateAction {
public:
    Target gameObject;
    Field<T> value;
    Field<bool> resetOnExit = false;
    bool everyFrame = false;
    void Enter() override {
        auto object = gameObject.Get(*this);
        script = object ? object->template Get<C>() : Ref<C>();
        if (script) before = Read(*script);
        Update();
        if (!everyFrame) Finish();
    }
    void Update() override {
        if (script) Write(*script, Wanted(Read(*script)));
    }
    void Exit() override {
        if (script && resetOnExit) Write(*script, before);
    }

protected:
    virtual T Wanted(const T& present) { return value.IsNone() ? present : value.Get(); }

private:
    Ref<C> script;
    T before{};
    DESCRIBE(SetOf, (StateAction), (gameObject, value, resetOnExit, everyFrame))
};

/// The value is a plain member.
template<class C, class T, T C::*field>
using SetField = SetOf<C, T, ReadField<C, T, field>, WriteField<C, T, field>>;

/// A colour, or only some of its channels.
template<class C, engine::Colour (*Read)(const C&), void (*Write)(C&, const engine::Colour&)>
class SetColourOf : public SetOf<C, engine::Colour, Read, Write> {
public:
    Field<float> red, green, blue, alpha;

protected:
    engine::Colour Wanted(const engine::Colour& present) override {
        auto colour = Base::Wanted(present);
        std::pair<Field<float>&, float&> channels[] = {
            {red, colour.r}, {green, colour.g}, {blue, colour.b}, {alpha, colour.a}};
        for (auto& [field, channel] : channels)
            if (!field.IsNone()) channel = field;
        return colour;
    }
    using Base = SetOf<C, engine::Colour, Read, Write>;
    DESCRIBE(SetColourOf, (Base), (red, green, blue, alpha))
};
template<class C>
using SetColour = SetColourOf<C, ReadField<C, engine::Colour, &C::colour>, WriteField<C, engine::Colour, &C::colour>>;

}  // namespace QvTool::Actions
