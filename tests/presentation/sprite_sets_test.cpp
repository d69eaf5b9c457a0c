/*
 * Checks the parts that treat several sprites below one object as a set: their opacity, colour,
 * scale and colliders, and beside them a sprite stretched between two points and a choice among
 * sprites. Tree() builds the scene most of these tests share, with the part under test placed on
 * the parent. Some setters reach the sprites within the call and others only with the next step,
 * so where a test steps, and where it doesn't, is part of what it checks.
 */
#include "presentation/alpha_groups.h"
#include "presentation/group_looks.h"
#include "presentation/sprite_alpha.h"
#include "presentation/sprite_choice.h"
#include "presentation/sprite_followers.h"
#include "tests/stage.h"

using engine::Colour, engine::SpriteRenderer, engine::Vec2, engine::Vec3;

/// A tree of two pictures, one of them switched off.
static std::string Tree(const std::string& parts) {
    // Crown has an alpha of 0.6 and uneven colours, so a test can tell whether a part replaces,
    // scales or keeps them. Nest is inactive and shows whether a part reaches children that are
    // switched off.
    return R"([{"name": "Wood", "children": [{"name": "Tree", "parts": [)" + parts + R"(], "children": [
        {"name": "Crown", "parts": [{"engine.SpriteRenderer": {"colour": [1, 0.5, 0.25, 0.6]}}, "engine.BoxCollider"]},
        {"name": "Nest", "active": false, "parts": ["engine.SpriteRenderer"]}]}]}])";
}

TEST(SpriteSets, ShareOneOpacity) {
    Stage stage(Tree(R"("QvTool.Sprite2dAnimationAdapterGroup_Active")"));
    auto& group = stage.Get<QvTool::Sprite2dAnimationAdapterGroup_Active>("Tree");
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    stage.Step();
    // The group's own alpha replaces the 0.6 that Crown came with.
    EXPECT_EQ(crown.colour.a, 1);
    group.SetAlpha(0);
    EXPECT_FALSE(stage["Tree"].Active());
    stage["Tree"].SetActive(true);  // there is nothing to be seen of it
    EXPECT_FALSE(stage["Tree"].Active());
    group.SetAlpha(0.5f);
    EXPECT_TRUE(stage["Tree"].Active());
    // Written past the setter, the field is picked up by the next step. Red, green and blue stay
    // as they were, and the inactive Nest is given the alpha too.
    group.alpha = 0.25f;
    stage.Step();
    EXPECT_EQ(crown.colour, (Colour{1, 0.5f, 0.25f, 0.25f}));
    EXPECT_EQ(stage.Get<SpriteRenderer>("Nest").colour.a, 0.25f);
}

TEST(SpriteSets, FadeLinesWithThem) {
    Stage stage(R"([{"name": "Kite", "parts": ["Sprite2dAnimationAdapterGroup"], "children": [
        {"name": "String", "parts": ["engine.Line", "QvTool.Sprite2dLineRendererAlphaAdpter"]}]}])");
    auto& kite = stage.Get<Sprite2dAnimationAdapterGroup>("Kite");
    auto& line = stage.Get<engine::Line>("String");
    // The opacity may be carried by the line's colours or by its material. The product is what
    // shows, whichever of them the adapter changes.
    auto shown = [&] { return line.colours.Evaluate(0).a * line.material.Get().GetColour("_Color").a; };
    kite.SetAlpha(0.5f);
    EXPECT_EQ(shown(), 0.5f);
    stage["String"].SetActive(false);
    kite.SetAlpha(0.25f);
    // A line that is switched off keeps its old opacity and catches up with the group as soon as
    // it is switched on, without a step.
    EXPECT_EQ(shown(), 0.5f);
    stage["String"].SetActive(true);
    EXPECT_EQ(shown(), 0.25f);
}

TEST(SpriteSets, FadeEachFromItsOwnOpacity) {
    Stage stage(Tree(R"("Sprite2dAnimationAdapterGroup_Custom")"));
    auto& group = stage.Get<Sprite2dAnimationAdapterGroup_Custom>("Tree");
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    // Weights are held to at most 1, so 2 leaves Crown at its own 0.6. The weight multiplies that
    // first opacity and not the current one: 0.5 gives 0.3.
    group.SetWeight(2);
    EXPECT_EQ(group.weight, 1);
    EXPECT_EQ(crown.colour.a, 0.6f);
    group.SetWeight(0.5f);
    EXPECT_EQ(crown.colour.a, 0.3f);
}

