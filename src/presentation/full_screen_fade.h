#pragma once
#include "engine/ui/image.h"

namespace QvTool {

/// Covers the whole screen for a moment, so that things can change behind it. Any code or wiring calls it by
/// `BeginCurrent`; the template is season/full-screen-fade.
class UIFadeBG : public Component {
public:
    using DelFinished = std::function<void()>;
    static inline Ref<UIFadeBG> curFadBG;  ///< The one that was switched on last.

    Ref<engine::Image> imgFadeBg;                    ///< Its colour is the cover's.
    float inTime = 1, stayTime = 0.1f, outTime = 1;  ///< Seconds on the game clock.
    engine::Colour startCol, outCol;                 ///< Fully there, and gone.
    Ref<engine::Image> imgFill;                      ///< If there is one, it closes like a fan.
    bool setClockwise = true;
    bool isFadding = false;
    DelFinished finishedFadeIn, finishedFadeOut;

    bool isClockwise() const { return setClockwise; }
    /// Calls back when the screen is covered, and when it is free again. While one runs, others are ignored.
    static void BeginCurrent(DelFinished methodIn, DelFinished methodOut);

    virtual void SetColr(engine::Colour);
    virtual void Fade(DelFinished methodIn, DelFinished methodOut);
    virtual void FadeIn(float current, float total);
    virtual void FadeInFinished();
    virtual void FadeStay(float current, float total);
    virtual void FadeStayFinished();
    virtual void FadeOut(float current, float total);
    virtual void FadeOutFinished();
    void ZqDebug();
    void ZqEditor();

    void OnCreate() override;
    void OnEnable() override { curFadBG = *this; }

private:
    void Show(float part);
    void Count(float seconds, void (UIFadeBG::*step)(float, float));
    DESCRIBE(UIFadeBG, (Component),
             (imgFadeBg, inTime, stayTime, outTime, imgFill, setClockwise, SetColr, ZqDebug, ZqEditor))
};

}  // namespace QvTool
