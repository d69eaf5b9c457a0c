/*
 * Proves that the merge levels can be won, then plays the garden by mouse, by keys and across
 * several openings. PlantSolver walks breadth first through the beds, using the level itself as
 * its scratch board: it writes a bed, tries one move with the level's own rules and reads back the
 * result. TwigGarden does the same through the panel, where it clicks cells, waits until input is
 * possible again and reads the bed from the icons shown. The last test feeds move counts to an
 * achievement without playing.
 */
#include "puzzles/merge_plant.h"

#include <deque>
#include <set>

#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// All beds that can come of one, until enough plants are delivered.
struct PlantSolver {
    using Bed = std::vector<std::pair<int, int>>;  // kind and step of each cell
    // Overwritten by each try; after Solves it holds whatever bed was tried last, not the one it
    // began with.
    SObj_MergePlant& level;

    // Lists the cells by index, the order in which Write puts them back, so a bed read here can be
    // restored exactly.
    Bed Read() {
        Bed bed;
        for (int i = 0; i < level.Count(); i++) {
            auto cell = level.GetIdWithIndex(i);
            bed.emplace_back(cell->eleType, cell->mergeStep);
        }
        return bed;
    }
    void Write(const Bed& bed) {
        for (int i = 0; i < level.Count(); i++)
            level.GetIdWithIndex(i)->Set(bed[std::size_t(i)].first, bed[std::size_t(i)].second);
    }
    /// How many it delivers; none: it is no move.
    std::optional<int> Move(int from, int to) {
        auto plant = level.GetIdWithIndex(from), place = level.GetIdWithIndex(to);
        SObj_MergePlant::Cells group;
        // CanDrop also fills the group that the first Merge below uses up.
        if (!level.CanMove(*plant) || !place->IsEmpty() || !level.CanDrop(*plant, *place, group)) return {};
        level.Move(*plant, *place);
        // The merged plant is asked again from its own cell, so one move can climb several steps.
        // It stops as soon as the plant is the wanted one, even if it could still grow, because
        // that one is delivered first.
        do level.Merge(group, *place);
        while (!level.IsTarget(*place) && level.CanDrop(*place, *place, group));
        if (!level.IsTarget(*place)) return 0;
        // A delivered plant leaves its cell free for later moves.
        place->Set(-1, 0);
        return 1;
    }
    // Tries each pair of cells from each bed reached. The search ends because a state is queued
    // only when it is new and the count in it stays below targetCount.
    bool Solves() {
        // The number delivered belongs to the state: the same bed with one more delivered is
        // closer to the end and must not count as seen.
        std::set<std::pair<Bed, int>> seen;
        std::deque<std::pair<Bed, int>> left{{Read(), 0}};
        for (; !left.empty(); left.pop_front())
            for (int from = 0; from < level.Count(); from++)
                for (int to = 0; to < level.Count(); to++) {
                    // A copy, written back before each try, since Move leaves the level changed
                    // even when it leads nowhere new.
                    auto [bed, delivered] = left.front();
                    Write(bed);
                    auto more = Move(from, to);
                    if (!more) continue;
                    if (delivered + *more >= level.targetCount) return true;
                    if (seen.insert({Read(), delivered + *more}).second) left.push_back({Read(), delivered + *more});
                }
        return false;
    }
};

static const bool UNNAMED = ProveLevels<SObj_MergePlant>([](SObj_MergePlant& level) {
    // The proof opens no panel, so the level gets the one from the template before its rules are
    // asked.
    level.prbPanel = engine::LoadTemplate("puzzles/merge_plant/panel.template")->Get<MergePlantCtrl>();
    return PlantSolver{level}.Solves() ? "" : "no moves lead to what is wanted";
});

/// The garden in which the bushes stand.
struct TwigGarden : testing::Test {
    PuzzleRoom stage{"puzzles/MergePlant"};
    int won = 0;
    TwigGarden() {
        GameInput::GameInputManager::Load();
        stage.Step(0.05f, 4);
        stage.Get<PuzzleOpener>("Sapling").onFinished.Add({}, [this] { won++; });
    }

