// Fades of the opacity that several pictures share.
#include "fsm_actions/fades.h"
#include "presentation/sprite_alpha.h"

namespace QvTool::Actions {

static float Alpha(const SprRendersAlphaCtrl& pictures) { return pictures.alpha; }
static void SetAlpha(SprRendersAlphaCtrl& pictures, const float& alpha) { pictures.SetAlpha(alpha); }
using SprRendersAlphaCtrlFadeTo = FadeOf<SprRendersAlphaCtrl, float, Alpha, SetAlpha>;

/// All sets of pictures of a group, from a value of its own.
class QvGroupSprRendersAlphaCtrlFadeTo : public FadeValue<float> {
public:
    Field<std::string> groupName;
    Field<float> fromFadeValue = 0;

protected:
    float FromValue() override { return fromFadeValue; }
    void SetValue(const float& alpha) override { QvGroupSprRendersAlphaCtrl::SetAlpha(groupName, alpha); }
    DESCRIBE(QvGroupSprRendersAlphaCtrlFadeTo, (FadeValue<float>), (groupName, fromFadeValue))
};

REGISTER(QvTool::Actions::SprRendersAlphaCtrlFadeTo)
REGISTER(QvTool::Actions::QvGroupSprRendersAlphaCtrlFadeTo)

}  // namespace QvTool::Actions
