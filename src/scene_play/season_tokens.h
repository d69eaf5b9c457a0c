#pragma once
#include "engine/ui/image.h"
#include "presentation/followers.h"
#include "scene_play/item_views.h"

namespace GameFlow {

/// The season's six tokens in a row: those that were found, and empty places for the others. Each place has an
/// Item_CollectedViewer that is switched off at first, since it may ask only once it knows its token; its two children
/// are the pictures of the empty and of the filled place.
class UITokensShower : public Component {
public:
    struct TokenInfo {
        Ref<Item_CollectedViewer> collectScript;
        Ref<engine::Image> imgEmpty, imgReal;
        ModelCollection* model = nullptr;

        void Refresh(const RefCollection& entry);
        bool HasCollect() const;
        DESCRIBE(TokenInfo, (), (collectScript, imgEmpty, imgReal))
    };
    bool refreshOnStart = true;
    std::vector<TokenInfo> tokenInfos{6};
    Ref<QvTool::QvFollowPos> tOnSelected;  ///< Marks one of them.

    void Refresh();
    void SetSelected(int index);  ///< Beyond the last one: none.
    int GetCanClickCount();       ///< One more than were found.
    void ReInit();                ///< Finds the places below.

    void SetUpDefaults() override { ReInit(); }
    void OnFirstFrame() override;

private:
    bool isRefresh = false;
    DESCRIBE(UITokensShower, (Component), (refreshOnStart, tokenInfos, tOnSelected, Refresh, SetSelected))
};

}  // namespace GameFlow
