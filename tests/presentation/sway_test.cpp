/*
 * Checks the parts that let plants sway by writing wave values into sprite materials: who gets
 * random values of its own, who shares them, and how many material copies that costs. Most tests
 * step once, so that the parts set up their materials, and then compare what the renderers wear.
 * SetPlantWaveMaterial is called directly and works without a step.
 */
#include "presentation/sway.h"

#include "engine/data/assets.h"
#include "tests/content.h"
#include "tests/stage.h"

using engine::Material, engine::SpriteRenderer;

// Returns a reference and no copy, so that tests can also compare addresses to see whether two
// sprites share one material.
static const Material& Worn(const Stage& stage, std::string_view name) {
    return stage.Get<SpriteRenderer>(name).material.Get();
}
// Compares all float values at once. Two plants with random waves of their own practically never
// match in every one.
static bool SwaysAlike(const Stage& stage, std::string_view a, std::string_view b) {
    return Worn(stage, a).floats == Worn(stage, b).floats;
}

TEST(Sway, GivesEachPlantAWaveOfItsOwn) {
    Stage stage(R"([
        {"name": "Reed", "parts": ["engine.SpriteRenderer", "PlantWaveView"]},
        {"name": "Bamboo", "parts": ["engine.SpriteRenderer", {"PlantWaveView": {"horIniMin": 0.08, "horInitMax": 0.1}}]},
        {"name": "Leaf", "parts": ["engine.SpriteRenderer"]},
        {"name": "Stem", "parts": ["engine.SpriteRenderer", {"GameFlow.PlantWaveView2": {"spr2": "Leaf"}}]},
        {"name": "Wall", "parts": ["engine.SpriteRenderer"]}])");
    stage.Step();
    // Reed and Stem name no range and get the default of 0.15 to 0.2; Bamboo brings its own. The
    // first entry spells out std::tuple so that the others can be plain braces.
    for (auto& [name, least, most] :
         {std::tuple("Reed", 0.15f, 0.2f), {"Bamboo", 0.08f, 0.1f}, {"Stem", 0.15f, 0.2f}}) {
        EXPECT_GE(Worn(stage, name).GetFloat("_Horizontal"), least) << name;
        EXPECT_LE(Worn(stage, name).GetFloat("_Horizontal"), most) << name;
    }
    EXPECT_FALSE(SwaysAlike(stage, "Reed", "Stem"));
    // The same address, not merely equal values: spr2 is given the very material that Stem wears.
    EXPECT_EQ(&Worn(stage, "Leaf"), &Worn(stage, "Stem"));
    EXPECT_TRUE(Worn(stage, "Wall").IsPlain());
}

TEST(Sway, LetsPicturesThatBelongTogetherSwayAsOne) {
    Content content{{"materials/wind.material.json", "{}"}};
    Stage stage(
        R"([{"name": "A", "parts": ["engine.SpriteRenderer"]}, {"name": "B", "parts": ["engine.SpriteRenderer"]},
        {"name": "Spring", "parts": ["engine.SpriteRenderer"]}, {"name": "Autumn", "parts": ["engine.SpriteRenderer"]},
        {"name": "Hedge", "parts": [{"MultiWaveView": {"sourceMat": "materials/wind", "sprites": ["A", "B"]}}]},
        {"name": "Maple", "parts": [{"TreeWaveView": {"sourceMat": "materials/wind", "season1Spr": "Spring",
            "season2Spr": "Autumn"}}]}])");
    stage.Step();
    // Without this the two sprites would also be alike if no wave had been set at all.
    EXPECT_GT(Worn(stage, "A").GetFloat("_Horizontal"), 0);
    EXPECT_TRUE(SwaysAlike(stage, "A", "B"));
    EXPECT_TRUE(SwaysAlike(stage, "Spring", "Autumn"));
    // Hedge and Maple use the same source material, yet each draws its own wave, so changing one
    // may not touch the other.
    EXPECT_FALSE(SwaysAlike(stage, "A", "Spring"));
}

TEST(Sway, SharesOneMaterialAMeadow) {
    Content content{{"materials/wind.material.json", "{}"}};
    Stage stage(
        R"([{"name": "A", "parts": ["engine.SpriteRenderer"]}, {"name": "B", "parts": ["engine.SpriteRenderer"]},
        {"name": "C", "parts": ["engine.SpriteRenderer"]}, {"name": "D", "parts": ["engine.SpriteRenderer"]}])");
    auto wind = engine::Load<Material>("materials/wind");
    // A, B and C all have no sprite and so count as the same one; only D differs.
    stage.Get<SpriteRenderer>("D").sprite = engine::Sprite::FromPicture("daisy", {1, 1, {0, 0, 0, 0}});
    // The counter is static and goes on through the whole program, so only the difference tells
    // anything.
    int before = Material::copies;
    for (auto* name : {"A", "B", "C", "D"})
        GameFlow::MatInstanceCtrl::SetPlantWaveMaterial(stage[name].Get<SpriteRenderer>(), wind, 0.1f, 0.2f, 1, 2);
    // One copy serves A, B and C and a second one serves D, numbered in the order they were
    // needed.
    EXPECT_EQ(Material::copies, before + 2);
    EXPECT_EQ(Worn(stage, "C").name, "wind_0");
    EXPECT_EQ(Worn(stage, "D").name, "wind_1");
    // A, the first to ask, also carries the wave in the values of its renderer; B comes to a
    // material that is already there and gets none.
    EXPECT_GT(stage.Get<SpriteRenderer>("A").values.GetFloat("_Horizontal"), 0);
    EXPECT_TRUE(stage.Get<SpriteRenderer>("B").values.Empty());
}

TEST(Sway, IsLedByAValue) {
    Stage stage(R"([{"name": "Reed", "parts": ["engine.SpriteRenderer", "Ef_SetSprRenMatFloat"]}])");
    auto& lean = stage.Get<Ef_SetSprRenMatFloat>("Reed");
    stage.Step();
    // As long as the value hasn't been changed, the sprite keeps its plain material.
    EXPECT_TRUE(Worn(stage, "Reed").IsPlain());
    lean.param = 0.5f;
    stage.Step();
    EXPECT_EQ(Worn(stage, "Reed").GetFloat("_HorizontalSkew"), 0.5f);
}
