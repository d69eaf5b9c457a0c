/*
 * Reads sound files and checks that a short one is decoded into samples at once, that a long one
 * is read piece by piece through independent readers, and that a bad path or file gives an error
 * text.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/clip.h"
#include "tests/content.h"

using namespace engine;

TEST(Clips, AreDecodedIfShortAndReadWhilePlayingIfLong) {
    std::string error;
    auto door = ReadClip("sounds/Door.ogg", error), music = ReadClip("sounds/Menu.ogg", error);
    ASSERT_TRUE(door && music) << error;
    EXPECT_EQ(door->name, "Door");
    EXPECT_NEAR(door->length, 1.1f, 0.1f);
    EXPECT_EQ(std::int64_t(door->samples.size()), door->frames * door->channels);
    EXPECT_GT(*std::ranges::max_element(door->samples), 3000);
    EXPECT_TRUE(music->samples.empty());

    ClipReader first(*music), second(*music);  // two playings never disturb each other
    auto start = first.Read(5000);
    EXPECT_NE(first.Read(5000), start);
    EXPECT_EQ(second.Read(5000), start);
    first.Rewind();
    EXPECT_EQ(first.Read(5000), start);
    // 5000 frames are read already, so asking for the whole length gives just the rest, counted in
    // samples, which is frames times channels.
    EXPECT_EQ(std::int64_t(first.Read(music->frames).size()), (music->frames - 5000) * music->channels);
}

TEST(Clips, SayWhatIsWrongWithTheirFile) {
    Content content{{"sounds/Text.ogg", "la la la"}, {"sounds/Empty.wav", ""}};
    for (std::string path : {"sounds/None.ogg", "sounds", "sounds/Text.ogg", "sounds/Empty.wav"}) {
        std::string error;
        EXPECT_FALSE(ReadClip(path, error)) << path;
        // The fixed words around the path take 8 characters, so the reason itself must have at
        // least 3.
        EXPECT_TRUE(error.starts_with("sound " + path + ": ") && error.size() > path.size() + 10) << error;
    }
}
