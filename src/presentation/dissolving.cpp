/*
 * Runs a fade from fadeValue down to 0 and writes each value to the materials of all listed
 * pictures.
 */
#include "presentation/dissolving.h"

#include "engine/names/register.h"
#include "tool_core/time/lerp_tools.h"

void SprDissolveArrayCtrl::TweenDissolve() {
    LerpTools::instance()->AddElement({.fromValue = fadeValue, .toValue = 0, .timeOnce = time},
                                      [self = Ref<SprDissolveArrayCtrl>(*this)](float fade, engine::Colour) {
                                          // The tween can outlast this component, so the reference
                                          // is tested before each write.
                                          if (self) self->Write(fade);
                                      });
}
void SprDissolveArrayCtrl::Write(float fade) {
    tmpFade = fade;
    for (auto& one : renderers)
        if (one) one->material.Own().floats["_Fade"] = fade;
}

REGISTER(SprDissolveArrayCtrl)
