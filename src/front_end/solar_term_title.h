#pragma once
#include "audio/sound_requests.h"
#include "engine/machine/machine.h"
#include "localisation/language_texts.h"
#include "scene_play/game_elements.h"

/// The name of the present solar term, over a season scene. In Chinese each character stands in a cell of its own, with
/// its pinyin above. Here the story goes on from one chapter to the next:
///     UIFlowTipCtrl::Show(3)     the season's third term begins, and unlocks what it unlocks; nothing if it has
///     already
class UIFlowTipCtrl : public QvSystem::LanguageBaseMono {
public:
    static constexpr int TitleMaxLen = 9;  ///< So many cells of each kind hold every title.

    Ref<engine::Machine> fsm;  ///< "Load" has it there at once, "Show" announces it, "Hide".
    Ref<Object> curShow;
    int textIndex = 0;  ///< For authors only.
    int curIndex = -2;  ///< The chapter that it knows of, as FlowData counts them.
    QvTool::SoundReference audioPlay;
    std::vector<Ref<engine::Text>> txtsPinyin, txtsWenzi;
    Ref<engine::Text> txtEn;  ///< All of it, in English and Japanese.
    Ref<UIGameElement> tipElement;
    QvSystem::TableLanguageFontInfo tableLanguageFontInfo;  ///< For the characters.

    static void Show(int num);  ///< 1 to 6.
    static void ShowFinish();   ///< The season is over.
    static void Hide();         ///< Until the next term begins, also after a new start.
    static void SetElementState(bool show);

    void ShowTip(int index);
    void HideTip() { SwitchState("Hide"); }
    void DoHideTipState();
    void LoadTip();
    void ChangeToCurTip();
    void SwitchState(const std::string& state);
    void SetTitle(int index);

    void OnCreate() override;
    void OnFirstFrame() override { LoadTip(); }
    void Refresh() override;

private:
    static inline Ref<UIFlowTipCtrl> instance;
    bool HasTitle() const;
    std::string curFsmState;
    DESCRIBE(UIFlowTipCtrl, (LanguageBaseMono),
             (fsm, curShow, textIndex, audioPlay, txtsPinyin, txtsWenzi, txtEn, tipElement, tableLanguageFontInfo, Show,
              ShowFinish, Hide, SetElementState, SetTitle, SwitchState))
};
