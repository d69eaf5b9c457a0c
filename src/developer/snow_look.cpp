// A season's scene in snow or without it, while it is being painted.
#include "engine/names/register.h"
#include "presentation/sprite_alpha.h"
#include "tool_core/scene/sprite_groups.h"

namespace GameFlow {

/// The groups that are seen in snow, and those that are seen without: {"GameFlow.E_SnowDebug": {"snowSprRens":
/// ["Roofs"]}}
class E_SnowDebug : public Component {
public:
    bool snowShow = false;
    std::vector<std::string> sprRenAlphaCtrls, fallSprRenAlphaCtrls;  ///< Of pictures that fade as one.
    std::vector<std::string> snowSprRens, fallItems;                  ///< Of single pictures.

    void SetSnowEnv(bool isShow) {
        auto set = [](auto& groups, auto setAlpha, bool isSeen) {
            for (auto& group : groups) setAlpha(group, isSeen ? 1.0f : 0.0f);
        };
        using Single = QvTool::QvGroupSpriteRenderer;
        auto single = [](const std::string& group, float alpha) { Single::SetAlpha(group, alpha); };
        set(sprRenAlphaCtrls, QvTool::QvGroupSprRendersAlphaCtrl::SetAlpha, isShow);
        set(fallSprRenAlphaCtrls, QvTool::QvGroupSprRendersAlphaCtrl::SetAlpha, !isShow);
        set(snowSprRens, single, isShow);
        set(fallItems, single, !isShow);
    }

    void OnEnable() override { mIsShow = snowShow; }
    void OnUpdate() override {
        if (std::exchange(mIsShow, snowShow) != snowShow) SetSnowEnv(snowShow);
    }

private:
    bool mIsShow = false;
    DESCRIBE(E_SnowDebug, (Component),
             (snowShow, sprRenAlphaCtrls, fallSprRenAlphaCtrls, snowSprRens, fallItems, SetSnowEnv))
};

REGISTER(GameFlow::E_SnowDebug)

}  // namespace GameFlow
