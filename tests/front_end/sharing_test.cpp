/*
 * Checks what a press on the share button hands to the platform's share sheet and how the ending
 * is told. A TestSheet put into GameFlow::Platform() records what it is sent and posts its answer.
 * Make builds a scene around one ShareSheetFunction from the fields a test gives and counts its
 * two events, and Press steps the stage afterwards so that posted answers have run before a test
 * looks.
 */
#include "front_end/sharing.h"

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/scenes.h"
#include "engine/render/sprite.h"
#include "engine/time/posted.h"
#include "tests/stage.h"

using GameFlow::ShareResult;

/// A sheet that ends as the test wants, and keeps what it was given.
struct TestSheet : GameFlow::ShareSheet {
    ShareResult result = ShareResult::Shared;
    std::vector<Content> sent;
    // One app is there; a config that names another must be treated as not installed.
    bool IsInstalled(const std::string& name) override { return name == "letters"; }
    void Send(const Content& content, Answer answer) override {
        sent.push_back(content);
        // Posted, so Send returns before the answer comes. As the lambda holds this and not a copy
        // of result, the result is read when the answer runs; change it only between presses.
        engine::Post([=, this] { answer(result, "letters"); });
    }
};

struct Sharing : testing::Test {
    Stage stage;
    // The platform becomes the owner in the constructor below. This pointer only looks in and must
    // not be deleted here.
    TestSheet* sheet = new TestSheet;
    int succeeded = 0, failed = 0;

    Sharing() { GameFlow::Platform().shareSheet.reset(sheet); }
    // The fields are pasted into the JSON after btn_share, so they must be whole "key": value
    // pairs with no comma at the end.
    ShareSheetFunction& Make(const std::string& fields) {
        auto& scene = engine::world.NewScene("Sharing", false);
        engine::ReadObjects("Sharing",
                            R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
            {"name": "Share", "parts": ["engine.Button", {"ShareSheetFunction": {"btn_share": "Share", )" +
                                fields + R"(}}]},
            {"name": "Apps", "active": false, "parts": ["engine.UIRect"], "children": [
                {"name": "Letters", "parts": ["engine.Button"]}, {"name": "Pigeons", "parts": ["engine.Button"]},
                {"name": "Drums", "parts": ["engine.Button"]}]}]}])",
                            scene);
        engine::world.SetActiveScene(scene);
        engine::world.SetLive(scene);
        stage.Step();
        auto& made = stage.Get<ShareSheetFunction>("Share");
        made.OnSharedSucceeded.Add({}, [this] { succeeded++; });
        made.OnSharedFailed.Add({}, [this] { failed++; });
        return made;
    }
    void Press(const char* button) {
        stage.Get<engine::Button>(button).Press();
        stage.Step(0.25f, 2);
    }
};

TEST_F(Sharing, OffersTheAppsThatAreThere) {
    // The flag at the start of a row decides whether its button is shown, and IsInstalled whether
    // it can be pressed: letters is shown and usable, pigeons is shown but dead, drums is hidden.
    Make(R"("androidList": "Apps", "shareConfigs": [
        [true, "Letters", "Letters", "letters"], [true, "Pigeons", "Pigeons", "pigeons"], [false, "Drums", "Drums", "drums"]])");
    Press("Share");
    EXPECT_TRUE(stage["Apps"].Active());
    EXPECT_TRUE(stage.Get<engine::Button>("Letters").interactable);
    EXPECT_FALSE(stage.Get<engine::Button>("Pigeons").interactable);
    EXPECT_FALSE(stage["Drums"].Active());
    Press("Letters");
    // This press must close the list and send nothing, so the one content comes from the press on
    // Letters. Its text is the default, as no shareText was given.
    Press("Share");
    EXPECT_FALSE(stage["Apps"].Active());
    ASSERT_EQ(sheet->sent.size(), 1);
    EXPECT_EQ(sheet->sent[0].target, "letters");
    EXPECT_EQ(sheet->sent[0].text, "Hello World!");
}

TEST_F(Sharing, SendsTheSpriteAloneAndTellsHowItEnded) {
    auto& sharer = Make(R"("sharingtype": "ReadImage", "shareText": "A rake", "shareImage": "items/Rake")");
    // Unknown is told as a failure like NotShared, hence one success and two failures.
    for (auto result : {ShareResult::Shared, ShareResult::NotShared, ShareResult::Unknown}) {
        sheet->result = result;
        Press("Share");
    }
    EXPECT_EQ(succeeded, 1);
    EXPECT_EQ(failed, 2);
    ASSERT_EQ(sheet->sent.size(), 3);
    EXPECT_EQ(sheet->sent[0].text, "A rake");
    auto path = std::filesystem::absolute(engine::dataFolder / "SharePic.png");
    EXPECT_EQ(std::filesystem::absolute(sheet->sent[0].picture), path);

    // The written picture is compared with the drawing byte by byte, over colour and alpha. The
    // bytes become int before the subtraction, so 10 - 12 gives -2 and a distance of 2. A distance
    // of 1 is let through.
    auto written = engine::ReadPicture(path), drawn = engine::ReadPicture("pictures/items/Rake.svg");
    ASSERT_TRUE(written);
    EXPECT_EQ(written->width, 138);
    EXPECT_EQ(written->height, 147);
    int farthest = 0;
    for (std::size_t i = 0; i < drawn->rgba.size(); i++)
        farthest = std::max(farthest, std::abs(drawn->rgba[i] - written->rgba[i]));
    EXPECT_LE(farthest, 1) << "soft edges have changed their colour";

    sharer.shareImage = nullptr;  // the old picture must not go out in its place
    Press("Share");
    // Still three contents: the sheet isn't asked at all, and yet the failure is told.
    EXPECT_EQ(sheet->sent.size(), 3);
    EXPECT_EQ(failed, 3);
}

TEST_F(Sharing, SendsThePictureOfItsFrame) {
    Make(R"("sharingtype": "Snapshot")");
    Press("Share");
    ASSERT_EQ(sheet->sent.size(), 1);
    EXPECT_EQ(sheet->sent[0].picture.filename(), "ShareShot.png");
    // The sheet is given a path and not the pixels, so the file must be on disk by the time it is
    // sent.
    EXPECT_TRUE(std::filesystem::exists(sheet->sent[0].picture));
}
