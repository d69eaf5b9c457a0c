#pragma once
#include "engine/render/sprite_renderer.h"

namespace ToolKit2D {

/// Turns a picture to the side that its object moves to: a duck that swims to and fro never swims backwards.
class Sprite2dTransSpriteRen : public Component {
public:
    Ref<engine::SpriteRenderer> target;
    int frameUpdate = 10;        ///< Looks every so many frames; 0: never by itself.
    bool isDefaultLeft = false;  ///< The picture was drawn looking to the left.
    float preX = 0;              ///< Where it was when it last looked.

    void UpdateX(float curX);
    void SetTrans(bool isLeft);
    void DoLeft() { SetTrans(true); }
    void DoRight() { SetTrans(false); }
    void ToggleTrans() { SetTrans(!CurDirIsLeft()); }
    bool CurDirIsLeft() const { return target && isDefaultLeft != target->mirrored; }
    void SetTarget(Ref<engine::SpriteRenderer>);  ///< The old one looks again as it was drawn.
    void EnableMono(float x);
    void DisableMono();

    void SetUpDefaults() override { target = object().Get<engine::SpriteRenderer>(); }
    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    void Rest();
    DESCRIBE(Sprite2dTransSpriteRen, (Component),
             (target, frameUpdate, isDefaultLeft, UpdateX, SetTrans, DoLeft, DoRight, ToggleTrans, EnableMono,
              DisableMono))
};

}  // namespace ToolKit2D