TEST(SpriteSets, ShareColourSizeAndPicture) {
    Stage stage(Tree(R"({"Sprite2dGroupColor": {"color": "#00ff00"}}, "Sprite2dGroupScale", "SpriteGroup")"));
    auto& colours = stage.Get<Sprite2dGroupColor>("Tree");
    auto& crown = stage.Get<SpriteRenderer>("Crown");
    stage.Step();
    colours.SetColor({1, 0, 0});
    EXPECT_EQ(crown.colour.g, 0.5f);  // not allowed yet
    colours.updateColor = true;
    colours.SetColor({0, 0, 1});
    EXPECT_EQ(crown.colour, (Colour{0, 0, 1}));
    // Unlike the shared opacity, the colour passes over the inactive Nest.
    EXPECT_EQ(stage.Get<SpriteRenderer>("Nest").colour, Colour());

    stage.Get<Sprite2dGroupScale>("Tree").SetScale({2, 2, 1});
    // SetScale only notes the size; the child takes it on with the next step.
    EXPECT_EQ(stage["Crown"].LocalScale(), (Vec3{1, 1, 1}));
    stage.Step();
    EXPECT_EQ(stage["Crown"].LocalScale(), (Vec3{2, 2, 1}));

    stage.Get<SpriteGroup>("Tree").SetTransparent();
    EXPECT_EQ(crown.colour.a, 0);
}

TEST(SpriteSets, AreNotTappedUnseen) {
    // Both parts must lead to the same result, but the first switches the collider within SetAlpha
    // while the second needs a step for it.
    for (auto* part : {"QvTool.SprRendersAlpha_Collider2DCtrl", "QvTool.SprRendersAlphaCtrl"}) {
        Stage stage(Tree("\"" + std::string(part) + "\""));
        stage["Crown"].Add<QvTool::SpriteRenCollider2DCtrl>().SetUpDefaults();
        auto& tree = stage.Get<QvTool::SprRendersAlphaCtrl>("Tree");
        std::string seen;
        // Set before the first step, so that starting up can't bring the collider back.
        tree.SetAlpha(0);
        stage.Step();
        EXPECT_FALSE(stage.Get<engine::Collider>("Crown").Enabled()) << "made invisible before its first frame";
        // Only an alpha of exactly 0 counts as unseen here; 0.01 is already enough to be tapped.
        for (float alpha : {0.0f, 0.01f}) {
            tree.SetAlpha(alpha);
            // The std::string makes this a comparison of texts; two char pointers would be
            // compared by address.
            if (part != std::string("QvTool.SprRendersAlpha_Collider2DCtrl")) stage.Step();
            seen += stage.Get<engine::Collider>("Crown").Enabled() ? "on " : "off ";
        }
        EXPECT_EQ(seen, "off on ") << part;
    }
}

TEST(Connecter, StretchesAPictureBetweenTwoPoints) {
    struct {
        const char* mode;
        Vec3 end;
        float angle;
        Vec2 size;
    } cases[] = {
        {"Height", {1, 5}, 0, {1, 2}},
        {"Height", {-1, 1}, 90, {1, 1}},
        {"Width", {1, 5}, 90, {4, 1}},
    };
    for (auto& one : cases) {
        Stage stage(
            R"([{"name": "Post", "at": [1, 1]}, {"name": "Hook"}, {"name": "Rope", "scale": [1, 2, 1], "parts": [
            {"engine.SpriteRenderer": {"size": [1, 1]}}, {"QvTool.SpriteRendererConnecter": {
            "startFollow": "Post", "endFollow": "Hook", "mode": ")" +
            std::string(one.mode) + R"("}}]}])");
        stage["Hook"].SetPosition(one.end);
        stage.Step();
        EXPECT_EQ(stage["Rope"].Position(), (Vec3{1, 1}));
        EXPECT_NEAR(stage["Rope"].Angles().z, one.angle, 1e-3f);
        auto size = stage.Get<SpriteRenderer>("Rope").size;
        EXPECT_NEAR(size.x, one.size.x, 1e-5f);
        EXPECT_NEAR(size.y, one.size.y, 1e-5f);
    }
}

TEST(SpriteChoice, KeepsWithinWhatThereIs) {
    // Empty sprites are enough, as only the lengths of the lists matter: one for "one", two for
    // "two".
    QvTool::SpriteCollection digits{{{"one", {nullptr}}, {"two", {nullptr, nullptr}}}};
    Stage stage(R"([{"name": "Snowman", "parts": ["engine.SpriteRenderer", "QvTool.SprRenderRandomSprite"]}])");
    EXPECT_EQ(digits.GetSprites("two")->size(), 2u);
    EXPECT_EQ(digits.GetSprites(0)->size(), 1u);
    EXPECT_FALSE(digits.GetSprites("three"));
    // Drops whatever the unknown name may have logged. Index 2 is the first one past the two
    // lists.
    stage.TakeLog();
    EXPECT_FALSE(digits.GetSprites(2));
    EXPECT_EQ(stage.TakeLog(), std::vector<std::string>{"Index <2> out of the lenght 2!"});

    auto hat = engine::Sprite::FromPicture("hat", {1, 1, {0, 0, 0, 0}});
    stage.Get<SpriteRenderer>("Snowman").sprite = hat;
    stage.Step();
    // The part was given no sprites to choose from, so it must leave the one that is there.
    EXPECT_EQ(stage.Get<SpriteRenderer>("Snowman").sprite, hat);
}
