/*
 * Checks when the grass may sway, on a desktop and on a phone. On a phone an open window turns the
 * effect materials off, and one asked for meanwhile waits until the window closes. A desktop shows
 * each at once. Both runs use the same steps, and the four looks are compared as one text.
 */
#include "puzzles/calm_materials.h"

#include "tests/content.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using QvTool::UIPopupWindowCtrl;

TEST(CalmMaterials, SparePhonesWhatNobodyLooksAt) {
    Content content{{"materials/wind.material.json", R"({"floats": {"_Horizontal": 0.2}})"}};
    for (auto platform : {engine::Platform::Desktop, engine::Platform::Phone}) {
        // Closing the window calls OnFieldDone on the canvas, and so the materials come back.
        Stage stage(R"([
            {"name": "Grass", "parts": ["GameFlow.FlipGameMatCtrl"], "children": [
                {"name": "Front", "parts": ["engine.SpriteRenderer", {"GameFlow.FlipGameMatItem": {"effectMaterial": "materials/wind"}}]},
                {"name": "Back", "parts": ["engine.SpriteRenderer", {"GameFlow.FlipGameMatItem": {"effectMaterial": "materials/wind"}}]}]},
            {"name": "Canvas", "parts": ["engine.Canvas", "GameFlow.FlipGameFieldCloseEvent", {"QvTool.UIPopupWindowCtrl": {
                "onPopupWindowDisable": [{"on": "Canvas", "call": "OnFieldDone"}]}}], "children": [
                {"name": "Letter", "active": false, "parts": ["engine.Image", "QvTool.UIPopupWindowPanel"]}]}])",
                    platform);
        std::string seen;
        auto look = [&] {
            for (auto* name : {"Front", "Back"})
                seen += stage.Get<engine::SpriteRenderer>(name).material.Get().IsPlain() ? "still " : "sways ";
        };
        stage.Get<GameFlow::FlipGameMatItem>("Front").SetToEffectMat();
        stage.Step(0.25f, 3);
        look();
        // With Front swaying and Back still, the window stills both on a phone. Closing it makes
        // both sway, Back for the first time.
        UIPopupWindowCtrl::OpenDialogByWindow(stage["Letter"]);
        look();
        stage.Get<GameFlow::FlipGameMatItem>("Back").SetToEffectMat();  // not now
        look();
        UIPopupWindowCtrl::HideCurrent();
        look();
        EXPECT_EQ(seen, platform == engine::Platform::Phone ? "sways still still still still still sways sways "
                                                            : "sways still sways still sways sways sways sways ");
    }
}
