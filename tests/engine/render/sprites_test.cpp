/*
 * Follows sprites from a scene to the screen: the order they are painted in, materials shared or
 * copied, pictures loaded, put to rest and woken, and the passes a camera makes. Several tests put
 * a Gpu subclass that writes down or measures its calls into the global gpu, then run DrawFrame or
 * a step. They put the former device back at the end, as they do with changed settings such as
 * renderScale, because these are shared by the whole program.
 */
#include <fmt/format.h>

#include "engine/data/assets.h"
#include "engine/data/scenes.h"
#include "engine/data/worker.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite_renderer.h"
#include "engine/render/volume.h"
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

// The rest goes behind the parts and has to begin with a comma when it is given; this is how a
// scene adds a place, a scale or a layer.
static std::string Shown(std::string name, std::string fields, std::string rest = "") {
    return R"({"name": ")" + name + R"(", "parts": [{"engine.SpriteRenderer": {)" + fields + "}}]" + rest + "}";
}

TEST(DrawOrder, IsLayerThenOrderThenDistanceThenScene) {
    auto inGroup = [](std::string group, std::string children) {
        return R"({"name": "G", "parts": [{"engine.SortingGroup": {)" + group + R"(}}], "children": [)" + children +
               "]}";
    };
    // Seen from z = -10, b at 5 is 15 away, a and d are 10 away and stay in scene order, and c
    // lies behind the viewer and comes last: "badc". A group takes one place among its
    // surroundings, so x with 50 in a group of order 1 still lies under a with 2. A sprite that
    // ignores its group is sorted by its own order against the outside.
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
        {Shown("a", R"("sortingOrder": 1)") + "," +
             inGroup(R"("sortingOrder": 2)", Shown("x", "") + "," + Shown("y", R"("ignoresGroup": true)")),
         "yax"},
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
    // -i / 8 rounds towards zero and puts eight objects on each order from 0 to -4, which leaves
    // many ties to the sort. The two renderers of an object must still stay side by side, the
    // first one first.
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
    // The order is read after each of the two changes, so one kept from before would show. A child
    // comes right after its parent: b below c gives "cba".
    stage["a"].SetSiblingIndex(2);
    EXPECT_EQ(DrawOrder(), "bca");
    stage["b"].SetParent(&stage["c"]);
    EXPECT_EQ(DrawOrder(), "cba");
}

TEST(Materials, AreSharedUntilSomebodyWantsHisOwn) {
    Stage stage("[" + Shown("a", "") + "," + Shown("b", "") + "," + Shown("c", "") + "]");
    auto &a = stage.Get<SpriteRenderer>("a"), &b = stage.Get<SpriteRenderer>("b"), &c = stage.Get<SpriteRenderer>("c");
    auto asset = std::make_shared<Material>();
    // The counter runs on through the whole program, so the difference is what counts.
    int before = Material::copies;
    for (auto* renderer : {&a, &b, &c}) renderer->material.Set(asset);
    auto grey = [](SpriteRenderer& r) { return r.material.Get().GetFloat("_GrayScale"); };

    asset->floats["_GrayScale"] = 0.5f;  // the asset itself: all follow
    EXPECT_EQ(grey(a), 0.5f);
    // The first call of Own makes a copy for this renderer, and the next one hands out the same
    // copy.
    a.material.Own().floats["_GrayScale"] = 1;
    a.material.Own().floats["_Unheard"] = 1;  // no second copy
    EXPECT_EQ(Material::copies - before, 1);
    EXPECT_EQ(grey(b), 0.5f);
    // Own on b makes no further copy here: a sees the change to 0.25, so the two go on sharing the
    // one that a made.
    b.material.Set(a.material.Shared());  // a copy may serve two
    b.material.Own().floats["_GrayScale"] = 0.25f;
    EXPECT_EQ(grey(a), 0.25f);
    EXPECT_EQ(grey(c), 0.5f);
    EXPECT_TRUE(a.material.Get().ComesFrom(*asset));

    // The copied object must not write into a's material: its Own makes another copy, and a stays
    // at 0.25.
    auto twin = world.Copy(stage["a"]).Get<SpriteRenderer>();
    twin->material.Own().floats["_GrayScale"] = 0;
    EXPECT_EQ(grey(a), 0.25f);
}

