/*
 * Runs two pieces of game code in small stages built from JSON and checks what they leave behind.
 * The first test carries progress from the shared singletons through a gzipped preset into a
 * panel's text and back again. The second switches a look between snow and no snow and reads the
 * alpha of its sprites.
 */
#include "engine/data/assets.h"
#include "engine/names/call.h"
#include "engine/render/sprite_renderer.h"
#include "front_end/terms_panel.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "tests/stage.h"
#include "tool_core/records/save_packs.h"

TEST(TermPresets, BeginWhereTheirSeasonStood) {
    Stage stage(R"([{"name": "Panel", "parts": ["GameFlow.UITermsPanel"]},
                    {"name": "Presets", "parts": [{"GameFlow.LocalDataLoader_Terms": {"panel": "Panel"}}]}])");
    auto& flow = FlowData::instance();
    flow.SetTipIndex(3);
    flow.SetCameraPos(4, 5, 0);
    flow.SetCameraZoom(7);
    CollectionData::instance().MarkItem("Bell", 1);
    auto& loader = *stage["Presets"].Get<QvTool::LocalDataLoader>();
    // The preset has to be packed before the clearing below, for afterwards it alone still holds
    // the mark on Bell.
    loader.gzipAssets = std::make_shared<engine::TextAsset>(engine::TextAsset{QvTool::AddPreset("", "Awakening")});
    CollectionData::instance().ClearData();
    for (auto step : {"RefreshCameraAndTipData", "SetToPanel"}) engine::Call(stage["Presets"], step);

    auto& texts = stage.Get<GameFlow::UITermsPanel>("Panel").collectionDatas;
    ASSERT_EQ(texts.size(), 1u);
    auto& progress = CollectionData::instance();
    // Cleared once more, so that the mark on Bell can only come from the panel's text.
    progress.ClearData();
    progress.ExternalLoad(texts[0]);
    EXPECT_TRUE(progress.IsMarkedItem("Bell"));
    EXPECT_EQ(progress.TipIndex, 3);
    EXPECT_EQ(progress.CameraPosX, 4);
    EXPECT_EQ(progress.CameraZoom, 7);
}

TEST(SnowLook, ShowsEachGroupInItsWeather) {
    Stage stage(
        R"([{"name": "Snow", "parts": ["engine.SpriteRenderer", {"QvTool.QvGroupSpriteRenderer": {"groupName": "Snow"}}]},
                    {"name": "Leaves", "parts": ["engine.SpriteRenderer", {"QvTool.QvGroupSpriteRenderer": {"groupName": "Leaves"}}]},
                    {"name": "Look", "parts": [{"GameFlow.E_SnowDebug": {"snowSprRens": ["Snow"], "fallItems": ["Leaves"]}}]}])");
    auto alpha = [&](const char* name) { return stage.Get<engine::SpriteRenderer>(name).colour.a; };
    for (bool snows : {true, false}) {
        engine::Call(stage["Look"], "SetSnowEnv", {snows});
        // The bool becomes 1 or 0 in the comparison, so a group must be fully shown or fully gone.
        EXPECT_EQ(alpha("Snow"), snows);
        EXPECT_EQ(alpha("Leaves"), !snows);
    }
}
