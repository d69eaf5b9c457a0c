/*
 * Exercises small helpers for numbers, chance, lists, objects, enumerations, texts, colours and
 * paths, largely at their edges: ties, empty lists, unknown names, broken input. Tests that need
 * objects, random draws or logged errors set up a Stage first, and fades and delayed switches go
 * on as its frames are stepped. Bad input is answered in one of two ways, by a logged error with a
 * default value or by std::invalid_argument.
 */
#include "tool_core/tools.h"

#include "engine/data/files.h"
#include "engine/object/world.h"
#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"
#include "tool_core/colour_tools.h"
#include "tool_core/enum_tools.h"
#include "tool_core/extensions.h"
#include "tool_core/lists.h"

using namespace QvTool::QvExtension;
using engine::world;

namespace Garden {
enum class Sky { Rain = -1, Sun = 1, Snow = 3 };
// Listed in another order than declared, and EnumConvertArray returns this one. No value is 0, so
// the 0 of a failed conversion is no member.
BOOST_DESCRIBE_ENUM(Sky, Sun, Snow, Rain)
static std::string_view DescriptionOf(Sky weather) { return weather == Sky::Sun ? "bright" : ""; }
}  // namespace Garden

TEST(Tools, RoundAndMeasure) {
    EXPECT_EQ(QvTools::RoundToDecimal(1.5f, 0), 2);
    // Halves go to the even neighbour, so 1.5 and 2.5 both give 2.
    EXPECT_EQ(QvTools::RoundToDecimal(2.5f, 0), 2);
    EXPECT_EQ(QvTools::RoundToDecimal(2.345f, -1), 2.345f);
    // 0.35f is a little under 0.35, but ten times it is 3.5 in single precision, which goes to 4.
    EXPECT_EQ(QvTools::RoundToDecimal(0.35f, 1), 0.4f);
    EXPECT_EQ(QvTools::RoundToDecimal(3e9f, 3), 3e9f);
    int index = 0;
    // The gaps are 3, 1 and 4; the widest lies between 5 and 9, so the centre is 7 and the index
    // that of the upper end. A falling pair has no such gap and gives 0.
    EXPECT_EQ(QvTools::GetCenterForMaxDis({1, 4, 5, 9}, index), 7);
    EXPECT_EQ(index, 3);
    EXPECT_EQ(QvTools::GetCenterForMaxDis({9, 4}, index), 0);
    // Degrees run upwards from 0, so straight down is 270 and not -90; no direction at all gives
    // 0.
    for (auto [x, y, angle] : {std::array{0.0f, -1.0f, 270.0f}, {-1, 0, 180}, {1, 1, 45}, {0, 0, 0}})
        EXPECT_EQ(GetDirectionAngle({x, y}), angle);
    EXPECT_EQ(QvTools::CalcSpriteOffset(4, 2, 2, 1), (engine::Vec2{0.25f, 0.5f}));
}

TEST(Tools, DrawLots) {
    Stage stage;
    int before = 0;
    // The upper bound is left out and so is the value in before, which leaves 1, and before takes
    // it over. With a single candidate, as in the next call, before stays as it was.
    EXPECT_EQ(QvTools::RangeNoRepeat(0, 2, before), 1);
    EXPECT_EQ(QvTools::RangeNoRepeat(3, 4, before), 3);
    EXPECT_EQ(before, 1);
    EXPECT_EQ(QvTools::Odds({0, 0}), 0);
    int hits = 0, seconds = 0;
    for (int i = 0; i < 4000; i++) {
        hits += QvTools::OddsByPercent(0.25f);
        seconds += QvTools::Odds({1, 3});
    }
    // The standard deviation is about 27, so 120 is more than four of them. Odds returns the index
    // 1 in three of four draws, which spreads alike.
    EXPECT_NEAR(hits, 1000, 120);
    EXPECT_NEAR(seconds, 3000, 120);
    std::vector letters{'a', 'b', 'c', 'd'};
    auto three = GetRandomList(letters, 3);
    EXPECT_EQ(three.size(), 3u);
    // The picks keep the order of the source; asking for too many gives the whole list.
    EXPECT_TRUE(std::ranges::is_sorted(three));
    EXPECT_EQ(GetRandomList(letters, 9), letters);
    EXPECT_TRUE(GetRandomList(letters, -1).empty());

    struct Leaf {
        int number;
        // Makes all leaves equal, so a removal by value takes leaf 1, whichever is drawn.
        bool operator==(const Leaf&) const { return true; }
    };
    std::vector<Leaf> leaves{{1}, {2}, {3}};
    PopRandom(leaves);
    EXPECT_EQ(leaves[0].number, 2);  // of equal ones, the first goes
}

