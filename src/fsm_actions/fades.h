#pragma once
// Fades as rows of a table, for the source files of actions; each stands beside what it fades:
//     using Light2dIntensityFadeTo = FadeField<Light, float, &Light::intensity>;
//     REGISTER(QvTool::Actions::Light2dIntensityFadeTo)
#include "fsm_actions/timed_actions.h"

namespace QvTool::Actions {

/// A fade of one value of the target's component: how it is read, and how it is written.
template<class C, class T, T (*Read)(const C&), void (*Write)(C&, const T&)>
class FadeOf : public FadeComponent<C, T> {
public:
    Target target;

protected:
    void OnScriptEnter() override {
        this->script = this->UpdateComponent(this->script, target.Get(*this));
        if (this->script) this->fromValue = Read(*this->script);
    }
    void SetValue(const T& value) override { Write(*this->script, value); }
    using Base = FadeComponent<C, T>;
    DESCRIBE(FadeOf, (Base), (target))
};

/// The value is a plain member.
template<class C, class T, T C::*field>
using FadeField = FadeOf<C, T, ReadField<C, T, field>, WriteField<C, T, field>>;

/// The same goal for that component of each object of a list.
template<class C, class T, T (*Read)(const C&), void (*Write)(C&, const T&)>
class ArrayFadeOf : public ArrayFadeToBase<C, T> {
public:
    Field<engine::Array> targets;

protected:
    void OnScriptEnter() override {
        this->scripts = engine::EachOf<C>(targets);
        this->fromValues.clear();
        for (auto& one : this->scripts) this->fromValues.push_back(one ? Read(*one) : T{});
    }
    void SetValue(C& one, const T& value) override { Write(one, value); }
    using Base = ArrayFadeToBase<C, T>;
    DESCRIBE(ArrayFadeOf, (Base), (targets))
};

}  // namespace QvTool::Actions
