/*
 * Checks that a camera draws into a texture only once its image has been refreshed, and that both
 * then share that texture.
 */
#include "presentation/camera_picture.h"

#include "tests/stage.h"

TEST(CameraPicture, IsDrawnForItsImageOnly) {
    Stage stage(R"([
        {"name": "Spyglass", "parts": ["engine.Camera", {"QvTool.CamOutputTexCtrl": {"texWidth": 64, "imgTarget": "Glass"}}]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Glass", "parts": ["engine.RawImage"]}]}])");
    auto& spyglass = stage.Get<QvTool::CamOutputTexCtrl>("Spyglass");
    auto& glass = stage.Get<engine::RawImage>("Glass");
    EXPECT_FALSE(spyglass.cam->target);
    spyglass.RefreshImage();
    EXPECT_EQ(std::pair(glass.texture->width, glass.texture->height), std::pair(64, 512));
    spyglass.texHeight = 32;
    spyglass.RefreshImage();
    // A new height doesn't touch the texture that is already there; it takes RefreshTex to get one
    // of the new size.
    EXPECT_EQ(glass.texture->height, 512);
    spyglass.RefreshTex();
    EXPECT_EQ(glass.texture->height, 32);
    EXPECT_EQ(glass.texture, spyglass.cam->target);
}
