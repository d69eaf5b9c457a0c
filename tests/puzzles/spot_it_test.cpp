/*
 * Checks that the odd thing on a spot-it board is there and can be told from the rest, then plays
 * the panel with and without a clock. ProveBoard draws each level many times, and Difference
 * measures whether two colours are far enough apart. In the panel tests a click is allowed only
 * while the panel takes input; Find clicks the odd thing and waits until the next board is ready.
 * The tests against time set the timer by hand, and its curTime is time used up, so a bonus lowers
 * it and a penalty raises it.
 */
#include "puzzles/spot_it.h"

#include "engine/application/application.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Colour;

/// How different two colours look (CIE 1976): below 5 few see it.
static float Difference(Colour a, Colour b) {
    // The colour goes from sRGB to linear light, then to XYZ relative to white, then to Lab. White
    // comes out at a lightness of 100 and black at 0, both without colour, so these two differ by
    // about 100.
    auto lab = [](Colour c) {
        auto line = [](float v) { return v <= 0.04045f ? v / 12.92f : std::pow((v + 0.055f) / 1.055f, 2.4f); };
        // Near zero the cube root is too steep, so a straight line takes its place there. For 0 it
        // gives 16/116, which the 116 * y - 16 below turns into a lightness of 0.
        auto root = [](float v) { return v > 0.008856f ? std::cbrt(v) : 7.787f * v + 16 / 116.0f; };
        float r = line(c.r), g = line(c.g), b = line(c.b);
        float x = root((0.4124f * r + 0.3576f * g + 0.1805f * b) / 0.9505f);
        float y = root(0.2126f * r + 0.7152f * g + 0.0722f * b);
        float z = root((0.0193f * r + 0.1192f * g + 0.9505f * b) / 1.089f);
        return engine::Vec3{116 * y - 16, 500 * (x - y), 200 * (y - z)};
    };
    return Distance(lab(a), lab(b));
}

static std::string ProveBoard(SObj_SpotItLevel& level) {
    auto theme = level.GetTheme();
    if (!theme.sprDefault) return "it has no things";
    // The map is drawn at random, so a single good board would prove little.
    for (int draws = 0; draws < 200; draws++) {
        level.InitRandomMap();
        if (!level.GetElementSafe(level.curSpotElement ? level.curSpotElement->GetId() : 0))
            return "the odd one is missing";
        // An odd thing with a picture of its own can be told by that, and its colour doesn't
        // matter.
        if (theme.sprSpot) continue;
        if (!level.useColor) return "the odd one looks like all others";
        // The limit lies a little above the 5 under which few people see a difference.
        if (Difference(level.colorDefault, level.curSpotColor) < 6)
            return fmt::format("{} and {} look alike", level.colorDefault.Text(), level.curSpotColor.Text());
    }
    return "";
}
// The second proof is called only if the first call returns true, as && goes no further otherwise.
static const bool UNNAMED = ProveLevels<SObj_SpotItLevel>(ProveBoard) && ProveLevels<SObj_SpotItFree>([](auto& game) {
                                std::string wrong;
                                for (auto* rows : {&game.flowLevelData, &game.rangeLevelData})
                                    for (auto& row : *rows->Rows) {
                                        // A row of the table is put in as the current level and
                                        // then proved like an ordinary board. It is drawn once
                                        // beforehand, because ProveBoard reads the theme before
                                        // its own first draw.
                                        game.curLevel = row;
                                        game.InitRandomMap();
                                        // The messages are joined, so the result is empty only if
                                        // no row of either table has failed.
                                        wrong += ProveBoard(game);
                                    }
                                return wrong;
                            });

/// The room in which the odd one is looked for.
struct OddOneRoom : testing::Test {
    PuzzleRoom stage{"puzzles/SpotIt"};
    OddOneRoom() {
        GameInput::GameInputManager::Load();
        stage.Step();
    }

    SpotItCtrl& panel() { return *SpotItCtrl::instance(); }
    Ref<SpotItItem> Cell(bool isOdd) {
        // Active things alone are searched, and the first match wins. If there is none, the
        // reference returned is empty.
        for (auto& cell : panel().itemPool.GetActiveList())
            if (panel().curLevel->IsSpotElement(*cell->curElement) == isOdd) return cell;
        return {};
    }
    // A click has to close the input at once, or a second click could count for the same board.
    void Click(bool isOdd) {
        ASSERT_TRUE(panel().canInput());
        stage.Click(Cell(isOdd)->object());
        EXPECT_FALSE(panel().canInput());
    }
    void WaitForBoard() {
        // It waits at most 200 steps of 0.05 seconds, which is ten seconds, and then fails instead
        // of hanging.
        for (int frame = 0; frame < 200 && !panel().canInput(); frame++) stage.Step(0.05f);
        ASSERT_TRUE(panel().canInput());
    }
    void Find() {
        Click(true);
        WaitForBoard();
    }
    // The cast isn't checked, so this may be used only while a level against time is loaded.
    SObj_SpotItFree& game() { return static_cast<SObj_SpotItFree&>(*panel().curLevel); }
};

