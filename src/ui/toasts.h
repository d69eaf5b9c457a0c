#pragma once
#include "engine/animation/animator.h"
#include "engine/text/text.h"
#include "ui/buttons.h"

namespace QvTool {

/// One short message. Its animation shows it, holds it and lets it go.
class UIPopupTipItem : public Component {
public:
    Ref<engine::Text> txtTip;
    Ref<engine::Animator> anim;  ///< Its first state is unseen, or an empty message greets the player.
    std::string clipName = "PopupTip";

    void ShowTip(const std::string& text);
    void StopTip() { anim->Stop(); }
    void SetReadTime(bool isReal) { anim->unscaledTime = isReal; }
    DESCRIBE(UIPopupTipItem, (Component), (txtTip, anim, clipName, ShowTip, StopTip, SetReadTime))
};

/// Short messages over the game that interrupt nobody. Everybody calls UIPopupTipCtrl::ShowLanguage("CopyDone"), and
/// nobody waits. It outlives its scene with all of its object: put it on a canvas of its own, above all others, as
/// templates/toasts does.
class UIPopupTipCtrl : public Component {
public:
    Ref<UIPopupTipItem> item;   ///< The first one; copies of it are the others.
    bool allowMutiple = false;  ///< Each has its time. Else the next one takes its place at once.
    int maxItemCount = 3;       ///< So many can be seen at a time.
    float tipInterval = 0.5f;   ///< Between two of several.
    bool isRealTime = true;     ///< Goes on while the game's time stands still.
    bool dontDestroy = true;    ///< Stays when the scene goes. The next such one takes its place.

    static void ShowTip(const std::string& text);
    static void ShowLanguage(const std::string& key) { ShowLanguage(key, ""); }
    static void ShowLanguage(const std::string& key, const std::string& more);  ///< `more` follows the key's text.
    static float TipInterval() { return current ? current->tipInterval : 0; }
    static void SetTipInterval(float);
    static void SetMutiple(bool enable);

    void SetMutipleImpl(bool enable) { allowMutiple = enable; }
    double CurTime() const;

    void OnCreate() override;
    void OnFirstFrame() override { InitMutiple(); }
    void OnUpdate() override;

private:
    void InitMutiple();
    Ref<UIPopupTipItem> GetCurrentItem();

    static Ref<UIPopupTipCtrl> current;
    std::vector<Ref<UIPopupTipItem>> items;
    int curIndex = 0;
    double preShowTime = 0;
    std::vector<std::string> waitTips;
    DESCRIBE(UIPopupTipCtrl, (Component),
             (item, allowMutiple, maxItemCount, tipInterval, isRealTime, dontDestroy, ShowTip,
              (void(const std::string&))ShowLanguage, (void(const std::string&, const std::string&))ShowLanguage,
              SetMutipleImpl))
};

}  // namespace QvTool

namespace QvSystem {

/// A button that tells something in a short message.
class UIBtnShowTip : public QvTool::UIButtonBase {
public:
    std::string tip;  ///< The key of its text.
    void OnClick() override;
    DESCRIBE(UIBtnShowTip, (UIButtonBase), (tip))
};

}  // namespace QvSystem
