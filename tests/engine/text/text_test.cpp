/*
 * Checks where text puts its letters, how it breaks lines, which size it chooses and how often it
 * uploads letters. Each test builds a canvas from JSON and then reads the result through onPaint,
 * which hands over the corners of the letters, through the DrawList that Paint fills, or through
 * ShownSize and IsWhole. Corners come six to a character, and the helpers rely on that.
 */
#include "engine/text/text_sizes.h"

#include "tests/content.h"
#include "tests/stage.h"

using namespace engine;

TEST(Texts, BreakBeforeMarkedWordsAndCentreWhatShows) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
        {"engine.UIRect": {"size": [250, 400]}}, {"engine.Text": {"text": "oooo <b>oooo</b>", "size": 72}}]}]}])");
    auto& words = stage.Get<Text>("Words");
    std::vector<Vertex> corners;
    words.onPaint.Add({}, [&](auto& painted) { corners = painted; });
    stage.Step();
    // The characters of a tag keep their places among the corners: "oooo " takes 0 to 4 and "<b>"
    // takes 5 to 7, so the bold word is 8 to 11. Corner 0 of a character is at its left and corner
    // 1 at its right.
    auto left = [&](int character) { return corners[character * 6].at; };
    auto right = [&](int character) { return corners[character * 6 + 1].at; };
    EXPECT_EQ(left(0).y, left(3).y);
    EXPECT_LT(left(8).y, left(3).y);
    EXPECT_EQ(left(8).y, left(11).y);
    // Only the four visible letters are centred; counting the space at the break would shift them
    // to the left.
    EXPECT_NEAR((left(0).x + right(3).x) / 2, 960, 2);
}

/// How many characters stand in each line.
static std::vector<int> LinesOf(const Text& text) {
    std::vector<Vertex> corners;
    // The listener writes to a local variable, so it has to be removed before this function
    // returns.
    int listener = text.onPaint.Add({}, [&](auto& painted) { corners = painted; });
    DrawList list;
    text.Paint(list, {});
    text.onPaint.Remove(listener);
    // Characters belong to one line when the height of their first corner is exactly equal. The
    // map sorts from high to low because y grows upwards, which puts the top line first.
    std::map<float, int, std::greater<>> lines;
    for (std::size_t i = 0; i < corners.size(); i += 6) lines[corners[i].at.y]++;
    std::vector<int> counts;
    for (auto& [height, count] : lines) counts.push_back(count);
    return counts;
}

// A lone last character is joined by one from the line above: six characters with room for five
// become 4 and 2, not 5 and 1. Three with room for two stay 2 and 1, since moving one would only
// leave the first line with a single character.
TEST(Texts, LeaveNoCharacterAloneAtTheEnd) {
    struct {
        std::string text;
        float room;  // in characters
        std::vector<int> lines;
    } cases[] = {{"一一一一一一", 5.5f, {4, 2}},
                 {"一一一一一一一", 5.5f, {5, 2}},
                 {"一一一一一一一一一一一", 5.5f, {5, 4, 2}},
                 {"一一一", 1.5f, {1, 1, 1}},
                 {"一一一", 2.5f, {2, 1}}};
    for (auto& [text, room, lines] : cases) {
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
            {"engine.UIRect": {"size": [100, 900]}}, {"engine.Text": {"size": 40}}]}]}])");
        auto& words = stage.Get<Text>("Words");
        words.text = text;
        // These characters are as wide as the font size, so at size 40 a room of 5.5 characters is
        // 220 units and holds five.
        words.Area().SetSize({room * 40, 900});
        EXPECT_EQ(LinesOf(words), lines) << text;
    }
}