TEST_F(OddOneRoom, IsWonByWhoeverFindsIt) {
    int won = 0;
    stage.Get<PuzzleOpener>("Three levels").onFinished.Add({}, [&] { won++; });
    stage.Open("Three levels");
    // After the first two finds another board follows. After the third there is none to wait for,
    // so that one is clicked without Find.
    for (int level = 0; level < 2; level++) {
        EXPECT_EQ(panel().CurLevelIndex(), level);
        Find();
    }
    Click(true);
    stage.Step(0.25f, 16);
    EXPECT_EQ(won, 1);
}

/// The board is as large as its place, however many things lie on it.
TEST_F(OddOneRoom, FillsItsPlace) {
    stage.Open("Three levels");
    auto room = stage["Board"].Get<engine::UIRect>()->Size();
    // The loop runs over a copy, so loading a level can't disturb it.
    for (auto& level : std::vector(panel().levels)) {
        panel().LoadLevel(level);
        auto size = stage["Cells"].Get<engine::UIRect>()->Size() * stage["Things"].LocalScale().x;
        // The larger of the two ratios has to be 1: the board then touches its place in one
        // direction and doesn't stick out in the other.
        EXPECT_NEAR(std::max(size.x / room.x, size.y / room.y), 1, 0.001f) << level->row << "x" << level->colume;
    }
}

TEST_F(OddOneRoom, LaysAllOutAnewAfterAWrongClick) {
    stage.Open("One level");
    EXPECT_EQ(panel().curLevel->curSpotElement->GetId(), 203);
    // With two finds needed, the first leaves the level unfinished, and the wrong click after it
    // can be seen to set the count back to 0.
    panel().curLevel->targetCount = 2;
    stage.Click(Cell(true)->object());
    EXPECT_EQ(panel().curSpotCount, 1);
    // The way to skip must still be hidden before the fifth wrong click and be there after it.
    for (int wrong = 1; wrong <= 5; wrong++) {
        EXPECT_FALSE(stage["Skip"].Active());
        Click(false);
        stage.Step(0.1f, 4);
        EXPECT_EQ(stage["Overlooked"].Position(), Cell(true)->object().Position())
            << "it shows what he was looking for";
        EXPECT_TRUE(stage["Overlooked/Sign"].Active());
        EXPECT_FALSE(stage["Found/Sign"].Active());
        WaitForBoard();
        EXPECT_EQ(panel().curSpotCount, 0);
    }
    EXPECT_TRUE(stage["Skip"].Active());
    panel().curLevel->targetCount = 1;
}

TEST_F(OddOneRoom, ShowsAllThingsAgainAfterItWasLeftInAWrongTry) {
    // These steps leave the panel 0.1, 0.2, 0.3 and 1.5 seconds after the wrong click, at
    // different moments of the new deal.
    for (int frames : {2, 4, 6, 30}) {
        stage.Open("Three levels");
        Click(false);
        stage.Step(0.05f, frames);
        panel().HidePanel();
        stage.Step(0.25f, 8);
        stage.Open("Three levels");
        EXPECT_EQ(stage.Get<engine::CanvasGroup>("Cells").alpha, 1) << frames;
        EXPECT_FALSE(stage["Dealt anew"].Active()) << frames;
        panel().HidePanel();
        stage.Step(0.25f, 8);
    }
}

// ---- against time ---------------------------------------------------------------------------------------------------

