#pragma once
#include "engine/render/sprite_renderer.h"

/// The pictures of its object and below, for whatever treats them as one.
class SpriteSet : public Component {
public:
    std::vector<Ref<engine::SpriteRenderer>> sprite;
    bool reInitOnStart = true;  ///< Gathers them anew in its first frame: more may have come.

    virtual void ReInit() {
        sprite = Gather();
        reInitOnStart = false;
    }
    void SetUpDefaults() override { sprite = Gather(); }
    void OnFirstFrame() override {
        if (reInitOnStart) ReInit();
    }

protected:
    virtual std::vector<Ref<engine::SpriteRenderer>> Gather() {
        return object().GetAllBelow<engine::SpriteRenderer>(engine::Search::All);
    }
    void ForEachPicture(const auto& act) {
        for (auto& one : sprite)
            if (one) act(*one);
    }
    DESCRIBE(SpriteSet, (Component), (sprite, reInitOnStart, ReInit))
};