    void Open() {
        stage.Get<PuzzleOpener>("Sapling").OnPointerClick();
        stage.Step(0.25f, 4);
    }
    MergePlantCtrl& panel() { return *MergePlantCtrl::instance(); }
    // Replaces the game in a panel that is already open, so Open has to come first. OnLoad runs
    // after the map is set and before the target is, and a win is counted by the callback given
    // here.
    void Lay(std::vector<std::string> map, int targetStep, int targetCount = 1) {
        auto level = std::make_shared<SObj_MergePlant>();
        level->map = std::move(map);
        level->OnLoad();
        level->targetType = 0, level->targetStep = targetStep, level->targetCount = targetCount;
        panel().BeginGame(level, [this] { won++; });
        stage.Step(0.05f, 4);
    }
    engine::Vec2 At(int row, int colume) { return panel().GetItem(row, colume)->object().Position().xy(); }
    /// By clicks, and until everything lies still.
    void Move(int row, int colume, int toRow, int toColume) {
        stage.Click(At(row, colume));
        stage.Step(0.05f, 2);
        stage.Mouse().Move(At(toRow, toColume));
        stage.Step(0.05f, 2);
        stage.Click(At(toRow, toColume));
        // Waits ten seconds at most, and stops at a win because the panel need not take input
        // again after it.
        for (int i = 0; i < 200 && !panel().canInput() && !won; i++) stage.Step(0.05f);
    }
    /// As it is shown.
    std::string Bed() {
        // One digit for the step of each plant, a dot for an icon that is off and a slash after
        // each row, as in "00./.../..0/". Steps are looked up among the sprites of the first kind,
        // so only beds of that kind can be read.
        std::string seen;
        for (int row = 1; row <= panel().board->row; row++, seen += "/")
            for (int colume = 1; colume <= panel().board->colume; colume++) {
                auto& icon = *panel().GetItem(row, colume)->imgIcon;
                auto& steps = panel().elementInfos[0].spriteInfos;
                auto step = std::ranges::find(steps, icon.sprite, &MergePlantCtrl::SprInfo::spriteDefault);
                seen += icon.IsOn() ? char('0' + (step - steps.begin())) : '.';
            }
        return seen;
    }
};

/// Nobody has touched the mouse yet. After a bush the cursor is back, and no control has the next press.
TEST(TwigGardenByKeys, IsWalkedThroughWithACursor) {
    Stage stage("puzzles/MergePlant");
    GameInput::GameInputManager::Load();
    stage.Mouse();
    stage.Step(0.05f, 4);
    // Holds the left arrow for 0.2 seconds and returns how far the cursor went to the left, as a
    // positive number.
    auto lead = [&] {
        auto from = GameInput::CursorCtrl::GetCursorPos();
        stage.Keyboard().Press("leftArrow");
        stage.Step(0.05f, 4);
        stage.Keyboard().Release("leftArrow");
        stage.Step();
        return (from - GameInput::CursorCtrl::GetCursorPos()).x;
    };
    EXPECT_NEAR(lead(), 160, 50);
    stage.Get<PuzzleOpener>("Sapling").OnPointerClick();
    stage.Step(0.25f, 8);
    QvTool::UIPopupWindowCtrl::HideAll();
    stage.Step(0.25f, 8);
    EXPECT_NEAR(lead(), 160, 50);
    EXPECT_FALSE(engine::navigation.NeedsSelection());
}

TEST_F(TwigGarden, ThreeTwigsGrowIntoABush) {
    Open();  // "00.", "...", "..0"
    EXPECT_FALSE(stage["Clipped"].Active());
    Move(3, 3, 2, 3);
    EXPECT_EQ(Bed(), "00./.../..0/") << "only two would stand together";
    EXPECT_EQ(panel().CurStep, 0);
    // The third twig joins the two in the first row, and the bush that comes of them is delivered
    // at once, so no icon is left on.
    Move(3, 3, 1, 3);
    EXPECT_EQ(Bed(), ".../.../.../") << "it has gone to its pot";
    EXPECT_EQ(panel().CurStep, 1);
    EXPECT_TRUE(stage["There"].Active());
    stage.Step(0.25f, 12);
    EXPECT_EQ(won, 1);
    EXPECT_TRUE(stage["Clipped"].Active());
}

