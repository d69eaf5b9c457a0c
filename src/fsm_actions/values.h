#pragma once
// How actions read and write one value of a component, for the source files of actions. A row sets a value:
//     using TwoDLightSetIntensity = SetField<Light, float, &Light::intensity>;
//     REGISTER(TwoDLightSetIntensity)
//     ALIAS(TwoDLightSetIntensity, "intensity", value)
#include <climits>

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

template<class C>
engine::Colour ReadColour(const C& one) {
    return one.colour;
}
template<class C>
void WriteColour(C& one, const engine::Colour& colour) {
    one.colour = colour;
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
    Ref<C> script;

private:
    T before{};
    DESCRIBE(SetOf, (StateAction), (gameObject, value, resetOnExit, everyFrame))
};

/// The value is a plain member.
template<class C, class T, T C::*field>
using SetField = SetOf<C, T, ReadField<C, T, field>, WriteField<C, T, field>>;

/// The same value for that component of each object of a list, or of its first ones.
template<class C, class T, void (*Write)(C&, const T&)>
class SetEach : public engine::AtOnce {
public:
    Field<engine::Array> array;
    Field<T> toValue;
    Field<int> setCount;  ///< Unset: all.

protected:
    void Do() override {
        for (int left = setCount.IsNone() ? INT_MAX : setCount.Get(); auto& one : engine::EachOf<C>(array)) {
            if (left-- <= 0) break;
            if (one) Write(*one, toValue);
        }
    }
    DESCRIBE(SetEach, (engine::AtOnce), (array, toValue, setCount))
};

/// Reads a value of the target's component into a variable, again in every frame if wanted.
template<class C, class T, T (*Read)(const C&)>
class GetOf : public StateAction {
public:
    Target gameObject;
    Field<T> result;
    bool everyFrame = false;
    void Enter() override {
        Update();
        if (!everyFrame) Finish();
    }
    void Update() override {
        auto object = gameObject.Get(*this);
        if (auto part = object ? object->template Get<C>() : Ref<C>()) result.Set(Read(*part));
    }
    DESCRIBE(GetOf, (StateAction), (gameObject, result, everyFrame))
};
template<class C, class T, T C::*field>
using GetField = GetOf<C, T, ReadField<C, T, field>>;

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
using SetColour = SetColourOf<C, ReadColour, WriteColour>;

}  // namespace QvTool::Actions