// An HTML page, an svg without a size, plain text and a missing file all read as nothing. A good
// picture is drawn at the given scale: 30 * 2 = 60.
TEST(Pictures, ThatAreDamagedAreNone) {
    Content content({{"pictures/page.svg", "<html></html>"},
                     {"pictures/bare.svg", "<svg></svg>"},
                     {"pictures/text.png", "no picture"},
                     {"pictures/good.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>)"}});
    for (auto damaged : {"page.svg", "bare.svg", "text.png", "missing.svg"})
        EXPECT_FALSE(ReadPicture(std::string("pictures/") + damaged)) << damaged;
    EXPECT_EQ(ReadPicture("pictures/good.svg", 2)->width, 60);
}

TEST(Pictures, RestWhileOnlyTemplatesHoldThem) {
    Content content({{"pictures/garden/leaf.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>)"},
                     {"garden/branch.template.json", Shown("Branch", R"("sprite": "garden/leaf")")},
                     {"scenes/Garden.scene.json", R"([{"name": "Gardener", "tag": "garden/branch"}])"}});
    Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]}])");
    auto branch = LoadTemplate("garden/branch");
    auto& leaf = *branch->Get<SpriteRenderer>()->sprite;
    auto isAsleep = [&] {
        stage.Step();  // whoever was destroyed lets go
        ReleaseUnusedAssets();
        return leaf.Rests();
    };
    auto copy = Ref(world.Copy(*branch));
    EXPECT_FALSE(isAsleep());
    world.Destroy(*copy);
    EXPECT_TRUE(isAsleep());
    EXPECT_EQ(leaf.size, (Vec2{30, 20}));

    // This copy comes from code and not from a scene's load, so the picture has to wake by the end
    // of the step.
    world.Copy(*branch);  // somebody whom no file names
    stage.Step();
    EXPECT_FALSE(leaf.Rests());
    EXPECT_NE(leaf.Page(), 0u);

    world.Destroy(*world.FindObject("Branch"));
    EXPECT_TRUE(isAsleep());
    // The new scene names the template in a tag and has no sprite of its own, so the load has to
    // wake the picture.
    LoadScene("Garden", LoadMode::Single);
    stage.Step();
    EXPECT_FALSE(leaf.Rests());  // before anybody draws it
}

/// As it is played: a worker draws what a window has brought along, and nobody waits for it.
TEST(Pictures, ComeOneByOneWhileTheGameRuns) {
    std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>)";
    Content content({{"pictures/leaf.svg", svg}, {"pictures/bud.svg", svg}, {"pictures/seen.svg", svg}});
    Stage stage;
    // Pictures now wait for FinishWork and a step instead of being ready after the load. The
    // switch is shared by the program and is set back at the end.
    workInsideCall = false;
    auto leaf = Load<Sprite>("leaf"), bud = Load<Sprite>("bud"), seen = Load<Sprite>("seen");
    EXPECT_TRUE(leaf->Rests() && bud->Rests());
    EXPECT_EQ(bud->size, (Vec2{30, 20}));
    EXPECT_NE(seen->Page(), 0u) << "somebody draws it at once";
    for (auto& next : {leaf, bud}) {
        FinishWork();
        stage.Step();
        EXPECT_FALSE(next->Rests());
    }
    workInsideCall = true;
}

