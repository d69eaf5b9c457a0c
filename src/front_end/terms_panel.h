#pragma once
#include "engine/text/text.h"
#include "progress/season.h"
#include "ui/buttons.h"
#include "ui/questions.h"
#include "ui/view_keeper.h"

namespace GameFlow {

/// The button of one solar term.
class UITermsItem : public QvTool::UIButtonBase {
public:
    std::vector<Ref<engine::Text>> allTexts;  ///< They fade with it; by default all below it.

    void Refresh(bool isUnlock);
    void SetUpDefaults() override { E_FindAlText(); }
    void E_FindAlText() { allTexts = object().GetAllBelow<engine::Text>(); }
    void OnClick() override;
    void OnSelect() override;
    DESCRIBE(UITermsItem, (UIButtonBase), (allTexts))
};

/// The 24 solar terms, six for each season. One that the player has reached begins anew from a progress of its own,
/// which takes the place of what he had in its season.
class UITermsPanel : public Component {
public:
    using Question = Ref<QvSystem::UICommonPopupPanel>;
    std::vector<std::string> collectionDatas;  ///< For each term what the scene's record then holds.
    std::vector<Ref<UITermsItem>> items;       ///< By default all below it.
    static inline Ref<UITermsPanel> instance;  ///< The one made last.
    Ref<UITermsItem> lastItem;                 ///< Clicked last.
    Question prbTipMobile, prbTipPC;
    Ref<Object> goDefaultSelect;  ///< For a gamepad, until one was clicked.
    Ref<QvTool::ScrollRectViewKeeper> scrollKeeper;  ///< Keeps the selected term in view, where they are in a list.

    static Season SeasonOf(int index) { return Season((index + 6) / 6); }
    static bool IsUnlock(int index);
    Question prbTipPanel() const;

    void OnClickTermsItem(Ref<UITermsItem>);
    void DoTerms();
    bool LoadData(int index);  ///< False, and no change, where that term has no sound progress.
    void Cancel();
    void OnGamePadInput();

    void OnCreate() override;
    void OnEnable() override;

private:
    int IndexOf(Ref<UITermsItem>) const;
    DESCRIBE(UITermsPanel, (Component),
             (collectionDatas, items, prbTipMobile, prbTipPC, goDefaultSelect, scrollKeeper, OnClickTermsItem, DoTerms,
              LoadData, Cancel, OnGamePadInput))
};

}  // namespace GameFlow
