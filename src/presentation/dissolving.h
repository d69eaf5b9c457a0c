#pragma once
#include "engine/render/sprite_renderer.h"

/// Lets pictures dissolve together: hard earth under a rake, ice in spring.
class SprDissolveArrayCtrl : public Component {
public:
    std::vector<Ref<engine::SpriteRenderer>> renderers;  ///< By default those of its object and below.
    float fadeValue = 1;  ///< How whole they are at first.
    float time = 1;       ///< Seconds.
    float tmpFade = 0;    ///< How whole they are now.
    void TweenDissolve();
    void SetUpDefaults() override { renderers = object().GetAllBelow<engine::SpriteRenderer>(engine::Search::All); }

private:
    void Write(float fade);
    DESCRIBE(SprDissolveArrayCtrl, (Component), (renderers, fadeValue, time, tmpFade, TweenDissolve))
};