TEST_F(OddOneRoom, GetsTimeBackForAFind) {
    stage.Open("Against time");
    auto& timer = *panel().timer;
    timer.SetCurTime(10);
    double found = engine::now.scaled;
    Click(true);
    WaitForBoard();
    EXPECT_LT(engine::now.scaled, found + 3) << "nobody who hurries waits for the next board that long";
    stage.Step(0.0f, 1);
    float before = timer.curTime;
    EXPECT_LT(before, 9.5f) << "it comes while the next board is laid out";
    // Three seconds pass in the busy state, yet the time may be off by 0.1 at most. So the clock
    // stands still while the rest of the bonus still arrives.
    panel().Busy();
    stage.Step(0.25f, 12);
    EXPECT_NEAR(timer.curTime, 10 - game().addTimeCorrect, 0.1f);
    EXPECT_FALSE(stage["To come"].Active());

    panel().Ready();
    timer.SetCurTime(10);
    Click(false);  // a penalty, and a bonus before it has come to rest
    // The penalty is stretched to five seconds, so that the bonus for the next find begins while
    // it still runs. Both signs have to vanish all the same.
    panel().subDuartion = 5;
    WaitForBoard();
    Click(true);
    stage.Step(0.25f, 3);
    panel().Busy();
    stage.Step(0.25f, 30);
    EXPECT_FALSE(stage["To go"].Active());
    EXPECT_FALSE(stage["To come"].Active());
    panel().subDuartion = 0.8f;
}

TEST_F(OddOneRoom, KeepsTheMostLevels) {
    auto& best = PuzzleData::instance().SpotItHighLevel;
    best = 3;
    stage.Open("Against time");
    Find(), Find();
    // One second from here carries the clock past its end. Two finds against a record of 3 are
    // shown as "3 2", and the record stays.
    panel().timer->SetCurTime(29.9f);
    stage.Step(0.25f, 4);
    EXPECT_EQ(panel().freeFinishPanel->txtHisData->text + " " + panel().freeFinishPanel->txtCurData->text, "3 2");
    EXPECT_TRUE(stage["Result"].ActiveInScene());
    EXPECT_FALSE(panel().canInput());
    panel().OnClickDoneWithFinished();
    stage.Step(0.25f, 6);
    EXPECT_EQ(best.Get(), 3);

    stage.Open("Against time");
    EXPECT_FALSE(stage["Result"].ActiveInScene());
    for (int i = 0; i < 4; i++) Find();
    panel().HidePanel();
    stage.Step(0.25f, 6);
    EXPECT_EQ(best.Get(), 4) << "left early, it counts all the same";

    stage.Open("Against time");
    for (int i = 0; i < 5; i++) Find();
    // A pause comes between the finds and the end. Five finds still beat the record of 4 and have
    // to be celebrated.
    engine::application->SetPaused(true), engine::application->SetPaused(false);
    panel().FreeGameDone();
    stage.Step(0.25f, 4);
    EXPECT_TRUE(stage["Record"].Active()) << "celebrated, also where a pause has kept it before";
}

TEST_F(OddOneRoom, StopsTheClockBehindTheHelp) {
    stage.Open("Against time");
    stage.Step(0.25f);
    panel().scriptBtnHelp->OnClickHelp();
    // The clock is read only after the help has opened. Two more seconds must then leave it
    // exactly as it was.
    stage.Step(0.25f, 2);
    float before = panel().timer->curTime;
    stage.Step(0.25f, 8);
    EXPECT_EQ(panel().timer->curTime, before);
}

/// A penalty can use up the time while the next find is being shown.
TEST_F(OddOneRoom, EndsWhileAFindIsCelebrated) {
    stage.Open("Against time");
    Click(false);
    // The penalty is held back for half a second, so that it falls into the next find.
    panel().subDelay = 0.5f;
    WaitForBoard();
    Click(true);
    panel().timer->SetCurTime(30);
    int things = panel().itemPool.CurSpawnCount();
    stage.Step(0.25f, 30);
    EXPECT_TRUE(stage["Result"].ActiveInScene());
    EXPECT_FALSE(panel().canInput());
    // The count of levels and the number of things are unchanged, so no further board was laid out
    // after the end.
    EXPECT_EQ(panel().curFreeLevelIndex, 0);
    EXPECT_EQ(panel().itemPool.CurSpawnCount(), things);
}

/// Granny Willow's basket: a skipped search counts as a win. From then on it is full, and there is nothing to open.
TEST_F(OddOneRoom, FillsTheBasketForGood) {
    auto& basket = stage.Get<PuzzleOpener>("Basket for wild greens");
    basket.OnPointerClick();
    EXPECT_TRUE(PuzzleData::instance().IsUnlock(ED_PuzzleData::UnlockSpotIt));
    stage.Step(0.25f, 4);
    EXPECT_FALSE(stage["Wild greens"].Active());
    panel().OnSkip();
    stage.Step(0.25f, 16);
    EXPECT_TRUE(stage["Wild greens"].Active());
    // The opener is switched off as well, so another click can't start the search again.
    EXPECT_FALSE(basket.Enabled());
}