TEST_F(TwigGarden, GrowsOnAsLongAsThreeStandTogether) {
    struct Case {
        std::vector<std::string> map;
        int targetStep, targetCount, row, colume, toRow, toColume;
        std::string after;
        int won;
        bool isStuck = false;
    };
    // In the first case the twig from (2,1) lands on (1,3) beside two others. The three become one
    // of step 1, which stands next to "11" and grows to step 2, the wanted one, so the bed ends
    // empty. In the second case step 1 is wanted, so it leaves at once and "11" stays.
    for (auto& [map, step, count, row, colume, toRow, toColume, after, wins, isStuck] : std::vector<Case>{
             {{"00.11", "0...."}, 2, 1, 2, 1, 1, 3, "...../...../", 1},                 // twice in one move
             {{"00.11", "0...."}, 1, 1, 2, 1, 1, 3, "...11/...../", 1},                 // what is wanted goes first
             {{"00.0", "0..0", "00.."}, 1, 2, 3, 1, 1, 3, "..../..../.0../", 0, true},  // a crowd gives one, and one of
                                                                                        // two
             {{"22.", "..2"}, 1, 1, 2, 3, 1, 3, ".../.../", 0, true},                   // past its last step
             {{"000."}, 1, 1, 1, 3, 1, 4, "000./", 0}}) {  // two, and the cell that it leaves
        Open();
        Lay(map, step, count);
        won = 0;
        Move(row, colume, toRow, toColume);
        EXPECT_EQ(Bed(), after) << map[0];
        EXPECT_EQ(stage["Anew"].Active(), isStuck) << map[0] << ": only a new start leads on";
        stage.Step(0.25f, 8);
        EXPECT_EQ(won, wins) << map[0];
        // A won game is left to close by itself; any other must be closed here before the next
        // case can open.
        if (!wins) panel().HidePanel();
        stage.Step(0.25f, 40);  // it has closed
    }
}

TEST_F(TwigGarden, GoesOnWhereItWasLeft) {
    auto level = std::make_shared<SObj_MergePlant>();
    level->map = {"00.0", "....", "11.."};
    level->OnLoad();
    level->targetType = 0, level->targetStep = 2;
    stage.Get<TapOpenPanelLevels<MergePlantCtrl, SObj_MergePlant>>("Sapling").levels = {level};
    auto leave = [&] {
        panel().HidePanel();
        stage.Step(0.25f, 8);
    };
    Open();
    // Clicked by hand and not with Move, which would wait until the merge is over; the panel has
    // to close in the middle of it.
    stage.Click(At(1, 4));
    stage.Step(0.05f, 2);
    stage.Click(At(1, 3));
    stage.Step(0.3f);  // the three come together
    leave();
    Open();
    stage.Step(0.25f, 4);
    // The merge that was cut short shows its result, and its move is still counted.
    EXPECT_EQ(Bed(), "..1./..../11../");
    EXPECT_EQ(panel().CurStep, 1);
    EXPECT_FALSE(stage["Skip"].Active());
    // Two minutes in one go, on top of the time spent before the panel was closed.
    stage.Step(60, 2);
    EXPECT_TRUE(stage["Skip"].Active()) << "the time goes on through all openings";
    leave();
    Open();
    panel().OnRestart();
    stage.Step(0.25f, 2);
    EXPECT_EQ(Bed(), "00.0/..../11../");
    // The first move makes a plant of step 1 at (1,3); the second carries it to the two in the
    // last row, which gives the wanted step 2.
    Move(1, 4, 1, 3);
    Move(1, 3, 3, 3);
    stage.Step(0.25f, 60);
    EXPECT_EQ(won, 1);
    Open();
    EXPECT_EQ(Bed(), "00.0/..../11../") << "a new game";
}

TEST(GardenAchievement, HearsHowManyPlantsWereMoved) {
    Stage stage(R"([
        {"name": "Sound", "parts": ["QvTool.SoundManager"]},
        {"name": "Quick", "parts": [{"QvSystem.AchievementCheckCount": {"achievementId": "HiddenFolks", "checkType": "LessThan"}}]},
        {"from": "puzzles/merge_plant/bushes#Sapling", "parts": [{"Puzzle.TapOpenMergePlantPanel": {"achCheckCount": "Quick"}}]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])");
    QvSystem::AchievementManager::Load();
    stage.Step();
    auto& opener = stage.Get<PuzzleOpener>("Sapling");
    opener.OnPointerClick();
    stage.Step(0.25f, 4);
    auto isReached = [&] {
        return stage.Get<QvSystem::AchievementCheckCount>("Quick").GetAchievementInfo()->IsFinished();
    };
    // The count that must fail comes first, so that an achievement already finished by the smaller
    // one can't blur the result. OnFinished is called directly, with CurStep set by hand in place
    // of real moves.
    MergePlantCtrl::instance()->CurStep = 4;
    opener.OnFinished();
    EXPECT_FALSE(isReached());
    MergePlantCtrl::instance()->CurStep = 3;
    opener.OnFinished();
    EXPECT_TRUE(isReached());
}
