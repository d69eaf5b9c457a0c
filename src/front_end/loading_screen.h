#pragma once
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/machine/machine.h"
#include "engine/text/text.h"
#include "engine/ui/image.h"
#include "presentation/animation_player.h"

// What the player sees while the scene loader is at work; authored in templates/loading.

/// The curtain before the new scene, and the words on it. A season that the player knows greets him with a poem. One
/// that he enters for the first time has a preface: the season's machine asks for it once the curtain is open.
class LoadingViewer : public Component {
public:
    /// The curtain: "DefaultOpen", "Close" and "Open". The latter two call OnAnimCloseDone and OnAnimOpenDone in the
    /// end.
    Ref<QvTool::QvAnim> anim;
    /// The words: "ShowText" reads the number of the season from its variable "season", and calls ShowTextFinish once
    /// the poem stands. "HideText", "ShowPrefaceText", "HidePrefaceText".
    Ref<engine::Machine> fsm;
    float waitPlayOpen = 1;              ///< How long a new scene has to settle before the curtain opens.
    Ref<engine::Image> imgMask;          ///< Keeps the player's hands off what lies behind.
    Ref<engine::Animator> animContinue;  ///< Says that a tap is waited for; "FadeOut".

    void OnAnimCloseDone();
    void OnAnimOpenDone();
    void ShowTextFinish() { Start(WaitForEnter()); }
    void OnClickToContinue();

    void PlaySound(const std::string& clipName);  ///< For the machine of the curtain, by a voice of the scene there.

    // For the machine of a season.
    void ShowPrefaceText();
    void HidePerfaceText();
    void FinishPerfaceFlow();  ///< It was read, and will not come again.

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void OnSyncLoadStart();
    Routine WaitForEnter();
    void ShowPrompt(bool shows);
    bool isShowText = false;
    DESCRIBE(LoadingViewer, (Component),
             (anim, fsm, waitPlayOpen, imgMask, animContinue, OnAnimCloseDone, OnAnimOpenDone, ShowTextFinish,
              OnClickToContinue, PlaySound, ShowPrefaceText, HidePerfaceText, FinishPerfaceFlow))
};

namespace GameFlow {

/// A row of pictures that fill one after another.
class LoadingSeasonBar : public Component {
public:
    std::vector<Ref<engine::Image>> imgsPro;
    std::vector<Ref<engine::Image>> imgsProReverse;  ///< Each empties while the one of its place fills.

    void SetPercent(float percent);
    float percentOfPer() const { return 1.0f / float(imgsPro.size()); }
    DESCRIBE(LoadingSeasonBar, (Component), (imgsPro, imgsProReverse, SetPercent))
};

/// Tells a tip, and another one whenever its machine calls ShowDone. None comes twice before all were told.
class LoadingTextTip : public Component {
public:
    Ref<engine::Text> text;
    Ref<engine::Machine> fsm;  ///< On the text's own object; "Begin" brings the next tip.
    bool showFirst = true;     ///< It begins with this one:
    std::string firstKey;
    std::vector<std::string> allTipKeys;
    Ref<Object> goTapContinue;  ///< Takes the place of the tips.

    void RandomShow();
    void ShowTip(std::string_view words);
    void ShowTapContinue() { SetLastShow(goTapContinue); }
    void ResetListTip() { curShowKeys = allTipKeys; }
    void ShowDone() { RandomShow(); }
    Ref<Object> lastShow() const { return mShow; }
    void SetLastShow(Ref<Object>);

    void OnCreate() override;
    void OnFirstFrame() override;

private:
    std::vector<std::string> curShowKeys;  // still to be told
    Ref<Object> mShow;
    DESCRIBE(LoadingTextTip, (Component),
             (text, fsm, showFirst, firstKey, allTipKeys, goTapContinue, RandomShow, ShowTapContinue, ShowDone))
};

}  // namespace GameFlow
