#pragma once
#include "audio/sound_requests.h"
#include "engine/machine/machine.h"
#include "engine/ui/image.h"
#include "front_end/season_end.h"
#include "scene_play/count_item.h"
#include "scene_play/drop_slots.h"
#include "scene_play/item_views.h"

/// Where the six tokens of a season are laid from the item bar, each into its own hollow, in a window. With the last
/// one the season is over: a moment later the window goes, and the season's end opens.
class UIStonePanel_v2 : public Component {
public:
    /// Slots and views are authored switched off: they may ask for their token only once they know it.
    struct TokenInfo {
        Ref<Flow_OnDropItem> onDropItem;
        Ref<Item_UsedView> usedView;
        Ref<engine::Image> imgEmpty, imgReal;
        DESCRIBE(TokenInfo, (), (onDropItem, usedView, imgEmpty, imgReal))
    };
    Ref<CountItem> countItem;  ///< Counts what was laid; authored switched off, too.
    Ref<GameFlow::UIFinishSeasonPanel> prbFinishSeasonPanel;
    Ref<engine::Machine> farewell;  ///< The stone's own.
    std::vector<TokenInfo> tokenInfos{6};

    bool IsFinished() const { return countItem && countItem->IsFinished(); }
    void Lay(const std::string& token);  ///< Into its hollow, once the player sees that.
    void OnFinished();
    void CheckFinishPanel();
    void ShowFinishedTip();
    void OnClickBackToMenu();

    void OnEnable() override;
    void OnFirstFrame() override;
    void OnDisable() override;

private:
    bool needOpenFinishedTip = false;
    DESCRIBE(UIStonePanel_v2, (Component),
             (countItem, prbFinishSeasonPanel, farewell, tokenInfos, OnFinished, CheckFinishPanel, ShowFinishedTip,
              OnClickBackToMenu))
};

/// The stone in the scene. Once all six lie there it opens the season's end. A token that is brought here goes into its
/// hollow by itself.
class TapOpenStonePanel : public InputBase, public engine::DropHandler {
public:
    Ref<UIStonePanel_v2> prbPanel;
    QvTool::ParamsSoundPlay soundOnClick;
    /// With the last token it goes to "Begin": there the village may say goodbye, until it opens the season's end by
    /// `OpenFinishPanel`. None: that opens at once.
    Ref<engine::Machine> farewell;

    void OnPointerClick() override;
    void HandleDrop(engine::PointerEvent&) override;
    bool IsOffered() const override;  ///< A token.
    void OpenStonePanel();
    void OpenFinishPanel();
    Ref<GameFlow::UIFinishSeasonPanel> prbFinishPanel() const;

private:
    std::string brought;
    DESCRIBE(TapOpenStonePanel, (InputBase), (prbPanel, soundOnClick, farewell, OpenStonePanel, OpenFinishPanel))
};
