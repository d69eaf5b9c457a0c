// Leads a group of pictures to its next colour.
#include "fsm_actions/fades.h"
#include "presentation/colour_steps.h"

namespace QvTool::Actions {

static engine::Colour Read(const SprColorManager& manager) { return manager.fromColor; }
static void Write(SprColorManager& manager, const engine::Colour& colour) { manager.SetColor(colour); }
using SprColorManagerFadeTo = FadeOf<SprColorManager, engine::Colour, Read, Write>;

REGISTER(QvTool::Actions::SprColorManagerFadeTo)

}  // namespace QvTool::Actions
