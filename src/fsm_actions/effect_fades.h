#pragma once
// Fades that end one frame after their value has arrived, for the source files of actions. As those of fades.h, each
// row stands beside what it fades:
//     using UIImageFadeFX = FadeFX<Image, Whiten>;
#include <fmt/format.h>

#include "fsm_actions/choices.h"
#include "fsm_actions/timed_actions.h"
#include "tool_core/extensions.h"

namespace QvTool::Actions {

/// Leads a number of the target's component from one end to the other. Without that component it only takes its time.
template<class C, void (*Write)(C&, const float&)>
class EaseFX : public EasedValue<float> {
public:
    Target gameObject;
    void Update() override {
        if (isOver) return DoFinish();
        SetValue(Advance());
    }

protected:
    Ref<C> script;
    void DoEnter() override {
        EasedValue::DoEnter();
        auto object = gameObject.Get(*this);
        script = object ? object->template Get<C>() : Ref<C>();
    }
    void SetValue(const float& value) override {
        if (script) Write(*script, value);
    }
    DESCRIBE(EaseFX, (EasedValue<float>), (gameObject))
};

/// In, out, or between two values of its own.
template<class C, void (*Write)(C&, const float&)>
class FadeFX : public EaseFX<C, Write> {
public:
    FadeType fadeType = FadeType::FadeIn;
    FadeFX() {
        this->fromValue = 0.0f;
        this->toValue = 1.0f;
    }

protected:
    void DoEnter() override {
        Base::DoEnter();
        if (fadeType == FadeType::Custom) return;
        this->from = fadeType == FadeType::FadeOut;
        this->to = 1 - this->from;
    }
    /// For those that say what is missing instead of waiting for nothing.
    void EndWithout(const char* what, const char* beforeOwner) {
        if (this->script) return;
        auto target = this->gameObject.Get(*this);
        engine::LogError(fmt::format("{}State is {}, Hie is {}{}{}", what, this->machine().ActiveState(),
                                     QvExtension::GetHiearachyInfo(target), beforeOwner,
                                     QvExtension::GetHiearachyInfo(this->Owner())));
        this->DoFinish();
    }
    using Base = EaseFX<C, Write>;
    DESCRIBE(FadeFX, (Base), (fadeType))
};

}  // namespace QvTool::Actions
