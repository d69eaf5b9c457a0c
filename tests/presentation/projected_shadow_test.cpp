/*
 * Checks that the shadow helper ties a camera to a projector, so that what one draws is what the
 * other throws, that the pair follows its target, and that an unfit material is reported.
 */
#include "presentation/projected_shadow.h"

#include "engine/data/assets.h"
#include "engine/render/sprite.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::LayerMask;

TEST(ProjectedShadow, FallsFromSomeLayersOntoOthers) {
    Content content{
        {"pictures/shadow.camera.json", R"({"size": [64, 32]})"},
        {"materials/shadow.material.json", R"({"keywords": ["SOFT"], "textures": {"_ShadowTex": "shadow"}})"},
        {"materials/bare.material.json", "{}"}};
    Stage stage(R"([{"name": "Kite", "at": [3, 4]},
        {"name": "Shadow", "at": [1, 1], "parts": ["engine.Camera", "engine.Projector", {"QvTool.ProjectedShadowHelper": {
            "targetLayers": [9], "receiveShodowLayers": [0, 3], "OrthographicSize": 2, "followTarget": "Kite",
            "shodowMaterial": "materials/shadow"}}]}])");
    auto& shadow = stage.Get<QvTool::ProjectedShadowHelper>("Shadow");
    auto& camera = *shadow.Cam();
    auto& projector = *shadow.Projor();
    ASSERT_TRUE(camera.target);
    // The width comes from the file of the picture that the material names as _ShadowTex.
    EXPECT_EQ(camera.target->width, 64);
    EXPECT_EQ(camera.target->id, projector.material.Get().textures.at("_ShadowTex")->Page());
    EXPECT_EQ(camera.mask, LayerMask::Of({9}));
    // The projector lists the layers it leaves out, so its mask is the reverse of the receiving
    // ones.
    EXPECT_EQ(projector.ignored.bits, ~LayerMask::Of({0, 3}).bits);
    EXPECT_EQ(std::pair(camera.size, projector.size), std::pair(2.0f, 2.0f));
    EXPECT_TRUE(projector.material.Get().keywords.contains("SOFT"));
    stage.Step();
    stage["Kite"].SetPosition({13, 14});
    stage.Step();
    // The offset of the first places is kept: (1, 1) - (3, 4) = (-2, -3), and (13, 14) + (-2, -3)
    // = (11, 11).
    EXPECT_EQ(stage["Shadow"].Position(), (engine::Vec3{11, 11}));

    stage.TakeLog();
    // This material names no _ShadowTex, which must give exactly one line in the log emptied
    // above.
    shadow.shodowMaterial = engine::Load<engine::Material>("materials/bare");
    shadow.OnValidateChange();
    EXPECT_EQ(stage.TakeLog().size(), 1u);
}