/// Knows which textures it still has when it is to draw them.
struct StrictGpu : Gpu {
    // 0 is in the set from the start, so batches with texture 0 do not count as missing.
    std::set<TextureId> present{0};
    int missing = 0;
    TextureId MakeTexture(int width, int height, Pixels pixels, bool repeats) override {
        return *present.insert(Gpu::MakeTexture(width, height, pixels, repeats)).first;
    }
    void Free(TextureId id) override { present.erase(id); }
    void Draw(const DrawList& list, const View&, const Lighting&) override {
        for (auto& batch : list.batches) missing += !present.contains(batch.texture);
    }
};

TEST(Pictures, ThatBeginToRepeatStayWholeWhereTheyAreDrawnAlready) {
    Content content({{"pictures/sky.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1200 8"/>)"}});
    auto usual = std::exchange(gpu, std::make_unique<StrictGpu>());
    {
        Stage stage("[" + Shown("Sky", R"("sprite": "sky")") + "," + Shown("Clouds", R"("sprite": "sky")") +
                    R"(, {"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]}])");
        stage.Step();
        // The shift makes the picture repeat for Clouds, in a frame where Sky is painted before
        // it. The texture that Sky's batch names must still exist when the device draws the list.
        stage.Get<SpriteRenderer>("Clouds").material.Own().offset.x = 0.5f;
        stage.Step();
    }
    EXPECT_EQ(static_cast<StrictGpu&>(*gpu).missing, 0);
    gpu = std::move(usual);
}

static std::shared_ptr<Sprite> Leaf(Vec2 pivot = {0.5f, 0.5f}) {
    auto leaf = Sprite::FromPicture("leaf", {2, 1, {0, 0, 0, 0, 255, 255, 255, 255}});  // its left half is empty
    leaf->pivot = pivot;
    leaf->pixelsPerUnit = 1;
    return leaf;
}

TEST(Pictures, TellWhereTheyAreEmptyAlsoIfMadeAtRunTime) {
    Stage stage;
    // The first two points are the middles of the pixels; the third lies outside the picture and
    // reads as empty.
    EXPECT_EQ(Leaf()->AlphaAt({0.5f, 0.5f}), 0);
    EXPECT_EQ(Leaf()->AlphaAt({1.5f, 0.5f}), 1);
    EXPECT_EQ(Leaf()->AlphaAt({2.5f, 0.5f}), 0);
}