// Alone, each text finds its own size between bestFitFrom and 60. Under SameTextSizes the texts
// share the smallest size found among them, so "Rain" shrinks along with the longest name.
TEST(Texts, FitInWholeWordsAndInAListAlike) {
    auto entry = [](std::string words, int from) {
        return R"({"name": ")" + words + R"(", "parts": ["engine.UIRect"], "children": [{"name": "Name", "parts": [
            {"engine.UIRect": {"size": [150, 200]}}, {"engine.Text": {"size": 60, "bestFitFrom": )" +
               std::to_string(from) + R"(, "text": ")" + words + R"("}}]}]})";
    };
    auto list = entry("Rain", 20) + "," + entry("Awakening of Insects", 20) + "," + entry("Immeasurable", 50);
    Stage stage(
        R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Alone", "parts": ["engine.UIRect"], "children": [)" +
        list + R"(]}, {"name": "List", "parts": ["engine.UIRect", "engine.SameTextSizes"], "children": [)" + list +
        "]}]}]");
    auto text = [&](std::string path) -> auto& { return stage.Get<engine::Text>(path + "/Name"); };
    EXPECT_EQ(ShownSize(text("Alone/Rain")), 60);
    int whole = ShownSize(text("Alone/Awakening of Insects"));
    EXPECT_LT(whole, 45) << "one word of it is wider than the rectangle";
    EXPECT_TRUE(IsWhole(text("Alone/Awakening of Insects")));
    EXPECT_FALSE(IsWhole(text("Alone/Immeasurable"))) << "only the smallest size may break a word";
    EXPECT_EQ(ShownSize(text("List/Rain")), whole);
    text("List/Awakening of Insects").text = "Rain Water";
    stage.Step();
    // With the long name gone, "Immeasurable" is the smallest in the list; it cannot go below its
    // own limit of 50, and "Rain" follows it.
    EXPECT_EQ(ShownSize(text("List/Rain")), 50);
}

TEST(Texts, MayBeLargerThanAnyPicture) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
        {"engine.Text": {"text": "H", "size": 1000000}}]}]}])");
    float height = 0;
    stage.Get<Text>("Words").onPaint.Add({}, [&](auto& corners) { height = corners[0].at.y - corners[2].at.y; });
    stage.Step();
    EXPECT_GT(height, 500000);
}

TEST(Texts, DrawTheirLettersInFewSizesWhileTheyGrow) {
    struct CountingGpu : Gpu {
        int writes = 0;
        void Write(TextureId, int, int, int, int, const std::uint8_t*) override { writes++; }
    };
    // The gpu is shared by the whole program, so the old one is kept and put back at the end. The
    // inner block makes the stage go first, while the counting gpu is still there.
    auto before = std::exchange(gpu, std::make_unique<CountingGpu>());
    {
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
            {"engine.Text": {"text": "ab"}}]}]}])");
        // A step of 1/64 is exact in binary, so the loop reaches 1 and paints at 33 scales.
        // Uploading both letters at each scale would take 66 writes; the limit of 10 allows for
        // two letters in five sizes.
        for (float scale = 0.5f; scale <= 1; scale += 1 / 64.0f) {
            stage["Words"].SetLocalScale({scale, scale, 1});
            stage.Step();
        }
        int writes = static_cast<CountingGpu&>(*gpu).writes;
        EXPECT_GT(writes, 0);
        EXPECT_LE(writes, 2 * 5);
    }
    gpu = std::move(before);
}

static DrawList Letters(const Text& text) {
    DrawList list;
    text.Paint(list, {});
    return list;
}

TEST(Texts, TakeWholeCopiesOfTheirLettersFromEachEffect) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
        {"engine.Text": {"text": "a <b>b</b>"}}]}]}])");
    auto& words = stage.Get<Text>("Words");
    auto plain = Letters(words).vertices.size();
    EXPECT_GT(plain, 0u);
    auto copyAll = [](auto& corners) {
        auto copy = corners;
        corners.insert(corners.end(), copy.begin(), copy.end());
    };
    // Listeners run one after another on the same list of corners, so the second copies what the
    // first has already doubled: 2 and then 4 times the plain count.
    words.onPaint.Add({}, copyAll);
    EXPECT_EQ(Letters(words).vertices.size(), 2 * plain);
    words.onPaint.Add({}, copyAll);
    EXPECT_EQ(Letters(words).vertices.size(), 4 * plain);
}

TEST(Texts, StayInTheirRectangleWhenItsPivotMoves) {
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Words", "parts": [
        {"engine.Text": {"text": "a"}}]}]}])");
    auto& words = stage.Get<Text>("Words");
    auto before = Letters(words).vertices.front().at;
    words.Area().SetPivot({0, 0});
    // Corners are measured from the pivot. When it moves from the middle to the lower left corner,
    // the same spot gets coordinates larger by half the size.
    EXPECT_EQ(Letters(words).vertices.front().at, before + words.Area().Size() / 2);
}

TEST(Texts, TellOnceOfADamagedFontList) {
    // The lone brace is broken JSON. Three frames need the font list again and again, yet only one
    // error may come of it.
    Content content{{"fonts/main.asset.json", "{"}};
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Words", "parts": [{"engine.Text": {"text": "ab"}}]}]}])");
    stage.Step(0.25f, 3);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}