TEST(Tools, KeepListsInOrder) {
    std::vector list{1, 2, 3};
    MoveBack(list, 2);
    EXPECT_EQ(ToString(list, ","), "1,3,2");
    // 1 is first already and stays, 2 goes to the front, and 7 isn't in the list, so nothing moves
    // for it.
    MoveForward(list, 1);
    MoveToFirst(list, 2);
    MoveToLast(list, 7);
    EXPECT_EQ(ToString(list, ","), "2,1,3");
    EXPECT_EQ(GetLast(std::vector<int>()), 0);
    EXPECT_TRUE(IsLast(std::vector<int>(), 5));
    EXPECT_FALSE(IsFirst(std::vector<int>(), 5));
    std::vector dictionary{std::pair(std::string("k"), 1)};
    AddSafe(dictionary, "l", 2);
    // A known key keeps its place and gets the new value.
    AddSafe(dictionary, "k", 3);
    EXPECT_EQ(ToString(dictionary, ","), "[k:3],[l:2]");
    std::vector<std::string> names{"Rose", "Lily"};
    EXPECT_EQ(IndexOf(names, "Lily"), 1);
    EXPECT_FALSE(Contains(names, "Moss"));
}

TEST(Tools, FindTheNearest) {
    Stage stage(R"([{"name": "A", "at": [5, 0]}, {"name": "B", "at": [2, 0]}, {"name": "C", "at": [0, 2]}])");
    std::vector<Ref<Object>> list{stage["A"], stage["B"], stage["C"]};
    EXPECT_EQ(GetRecent(list, {}), list[1]);
    stage["B"].SetPosition({2000, 0});
    stage["C"].SetPosition({2000, 0});
    world.Destroy(*list[0]);
    EXPECT_EQ(GetRecent(list, {}).id(), list[0].id());  // dead, but nothing is nearer than 1000
}

TEST(Tools, CopyBesideOrBelow) {
    Stage stage(R"([{"name": "Pot", "children": [
        {"name": "Rose", "at": [3, 4], "scale": 2, "parts": ["engine.SpriteRenderer"]}]}])");
    auto& pot = stage["Pot"];
    Ref<engine::SpriteRenderer> rose = stage.Get<engine::SpriteRenderer>("Pot/Rose");
    // All three copies hang under Pot. Clone keeps position and scale, AddChildByClone keeps the
    // position but sets the scale to 1, AddChild resets both.
    struct {
        Ref<engine::SpriteRenderer> copy;
        float x, scale;
    } cases[] = {{Clone(rose), 3, 2}, {QvTools::AddChildByClone(rose), 3, 1}, {AddChild(pot, rose), 0, 1}};
    for (auto& [copy, x, scale] : cases) {
        EXPECT_EQ(copy->object().Parent(), &pot);
        EXPECT_EQ(copy->object().LocalPosition().x, x);
        EXPECT_EQ(copy->object().LocalScale().x, scale);
    }
}

TEST(Tools, ReadEnumerations) {
    Stage stage;
    using Garden::Sky;
    EXPECT_EQ(EnumTools::EnumConvertArray<Sky>(), (std::vector{Sky::Sun, Sky::Snow, Sky::Rain}));
    EXPECT_EQ(EnumTools::ConvertStringToEnum<Sky>("Snow"), Sky::Snow);
    EXPECT_EQ(EnumTools::ConvertStringToEnum<Sky>("3"), Sky::Snow);
    // Names must match in case. This conversion fails with an error and 0, StringToEnum below with
    // an exception.
    EXPECT_EQ(int(EnumTools::ConvertStringToEnum<Sky>("snow")), 0);
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"Don't convert string to Sky, text:snow"}));
    EXPECT_EQ(EnumTools::GetDescription(Sky::Sun), "bright");
    EXPECT_THROW(QvTools::StringToEnum<Sky>("snow"), std::invalid_argument);
}

