/*
 * Makes a texture on first need, points the camera at it and hands the same one to an image.
 */
#include "presentation/camera_picture.h"

#include "engine/names/register.h"

namespace QvTool {

using engine::Gpu, engine::Texture;

std::shared_ptr<Texture> CamOutputTexCtrl::texture() {
    if (!mTex) cam->target = mTex = std::make_shared<Texture>(texWidth, texHeight, Gpu::Pixels::HalfFloat);
    return mTex;
}
void CamOutputTexCtrl::RefreshImage() {
    if (imgTarget) imgTarget->texture = texture();
}
void CamOutputTexCtrl::RefreshTex() {
    // Dropped first, since texture() makes a new one only when there is none.
    mTex = nullptr;
    texture();
    RefreshImage();
}

REGISTER(QvTool::CamOutputTexCtrl)

}  // namespace QvTool
