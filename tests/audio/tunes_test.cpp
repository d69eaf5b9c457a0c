/*
 * Runs Tunes parts in a small stage with silent pieces, steps it second by second and reads the
 * outcome from the current music of SoundManager. Which piece is on, and whether it is a rest,
 * shows in the source's clip and in IsPlaying. Puzzles and rain are acted out between steps, by
 * fading the music and by switching an object on and off.
 */
#include "audio/tunes.h"

#include "tests/content.h"
#include "tests/stage.h"
#include "tests/wav.h"

using QvTool::SoundManager;

TEST(Tunes, TakeTurnsAndGiveWayToTheWeather) {
    Content content{
        {"sounds/Song.wav", Silence(20)}, {"sounds/Dance.wav", Silence(20)}, {"sounds/Drops.wav", Silence(20)}};
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager",
                      {"Tunes": {"pieces": ["Song", "Dance"], "restMin": 4, "restMax": 4}}],
                     "children": [{"name": "Rain", "active": false, "parts": [{"Tunes": {"pieces": ["Drops"], "waits": false}}]}]}])");
    auto music = SoundManager::instance()->currentMusic();
    // Samples before each step and notes a piece or a rest only when it changes. The memory starts
    // empty on every call, so whatever is on already is listed first, as Song is in the second
    // result.
    auto heard = [&](int seconds) {
        std::string pieces;
        for (std::string last; seconds--; stage.Step(1)) {
            auto now = music->IsPlaying() ? music->clip->name : "-";
            if (std::exchange(last, now) != now) pieces += now + " ";
        }
        return pieces;
    };
    EXPECT_EQ(heard(60), "- Song - Dance - Song ");
    SoundManager::FadeMusic(0, 0.5f);  // a puzzle is open
    stage["Rain"].SetActive(true);
    // Drops have waits set to false and cut in without a rest, which would show as a dash.
    EXPECT_EQ(heard(8), "Song Drops ");
    EXPECT_EQ(music->volume, 0.25f);
    stage["Rain"].SetActive(false);
    // The turns go on where they were left: Song was cut off, so Dance is next.
    EXPECT_EQ(heard(30), "Drops - Dance ");
    stage["Rain"].SetActive(true);
    stage.Step(1);
    stage["Rain"].SetActive(false);  // a drop or two
    stage.Step(1, 3);
    EXPECT_EQ(music->clip->name, "Dance");
    EXPECT_EQ(music->volume, 0.25f);
}

TEST(Tunes, RestUndisturbedByPanels) {
    Content content{{"sounds/Song.wav", Silence(20)}, {"sounds/Dance.wav", Silence(20)}};
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager",
                      {"Tunes": {"pieces": ["Song", "Dance"], "restMin": 10, "restMax": 10}}]}])");
    auto music = SoundManager::instance()->currentMusic();
    stage.Step(1, 10);
    music->Pause();
    // Thirty seconds outlast the rest of 10, so a pause taken for an end would have brought in
    // Dance.
    stage.Step(1, 30);
    SoundManager::FadeInMusic(0);
    EXPECT_EQ(music->clip->name, "Song") << "one that pauses isn't over";
    EXPECT_TRUE(music->IsPlaying());
    // By now Song has ended and the rest is on, so the fade in finds nothing to resume.
    stage.Step(1, 15);
    SoundManager::FadeMusic(0, 0.5f);
    SoundManager::FadeInMusic(0);  // a puzzle was opened and closed
    EXPECT_FALSE(music->IsPlaying()) << "the song begins again and breaks off";
}

TEST(Tunes, SwitchedOffAndOnGoOnAsOne) {
    Content content{{"sounds/Song.wav", Silence(20)}, {"sounds/Dance.wav", Silence(20)}};
    Stage stage(R"([{"name": "Sound", "parts": ["QvTool.SoundManager", {"Tunes": {"pieces": ["Song", "Dance"]}}]}])");
    auto& tunes = stage.Get<Tunes>("Sound");
    tunes.SetEnabled(false);
    tunes.SetEnabled(true);
    auto music = SoundManager::instance()->currentMusic();
    std::string pieces;
    for (int second = 0; second < 45; second++, stage.Step(1))
        if (music->IsPlaying() && !pieces.ends_with(music->clip->name)) pieces += music->clip->name;
    // Only one change of piece fits here, so a first run still taking its turns beside the second
    // would add names.
    EXPECT_EQ(pieces, "SongDance");
}
