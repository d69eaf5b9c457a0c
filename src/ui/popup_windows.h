#pragma once
#include "tool_core/scene/singleton.h"
#include "tool_core/time/game_clock.h"

namespace engine {
class Image;
}

namespace QvTool {

/// How a window comes and goes: at once, by states of its animator, by its quick tween, or by outside code, which then
/// calls HideDone.
BOOST_DEFINE_ENUM_CLASS(DisplayType, None, Animation, QvTween, Other)

/// On the root of every popup window: how it comes and goes, and what surrounds it while it is on top.
class UIPopupWindowPanel : public Component {
public:
    using DelOnPanel = std::function<void(Ref<UIPopupWindowPanel>)>;

    DisplayType displayType = DisplayType::None;
    std::string showAnimName, hideAnimName;  ///< Animator states. The hide ends with the clip that has the same name.
    bool actCloseButton = true;              ///< The shared close button shows.
    bool enbCommonBgButton = false;          ///< A click beside the window closes it.
    bool showBg = true;                      ///< What lies behind it is darkened.
    bool findsCloseButton = true;            ///< Directions lead there. Off: only its own keys close the window.
    Event<> eventOnShow;                     ///< Each time it appears.
    Event<> eventWhenCallHide;               ///< Each time it is asked to go.

    void LoadConfig();  ///< Applies the three settings.
    void SetCloseState(bool on) { actCloseButton = on; }
    void SetBgClick(bool on) { enbCommonBgButton = on; }
    void SetBgState(bool on) { showBg = on; }

    void CallHide(DelOnPanel done);
    void HideDone();  ///< The hide is over.
    void SetAnimShowName(const std::string&);
    void SetAnimHideNameOnce(const std::string&);  ///< For the next hide only.
    int LoginCallHideEvent(AnyRef owner, std::function<void()> action) {
        return eventWhenCallHide.Add(owner, std::move(action));
    }
    void LogoutCallHideEvent(int number) { eventWhenCallHide.Remove(number); }

    void OnEnable() override;
    void OnFirstFrame() override;

private:
    friend class UIPopupWindowCtrl;
    std::optional<float> FadeTime() const;
    void PlayTween(bool forward);
    void StartHide();
    void TellHide();
    std::string hideAnimNameOnce;
    Ref<Object> selectedBefore;  // when it opened
    DelOnPanel onHideDone;
    bool hideIsTold = true;
    DESCRIBE(UIPopupWindowPanel, (Component),
             (displayType, showAnimName, hideAnimName, actCloseButton, enbCommonBgButton, showBg, findsCloseButton,
              eventOnShow, eventWhenCallHide, LoadConfig, SetCloseState, SetBgClick, SetBgState, HideDone,
              SetAnimShowName, SetAnimHideNameOnce))
};

/// All panels of a scene open as windows on this one stack. They share a background, which lies directly beneath the
/// top window, and a close button above it. Where a scene has none, nothing opens.
class UIPopupWindowCtrl : public Singleton<UIPopupWindowCtrl> {
public:
    using Panel = Ref<UIPopupWindowPanel>;
    using DelOnWindow = std::function<void(Panel previous, Panel current)>;

    Ref<Object> mParentWindow;     ///< Where windows are made; none: on this object.
    Ref<Object> background;        ///< Its button is wired to OnClickBackGround,
    Ref<Object> btnClose;          ///< its button to OnClickClose.
    Event<> onPopupWindowEnable;   ///< A first window opens.
    Event<> onPopupWindowDisable;  ///< The last one has gone.

    // Opening. A template's window is made once and used again. With two truths they count instead of the window's own
    // settings: the close button shows, a click on the background closes.
    static Panel OpenDialogByPrefab(Ref<Object> prb);
    static Panel OpenDialogByPrefab(Ref<Object> prb, bool showClose, bool clickBgToClose);
    template<std::derived_from<Component> T>
    static Ref<T> OpenDialogByPrefab(Ref<T> prb, auto... settings) {
        auto window = OpenDialogByPrefab(prb ? Ref<Object>(prb->object()) : nullptr, settings...);
        return window ? window->object().template Get<T>() : nullptr;
    }
    static auto OpenDialogByTemplate(auto prb, auto... settings) { return OpenDialogByPrefab(prb, settings...); }

    // The same for objects of the scene. One that is no window is only switched on.
    static Ref<Object> OpenDialogByWindow(Ref<Object> window);
    static Ref<Object> OpenDialogByWindow(Ref<Object> window, bool showClose, bool clickBgToClose);
    template<std::derived_from<Component> T>
    static Ref<T> OpenDialogByWindow(Ref<T> window, auto... settings) {
        OpenDialogByWindow(window ? Ref<Object>(window->object()) : nullptr, settings...);
        return window;
    }