TEST(Sprites, AreMirroredAboutTheirPivotAndFadeWithTheirGroups) {
    Stage stage(R"([{"name": "Tree", "parts": [{"engine.AlphaGroup": {"alpha": 0.5}}], "children": [
        {"name": "Crown", "parts": [{"engine.AlphaGroup": {"alpha": 0.5}}], "children": [)" +
                Shown("a", R"("mirrored": true, "values": {"floats": {"_GrayScale": 1}})") + "]}]}]");
    auto& leaf = stage.Get<SpriteRenderer>("a");
    leaf.sprite = Leaf({0, 0});
    leaf.material.Own().scale = {0.5f, 1};  // the first of two cells
    leaf.material.Own().floats["_GrayScale"] = 0.5f;
    DrawList pictures;
    PaintSorted(LayerMask::All(), {}, {0, 0, 1}, pictures);
    // Corners 0 and 3 are the ends of the lower edge. Mirrored about a pivot at its left end, the
    // edge runs from 0 to -2, and with a scale of 0.5 it ends at the picture's centre. Alpha is
    // 0.5 * 0.5 * 255 = 63.75, rounded to 64.
    auto &foot = pictures.vertices[0], &far = pictures.vertices[3];
    EXPECT_EQ(foot.at, (Vec2{0, 0}));
    EXPECT_EQ(far.at, (Vec2{-2, 0}));
    EXPECT_EQ(foot.uv.x, leaf.sprite->Uv().x);
    EXPECT_FLOAT_EQ(far.uv.x, leaf.sprite->Uv().Centre().x);
    EXPECT_EQ(foot.colour[3], 64);
    EXPECT_EQ(pictures.batches[0].look.grey, 1);  // its own values win over the material's
}

/// Writes down what is drawn where, as numbers of quads.
struct Recorder : Gpu {
    std::string log;
    void Begin(TextureId target, int width, int height, const Colour*) override {
        log += target ? fmt::format("{}x{}: ", width, height) : "window: ";
    }
    void Draw(const DrawList& list, const View& view, const Lighting& light) override {
        Gpu::Draw(list, view, light);
        if (!list.indices.empty()) log += fmt::format("{} ", list.indices.size() / 6);
    }
    void Process(TextureId, int, int, TextureId, const PostProcessing&, Vec2) override { log += "effects "; }
};

TEST(Cameras, DrawTheSceneSmallAndWhatLiesOverItSharp) {
    auto before = std::exchange(gpu, std::make_unique<Recorder>());
    auto& log = static_cast<Recorder&>(*gpu).log;
    {
        Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"], "children": [
            {"name": "Near", "parts": [{"engine.Camera": {"mask": [16], "depth": 1}}]}]},
            {"name": "Canvas", "parts": ["engine.Canvas", "engine.Image"]},)" +
                    Shown("a", "") + "," + Shown("b", "") + "," + Shown("c", "", R"(, "layer": 16)") + "]");
        for (auto name : {"a", "b", "c"}) stage.Get<SpriteRenderer>(name).sprite = Leaf();
        auto drawn = [&] {
            log.clear();
            DrawFrame();
            return log;
        };
        renderScale = 0.1f;
        // The scene is drawn at a tenth of 1920 by 1080, where a, b and c make the 3. Then c once
        // more through Near and the canvas image go straight to the window at full size.
        EXPECT_EQ(drawn(), "192x108: 3 window: effects 1 1 ");
        renderScale = 1;
        auto& near = stage.Get<Camera>("Near");
        near.mask = {};
        EXPECT_EQ(drawn(), "window: 3 1 ");  // without effects, at once
        // Effects work on the finished scene as a texture, so even at full scale it is drawn into
        // one first.
        stage.Get<Camera>("Camera").object().Add<Volume>().profile.vignette.intensity.Override(0.5f);
        EXPECT_EQ(drawn(), "1920x1080: 3 window: effects 1 ");
        auto& camera = stage.Get<Camera>("Camera");
        camera.target = std::make_shared<Texture>(64, 32, Gpu::Pixels::HalfFloat);
        EXPECT_EQ(drawn(), "64x32: 3 window: 1 ");  // once, and only there
        camera.target.reset();
    }
    gpu = std::move(before);
}

/// How much of the window is painted, in parts of it: by red things and by others.
struct Measuring : Gpu {
    float red = 0, others = 0;
    void Draw(const DrawList& list, const View& view, const Lighting&) override {
        // Three indices make a triangle. The cross product is twice its area, and the window is 2
        // by 2 after Apply, so dividing by 8 gives the share of the window. A triangle whose first
        // corner has no green counts as red.
        for (std::size_t i = 0; i < list.indices.size(); i += 3) {
            auto corner = [&](std::size_t k) { return list.vertices[list.indices[i + k]]; };
            auto a = view.Apply(corner(0).at), b = view.Apply(corner(1).at) - a, c = view.Apply(corner(2).at) - a;
            (corner(0).colour[1] == 0 ? red : others) += std::abs(b.x * c.y - b.y * c.x) / 8;
        }
    }
};

