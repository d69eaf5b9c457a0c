#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite_renderer.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

/// The names of what is drawn, from back to front.
static std::string DrawOrder() {
    std::string names;
    DrawList pictures;
    for (auto& [drawable, picture] : PaintSorted(LayerMask::All(), {0, 0, -10}, {0, 0, 1}, pictures))
        names += drawable->object().name;
    return names;
}

static std::string Shown(std::string name, std::string fields, std::string rest = "") {
    return R"({"name": ")" + name + R"(", "parts": [{"engine.SpriteRenderer": {)" + fields + "}}]" + rest + "}";
}

TEST(DrawOrder, IsLayerThenOrderThenDistanceThenScene) {
    auto inGroup = [](std::string group, std::string children) {
        return R"({"name": "G", "parts": [{"engine.SortingGroup": {)" + group + R"(}}], "children": [)" + children +
               "]}";
    };
    struct {
        std::string scene, order;
    } cases[] = {
        {Shown("a", R"("sortingOrder": -495)") + "," + Shown("b", R"("sortingOrder": -2345)"), "ba"},
        {Shown("a", R"("sortingLayer": "Drag")") + "," + Shown("b", R"("sortingOrder": 9)") + "," +
             Shown("c", R"("sortingLayer": "Sky", "sortingOrder": 99)"),
         "cba"},
        {Shown("a", "") + "," + Shown("b", "", R"(, "at": [0, 0, 5])") + "," +
             Shown("c", "", R"(, "at": [0, 0, -20])") + "," + Shown("d", ""),
         "badc"},
        {Shown("a", R"("sortingOrder": 2)") + "," +
             inGroup(R"("sortingOrder": 1)",
                     Shown("x", R"("sortingOrder": 50)") + "," + Shown("y", R"("sortingOrder": -50)")) +
             "," + Shown("b", ""),
         "byxa"},
        {inGroup(R"("sortingLayer": "Drag")",
                 inGroup("", Shown("x", R"("sortingOrder": 5)")) + "," + Shown("y", R"("sortingOrder": 1)")) +
             "," + Shown("a", R"("sortingOrder": 7)"),
         "axy"},
    };
    for (auto& one : cases) {
        Stage stage("[" + one.scene + "]");
        EXPECT_EQ(DrawOrder(), one.order) << one.scene;
    }
}

TEST(DrawOrder, OfOneObjectIsThatOfItsParts) {
    std::string scene;
    for (int i = 0; i < 40; i++)
        scene += fmt::format(
            R"({}{{"name": "{}", "parts": [{{"engine.SpriteRenderer": {{"sortingOrder": {}}}}}, {{"engine.SpriteRenderer": {{"sortingOrder": {}}}}}]}})",
            i ? "," : "", i, -i / 8, -i / 8);
    Stage stage("[" + scene + "]");
    DrawList pictures;
    auto sorted = PaintSorted(LayerMask::All(), {0, 0, -10}, {0, 0, 1}, pictures);
    for (std::size_t i = 0; i < sorted.size(); i += 2)
        EXPECT_EQ(sorted[i].drawable, sorted[i].drawable->object().Get<Drawable>().Get()) << i;
}

TEST(DrawOrder, FollowsChangesOfTheFamily) {
    Stage stage("[" + Shown("a", "") + "," + Shown("b", "") + "," + Shown("c", "") + "]");
    stage["a"].SetSiblingIndex(2);
    EXPECT_EQ(DrawOrder(), "bca");
    stage["b"].SetParent(&stage["c"]);
    EXPECT_EQ(DrawOrder(), "cba");
}

TEST(Materials, AreSharedUntilSomebodyWantsHisOwn) {
    Stage stage("[" + Shown("a", "") + "," + Shown("b", "") + "," + Shown("c", "") + "]");
    auto &a = stage.Get<SpriteRenderer>("a"), &b = stage.Get<SpriteRenderer>("b"), &c = stage.Get<SpriteRenderer>("c");
    auto asset = std::make_shared<Material>();
    int before = Material::copies;
    for (auto* renderer : {&a, &b, &c}) renderer->material.Set(asset);
    auto grey = [](SpriteRenderer& r) { return r.material.Get().GetFloat("_GrayScale"); };

    asset->floats["_GrayScale"] = 0.5f;  // the asset itself: all follow
    EXPECT_EQ(grey(a), 0.5f);
    a.material.Own().floats["_GrayScale"] = 1;
    a.material.Own().floats["_Unheard"] = 1;  // no second copy
    EXPECT_EQ(Material::copies - before, 1);
    EXPECT_EQ(grey(b), 0.5f);
    b.material.Set(a.material.Shared());  // a copy may serve two
    b.material.Own().floats["_GrayScale"] = 0.25f;
    EXPECT_EQ(grey(a), 0.25f);
    EXPECT_EQ(grey(c), 0.5f);
    EXPECT_TRUE(a.material.Get().ComesFrom(*asset));

    auto twin = world.Copy(stage["a"]).Get<SpriteRenderer>();
    twin->material.Own().floats["_GrayScale"] = 0;
    EXPECT_EQ(grey(a), 0.25f);
}

TEST(Pictures, ThatAreDamagedAreNone) {
    Content content({{"pictures/page.svg", "<html></html>"},
                     {"pictures/bare.svg", "<svg></svg>"},
                     {"pictures/text.png", "no picture"},
                     {"pictures/good.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>)"}});
    for (auto damaged : {"page.svg", "bare.svg", "text.png", "missing.svg"})
        EXPECT_FALSE(ReadPicture(std::string("pictures/") + damaged)) << damaged;
    EXPECT_EQ(ReadPicture("pictures/good.svg", 2)->width, 60);
}

TEST(Cameras, ConvertInWindowPixels) {
    screenSize = {1000, 500};
    renderScale = 0.1f;
    Stage stage(
        R"([{"name": "Camera", "tag": "MainCamera", "at": [10, 5, -10], "parts": [{"engine.Camera": {"size": 5}}]}])");
    auto camera = Camera::Main();
    EXPECT_EQ(camera->ToScene({500, 250}, 10), Vec3(10, 5, 0));
    EXPECT_EQ(camera->ToScene({1000, 500}), Vec3(20, 10, -10));
    EXPECT_EQ(camera->ToPixels({0, 0, 3}), (Vec2{0, 0}));
    EXPECT_EQ(camera->Visible(), (Rect{0, 0, 20, 10}));
    screenSize = {1920, 1080};
    renderScale = 1;
}

TEST(DrawLists, JoinNeighboursOfOnePicture) {
    DrawList list;
    for (TextureId texture : {1, 1, 2, 1, 1}) list.Add(texture, Quad{});
    EXPECT_EQ(list.batches.size(), 3u);
    EXPECT_EQ(Bytes({255, 0.5f, -1, 1}), (std::array<std::uint8_t, 4>{255, 128, 0, 255}));
}