    // Closing. A window stays on the stack until its hide is over.
    static void HideCurrent();
    static void HideAll();  ///< Only those made from templates.
    static void HideWindow(Ref<Object>);
    static void OnClickHideCurrent();  ///< As if the close button were pressed.

    static bool HasWindow() { return bool(CurrentWindow()); }
    static Panel CurrentWindow();
    static bool IsCurrentWindow(Ref<Object>);
    static bool IsCloseingWindow(Ref<Object>);

    // What surrounds the top window, until another one is on top.
    static void SetState(bool showClose, bool clickBgToClose, bool showBg);
    static void SetCurrentWindowsState(bool showClose, bool clickBgToClose);
    static void SetCurrentWindowConfig(bool clickBgToClose, bool showClose,
                                       bool showBg);  ///< For its next time on top.
    static void SetCloseButton(bool show);
    static bool CanClickBgToClose();
    static void SetCanClickBgToClose(bool);
    static void SetBackGround(bool active);
    static void HideBackGround() { SetBackGround(false); }
    static void SetBackGroundAlpha(bool show);
    static void FadeBackGroundAndClose(float time, bool fadeIn);  ///< Meanwhile no click closes anything.

    static void OpenListPanel(const std::vector<Panel>&);
    static void RecordCurrentPanels();
    static void BackListPanel();  ///< Opens what was recorded, in the same order.

    static void LoginButtonCloseEvent(std::function<void()>);  ///< Runs once, after the next click that closes.
    static void ClearButtonCloseEvent() { LoginButtonCloseEvent(nullptr); }
    static int LoginWindowPanel(AnyRef owner, DelOnWindow);  ///< Hears of every new top window.
    static void LogoutWindowPanel(int number);

    /// While set, the close button runs this instead of closing. The background is not concerned.
    static void SetExternalCtrlClose(bool isExternal, std::function<void()> action = {});
    static bool externalCtrlClose();

    /// The window on top has come unasked: no click closes it before it can have been seen.
    static void ComesUnasked();
    static bool CanBeMeant();  ///< By a click now.

    void OnClickClose();
    void OnClickBackGround();
    void DoClickClose();

    void Init() override;
    void OnFirstFrame() override;

private:
    friend class UIPopupWindowPanel;
    Panel currentWindow() const { return openWindows.empty() ? nullptr : openWindows.back(); }
    Object& parentWindow() const { return mParentWindow ? *mParentWindow : object(); }
    Panel WindowOf(Ref<Object> prb);
    void Open(Panel, Ref<Object> selected);
    void Push(Panel);
    void Pop();
    void Hide(Panel);
    void HideDone(Panel);
    void ApplyConfig();
    void PlaceBackGround();
    bool LetGoOfClose();
    void SelectSomething();
    void GiveBackSelection(const UIPopupWindowPanel& closed);
    void ShowSurroundings();
    void Fade(float time, bool fadeIn);
    void EndFade();

    Event<Panel, Panel> onCurWindowChange;
    std::function<void()> onClickDoCloseCurrentWindow;
    Ref<engine::Image> imgBackGround, imgClose;
    float alphaBackground = 1;
    bool showsClose = true, showsBackground = true, canClickBgToClose = true;
    double meantFrom = 0;  // in real time
    QvTimeCount fade;
    float visible = 1;                                      // how far the fade lets them show
    std::vector<std::pair<Ref<Object>, Panel>> dictWindow;  // by template, in the order of their first opening
    std::vector<Panel> openWindows, recordPanels, curCloseingPanel;
    DESCRIBE(UIPopupWindowCtrl, (Singleton<UIPopupWindowCtrl>),
             (mParentWindow, background, btnClose, onPopupWindowEnable, onPopupWindowDisable, OnClickClose,
              OnClickBackGround, DoClickClose, (Panel(Ref<Object>))OpenDialogByPrefab,
              (Panel(Ref<Object>, bool, bool))OpenDialogByPrefab, (Ref<Object>(Ref<Object>))OpenDialogByWindow,
              (Ref<Object>(Ref<Object>, bool, bool))OpenDialogByWindow, HideCurrent, HideAll, HideWindow,
              OnClickHideCurrent, SetState, SetCurrentWindowsState, SetCurrentWindowConfig, SetCloseButton,
              SetCanClickBgToClose, SetBackGround, HideBackGround, SetBackGroundAlpha, FadeBackGroundAndClose,
              OpenListPanel, RecordCurrentPanels, BackListPanel, ClearButtonCloseEvent))
};

}  // namespace QvTool
