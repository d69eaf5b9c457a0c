#pragma once
#include "engine/render/camera.h"
#include "engine/ui/image.h"

namespace QvTool {

/// Shows on a canvas what a camera sees: a mirror, a spyglass, a map. Let something call RefreshImage.
class CamOutputTexCtrl : public Component {
public:
    int texWidth = 512, texHeight = 512;
    Ref<engine::Camera> cam;  ///< By default the one on its object. From then on it draws only for this.
    Ref<engine::RawImage> imgTarget;

    std::shared_ptr<engine::Texture> texture();  ///< Made by its first use.
    void RefreshImage();
    void RefreshTex();  ///< A new one, after its size has changed.
    void SetUpDefaults() override { cam = object().Get<engine::Camera>(); }

private:
    std::shared_ptr<engine::Texture> mTex;
    DESCRIBE(CamOutputTexCtrl, (Component), (texWidth, texHeight, cam, imgTarget, RefreshImage, RefreshTex))
};

}  // namespace QvTool