TEST(Sprites, AreDrawnOnlyWhereTheyCanBeSeen) {
    Content content({{"pictures/sheet.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400">
        <path d="M0 200L200 100L400 200L400 400L0 400Z"/></svg>)"}});  // a gable: its lower half is whole
    const std::string sheet = R"("sprite": "sheet")";
    // The sheet is 4 units wide, so 20 at a scale of 5, more than the view. Its whole lower half
    // then reaches from -10 to 0 and covers the red one around (0, -5); raised by 9 it begins at
    // -1 and leaves it free. The least transparency, or a turn of one degree, must count as not
    // hiding.
    struct {
        std::string front;
        bool hides;  // a small red sheet behind its foot
    } cases[] = {
        {Shown("a", sheet, R"(, "scale": 5)"), true},
        {Shown("a", sheet, R"(, "scale": 5, "at": [0, 9])"), false},
        {Shown("a", sheet, R"(, "scale": [-5, 5, 1])"), true},
        {Shown("a", sheet + R"(, "colour": "#fffffffe")", R"(, "scale": 5)"), false},
        {Shown("a", sheet, R"(, "scale": 5, "angle": 1)"), false},
        {Shown("a", sheet + R"(, "values": {"floats": {"_Fade": 0.5}})", R"(, "scale": 5)"), false},
        {R"({"name": "G", "parts": [{"engine.AlphaGroup": {"alpha": 0.5}}], "children": [)" +
             Shown("a", sheet, R"(, "scale": 5)") + "]}",
         false},
        {Shown("a", sheet, R"(, "scale": 5, "at": [-10, 0])") + "," +
             Shown("b", sheet, R"(, "scale": 5, "at": [10, 0])"),
         true},  // the seam between two sheets
    };
    auto before = std::exchange(gpu, std::make_unique<Measuring>());
    for (auto& one : cases) {
        Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]},)" +
                    Shown("hidden", sheet + R"(, "colour": "#ff0000")", R"(, "at": [0, -5])") + "," + one.front + "]");
        auto& painted = static_cast<Measuring&>(*gpu) = {};
        DrawFrame();
        EXPECT_EQ(painted.red == 0, one.hides) << one.front;
        // The view ends at -5, so the red sheet shows just its gable: 4 wide and 1 high, 2 of
        // about 178 square units or 0.011. The box around it would be 0.022 and fail.
        EXPECT_LT(painted.red, 0.02f) << one.front;  // without its empty corners
    }
    gpu = std::move(before);
}

/// Writes down what the scene's picture is made of, from back to front: "r" for red things, "w" for white ones, "=" for
/// all that was drawn before and kept.
struct DrawnOrder : Gpu {
    std::string log;
    // Neighbours of one kind become one letter, so the log shows the order of kinds and not the
    // number of quads.
    void Add(char kind) {
        if (log.empty() || log.back() != kind) log += kind;
    }
    void Begin(TextureId target, int, int, const Colour*) override {
        // A new texture as target starts the log anew, while the window's own pass leaves it, so
        // the last picture of the scene can be read after several frames.
        if (target) log.clear();
    }
    void Copy(TextureId) override { Add('='); }
    void Draw(const DrawList& list, const View&, const Lighting&) override {
        for (std::size_t i = 0; i < list.indices.size(); i += 6)
            Add(list.vertices[list.indices[i]].colour[1] == 0 ? 'r' : 'w');
    }
};

TEST(Sprites, ThatAreLargeAndStandStillAreDrawnOnce) {
    Content content({{"pictures/sheet.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="400" height="400">
        <path d="M0 200L200 100L400 200L400 400L0 400Z"/></svg>)"}});
    auto before = std::exchange(gpu, std::make_unique<DrawnOrder>());
    {
        // The vignette makes the camera draw into a texture first, which is what starts the log
        // anew. At a scale of 5 the meadow is wider than the view, while red at 0.1 is small.
        Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera",
                {"engine.Volume": {"profile": {"vignette": {"intensity": 0.5}}}}]},)" +
                    Shown("meadow", R"("sprite": "sheet")", R"(, "scale": 5)") + "," +
                    Shown("red", R"("sprite": "sheet", "sortingOrder": 1, "colour": "#ff0000")",
                          R"(, "at": [4, 2], "scale": 0.1)") +
                    "]");
        auto drawn = [&](int frames) {
            for (int i = 0; i < frames; i++) DrawFrame();
            return static_cast<DrawnOrder&>(*gpu).log;
        };
        EXPECT_EQ(drawn(1), "wr");
        // After a few frames without change the meadow is copied and no longer drawn. Red is still
        // drawn over it, so it may move without spoiling what was kept.
        EXPECT_EQ(drawn(3), "=r");
        stage["red"].SetLocalPosition({5, 2.5f, 0});
        EXPECT_EQ(drawn(1), "=r");
        stage.Get<SpriteRenderer>("red").sortingOrder = -1;
        EXPECT_EQ(drawn(3), "=rw");  // what lies over it is drawn again
        for (auto name : {"Camera", "meadow"}) {
            stage[name].SetLocalPosition({0.1f, 0, 0});
            // Right after a move of the camera or the meadow nothing kept is used and both are
            // drawn; once they stand still, a copy is used again.
            EXPECT_EQ(drawn(1), "rw") << name;
            EXPECT_EQ(drawn(3), "=rw") << name;
        }
        stage.Get<SpriteRenderer>("meadow").colour = {1, 1, 0.5f};
        EXPECT_EQ(drawn(1), "wrw");
        EXPECT_EQ(drawn(3), "=rw");
        SetPictureDensity(0.5f);  // the same place, other pixels
        EXPECT_EQ(drawn(1), "rw");
        SetPictureDensity(1);
    }
    gpu = std::move(before);
}