TEST(Tools, HandleTextsAndColours) {
    Stage stage;
    for (std::string text : {"", "abc", "春雨惊春清谷天"}) EXPECT_EQ(Unzip(Zip(text)), text);
    EXPECT_TRUE(Zip("abc").starts_with("AwAAAB+L"));
    EXPECT_TRUE(Zip("é").starts_with("AgAAAB+L"));
    for (auto* damaged : {"AwAAAB+L", "abc", "", "/////x+LCAAAAAAAAANLTEpOAQAtC3ZkAwAAAA=="})
        EXPECT_THROW(Unzip(damaged), std::invalid_argument);
    auto wrongCount = Zip("abc");
    wrongCount[0] = 'B';
    EXPECT_THROW(Unzip(wrongCount), std::invalid_argument);
    EXPECT_EQ(FirstLetterToUpper("ab"), "Ab");
    EXPECT_EQ(ToHtmlColor("hi", "#fff"), "<color=#fff>hi</color>");
    EXPECT_EQ(ToInt("12x"), 0);
    EXPECT_EQ(ColorTools::GetColor("FF0000"), (engine::Colour{1, 0, 0, 1}));
    EXPECT_EQ(ColorTools::GetColor("f00"), (engine::Colour{1, 0, 0, 1}));
    // GetColor puts the # in front itself, as the error shows, and marks failure by an alpha of 0.
    EXPECT_EQ(ColorTools::GetColor("red").a, 0);
    EXPECT_EQ(stage.TakeErrors(),
              (std::vector<std::string>{"parse int error : 12x", "Don't parse to Color with : #red"}));
    // 0.9 + 0.2 stops at 1 instead of going round to 0.1.
    EXPECT_NEAR(ColorTools::AddHue(engine::Colour::FromHsv(0.9f, 1, 1), 0.2f).ToHsv().hue, 0,
                1e-5);  // the end of the circle is red again
}

TEST(Tools, TakeTheDataFolderOutOfAPath) {
    auto before = engine::dataFolder;
    const char* cases[][3] = {{".", "./garden.save.txt", "/garden.save.txt"},
                              {"data", "data\\slot.1/data.txt", "/slot.1/data.txt"},
                              {"/home/me", "file:///home/me/a.txt", "file:///a.txt"}};
    for (auto& [folder, path, rest] : cases) {
        engine::dataFolder = folder;
        EXPECT_EQ(QvTools::GetPath(path), rest);
    }
    engine::dataFolder = before;
}

TEST(Tools, FadeASpriteUnlessItIsGone) {
    Stage stage(
        R"([{"name": "A", "parts": ["engine.SpriteRenderer"]}, {"name": "B", "parts": ["engine.SpriteRenderer"]}])");
    bool done = false;
    auto& a = stage.Get<engine::SpriteRenderer>("A");
    FadeTo(a, 0, 1, true, false, [&] { done = true; });
    auto& b = stage.Get<engine::SpriteRenderer>("B");
    // Hasn't changed the alpha after half a second. Its sprite is destroyed then, and the frames
    // that follow must pass without it.
    FadeTo(b, 0, 1, 0.75f, true);
    stage.Step(0.25f, 2);
    EXPECT_EQ(a.colour.a, 0.5f);
    EXPECT_EQ(b.colour.a, 1);
    world.Destroy(stage["B"]);
    stage.Step(0.25f, 2);
    EXPECT_EQ(a.colour.a, 0);
    EXPECT_TRUE(done);
}

TEST(Tools, SwitchOnlyOnADifferenceAndLaterOnlyWhatLives) {
    Stage stage(R"([{"name": "A", "active": false, "children": [{"name": "C"}]}, {"name": "B"}])");
    SetActive(Ref<Object>(stage["A/C"]), false);
    EXPECT_FALSE(stage["A/C"].Active());  // whatever is above it
    // Both wait half a second, so the first quarter changes nothing. B is destroyed while waiting,
    // and its turn must pass without touching it.
    SetActive(stage["A"], true, 0.5f, false);
    SetActive(stage["B"], false, 0.5f, false);
    stage.Step(0.25f);
    EXPECT_FALSE(stage["A"].Active());
    world.Destroy(stage["B"]);
    stage.Step(0.25f);
    EXPECT_TRUE(stage["A"].Active());
}