TEST(Sprites, SwayInAHandfulOfDrawCalls) {
    Stage stage(R"([{"name": "Camera", "tag": "MainCamera", "parts": ["engine.Camera"]}])");
    auto leaf = Leaf();
    for (int i = 0; i < 500; i++) {
        auto& plant = world.NewObject("plant").Add<SpriteRenderer>();
        plant.sprite = leaf;
        // The speeds differ from plant to plant, from 0.7 to about 1.2. If such a value split a
        // batch, there would be some 500 calls, where 4 are allowed.
        plant.values.floats = {{"_Horizontal", 0.2f}, {"_UpdateSpeed", 0.7f + float(i) * 0.001f}};
    }
    gpu->calls = 0;
    stage.Step();
    EXPECT_GT(gpu->calls, 0);
    EXPECT_LE(gpu->calls, 4);
}

TEST(Cameras, ConvertInWindowPixels) {
    screenSize = {1000, 500};
    renderScale = 0.1f;
    Stage stage(
        R"([{"name": "Camera", "tag": "MainCamera", "at": [10, 5, -10], "parts": [{"engine.Camera": {"size": 5}}]}])");
    auto camera = Camera::Main();
    // The view is 10 high and, in a window of 1000 by 500, 20 wide, so around (10, 5) it covers 0
    // to 20 and 0 to 10. The second argument is the distance in front of the camera: -10 + 10 = 0.
    // The render scale of 0.1 must not change window pixels.
    EXPECT_EQ(camera->ToScene({500, 250}, 10), Vec3(10, 5, 0));
    EXPECT_EQ(camera->ToScene({1000, 500}), Vec3(20, 10, -10));
    EXPECT_EQ(camera->ToPixels({0, 0, 3}), (Vec2{0, 0}));
    EXPECT_EQ(camera->Visible(), (Rect{0, 0, 20, 10}));
    screenSize = {1920, 1080};
    renderScale = 1;
}

TEST(DrawLists, JoinNeighboursOfOnePicture) {
    DrawList list;
    // The last two have the texture of the first two, but joining them would paint them under the
    // quad with 2, so three batches remain.
    for (TextureId texture : {1, 1, 2, 1, 1}) list.Add(texture, Quad{});
    EXPECT_EQ(list.batches.size(), 3u);
    // Values outside 0 to 1 are clamped, and 0.5 * 255 = 127.5 is rounded up.
    EXPECT_EQ(Bytes({255, 0.5f, -1, 1}), (std::array<std::uint8_t, 4>{255, 128, 0, 255}));
}
