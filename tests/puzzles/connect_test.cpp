/*
 * Proves that fields can be sown in one stroke, and plays them in the room with mouse, keys,
 * gamepad and fingers. A depth-first search finds a way through a field's beds; the level proof
 * uses it to reject hopeless fields, and Sow replays its result on the panel. The room tests share
 * the fixture's stage and its counter of wins, and read the stroke from the panel singleton, so a
 * field is opened before places are looked up. Rows and columns count from 1. A Step follows the
 * pointer's moves, so that the panel meets one place after the other.
 */
#include "puzzles/connect.h"

#include "engine/maths/interpolate.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using Bed = Ref<ConnectElement>;

/// Whether a stroke that stands on the last bed of `way` can still sow all others.
static bool CanSow(SObj_Connect& field, std::vector<Bed>& way) {
    // A bed joins the way only if it isn't on it yet, so equal numbers can't come from one bed
    // counted twice.
    if (int(way.size()) == field.needOperCount()) return true;
    for (auto& next : field.GetAroundElements(*way.back())) {
        if (next->IsDone() || QvTool::QvExtension::Contains(way, next)) continue;
        way.push_back(next);
        if (CanSow(field, way)) return true;
        // A dead end gives its bed back, and the next neighbour is tried from the same way. On
        // failure `way` leaves as it came; on success it holds the whole stroke.
        way.pop_back();
    }
    return false;
}
// Tries the beds in turn as the start and returns the first full way, or an empty one. A field
// without beds gives an empty way too, so the proof below rejects it.
static std::vector<Bed> FindStroke(SObj_Connect& field) {
    // CanSow asks for the count again while the loop runs over needOperElements, so it is asked
    // for once before the loop starts.
    field.needOperCount();
    for (auto& bed : field.needOperElements)
        if (std::vector way{bed}; CanSow(field, way)) return way;
    return {};
}

// Initialising this constant calls ProveLevels, so no test has to name it. An empty text means
// that the field can be sown.
static const bool UNNAMED = ProveLevels<SObj_Connect>([](SObj_Connect& field) {
    // A random field is drawn first, so that the search has its beds to work on.
    if (field.isRandomMap) field.DrawRandomMap();
    return FindStroke(field).empty() ? "no stroke sows all beds" : "";
});

/// The room in which fields are sown.
struct ConnectRoom : testing::Test {
    PuzzleRoom stage{"puzzles/Connect"};
    int won = 0;
    ConnectRoom() {
        // Both cards raise the same counter, so a test opens just the one whose wins it counts.
        for (auto* card : {"One field", "All fields"}) stage.Get<PuzzleOpener>(card).onFinished.Add({}, [&] { won++; });
        GameInput::GameInputManager::Load();
        stage.Step();
    }

    ConnectCtrl& panel() { return *ConnectCtrl::instance(); }
    // Finds the view by its row and column among the active ones of the pool. It throws where
    // there is none, so a wrong place ends the test instead of touching a null view.
    ConnectItem& Place(int row, int colume) {
        for (auto& view : panel().itemPool.GetActiveList())
            if (view->Row() == row && view->Col() == colume) return *view;
        throw std::out_of_range("no such place");
    }
    void Glide(int row, int colume) {
        stage.Mouse().Move(Place(row, colume).object().Position().xy());
        stage.Step(0.01f);
    }
    /// Clicks on the first place of a way, and glides along the others.
    void Begin(std::vector<std::pair<int, int>> way) {
        stage.Click(Place(way[0].first, way[0].second).object());
        for (auto& [row, colume] : way) Glide(row, colume);
    }
    // Ends with a second click on the last bed, because a stroke begun by a click stays open until
    // another click closes it.
    void Sow() {
        auto way = FindStroke(*panel().curLevel);
        stage.Click(Place(way[0]->row, way[0]->colume).object());
        for (auto& bed : way) Glide(bed->row, bed->colume);
        stage.Click(Place(way.back()->row, way.back()->colume).object());
    }
    int Stroke() { return int(panel().curConnectList.size()); }
    // A furrow joins two beds, so a stroke of two beds has one.
    int Furrows() { return int(panel().connectPool.GetActiveList().size()); }
};

TEST_F(ConnectRoom, SowsAllBedsInOneStroke) {
    stage.Open("One field");  // "ooo", "o11", "o11"
    // Two of the five beds, so the click below closes an unfinished stroke.
    Begin({{2, 1}, {1, 1}});
    EXPECT_EQ(Stroke(), 2);
    EXPECT_EQ(Furrows(), 1);
    stage.Click(Place(1, 1).object());
    EXPECT_EQ(Stroke(), 0) << "a stroke that leaves beds out is wiped";
    EXPECT_EQ(Furrows(), 0);

    // From (2,1) the land at (2,2) and the diagonal (1,2) add nothing. Then (1,1) and (1,2) join,
    // and (3,1) is too far from (1,2): four beds.
    Begin({{3, 1}, {2, 1}, {2, 2}, {1, 2}, {1, 1}, {1, 2}, {3, 1}});
    EXPECT_EQ(Stroke(), 4) << "it passes no land, and leaps to no bed that isn't beside it";
    // (1,1) is the bed before the last, so (1,2) is taken off again.
    Glide(1, 1);
    EXPECT_EQ(Stroke(), 3) << "back on its way, it loses its last step";
    Glide(1, 2), Glide(1, 3);
    stage.Click(Place(1, 3).object());
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
}

TEST_F(ConnectRoom, CountsStrokesWithoutAHandThatShowsHow) {
    stage.Open("One field");
    // The panel has to do without this object: the start mark and the count of strokes must not
    // depend on it.
    panel().goDrags = nullptr;
    Begin({{3, 1}, {2, 1}});
    EXPECT_TRUE(panel().traStartPoint->Active());
    EXPECT_EQ(panel().curStep, 1);
}

/// A finger's first few pixels are no drag yet, but may lead to the next bed.
TEST_F(ConnectRoom, ADragIsAStrokeOfItsOwn) {
    stage.Open("One field");
    // This click opens a stroke at (3,1) that is still open when the drag starts at (1,3).
    stage.Click(Place(3, 1).object());
    stage.Mouse().Press(Place(1, 3).object().Position().xy());
    stage.Step(0.01f);
    // The second glide to (1,2) gives the panel another step there, once the move counts as a
    // drag. Had the old stroke gone on, neither (1,2) nor (1,1) would lie beside (3,1), and its
    // length would stay 1.
    Glide(1, 2), Glide(1, 2), Glide(1, 1);
    EXPECT_EQ(Stroke(), 3) << "the click before has left another one open";
}

TEST_F(ConnectRoom, BeginsAtTheRimOfABed) {
    stage.Open("One field");
    auto from = Place(3, 1).object().Position().xy(), to = Place(2, 1).object().Position().xy();
    // 0.47 of the way is still nearer to (3,1), 0.53 already nearer to (2,1). The stroke must
    // start where the finger was pressed: starting at (2,1) would give three beds below, not four.
    stage.Mouse().Press(engine::Lerp(from, to, 0.47f));
    stage.Step(0.01f);
    stage.Mouse().Move(engine::Lerp(from, to, 0.53f));
    stage.Step(0.01f);
    for (auto [row, colume] : {std::pair(2, 1), {1, 1}, {1, 2}}) Glide(row, colume);
    EXPECT_EQ(Stroke(), 4);
}

TEST_F(ConnectRoom, GoesOnAfterEachField) {
    stage.Open("All fields");
    for (int level = 0; level < 4; level++) {
        EXPECT_EQ(panel().GetCurLevelIndex(), level);
        // A stroke of a single bed is taken back at once. It must not raise curStep, which is
        // checked after the loop.
        Begin({{panel().curLevel->needOperElements[0]->row, panel().curLevel->needOperElements[0]->colume}});
        EXPECT_EQ(Stroke(), 1);
        EXPECT_TRUE(panel().OnBackPrevious()) << "in every level";
        EXPECT_EQ(Stroke(), 0);
        Sow();
        stage.Step(0.25f, 30);
    }
    // The card is finished once, after its last field, not once for each.
    EXPECT_EQ(won, 1);
    EXPECT_EQ(panel().curStep, 4) << "one stroke for each field; what never reached a second bed is none";
}

TEST_F(ConnectRoom, IsDrawnWithKeysAndGamepad) {
    auto press = [&](auto device, const char* name) {
        device.Press(name);
        stage.Step(0.01f);
        device.Release(name);
        stage.Step(0.05f, 4);
    };
    // `won` isn't reset between the two rounds, hence 1 and then 2.
    for (bool byPad : {false, true}) {
        stage.Open("One field");
        auto go = [&](const char* key, const char* button) {
            byPad ? press(TestButtons(stage.Pad()), button) : press(stage.Keyboard(), key);
        };
        go("rightArrow", "dpad/right");  // wakes the keys: the nearest bed is selected
        // The walk below needs a known start, whichever bed the first key has selected.
        QvTool::QvExtension::SetToSelection(Ref(Place(3, 1)));
        go("enter", "buttonSouth");
        EXPECT_EQ(Stroke(), 1);
        // Up twice from (3,1) reaches (1,1), right twice reaches (1,3): with the start, five beds.
        for (int i = 0; i < 2; i++) go("upArrow", "dpad/up");
        for (int i = 0; i < 2; i++) go("rightArrow", "dpad/right");
        EXPECT_EQ(Stroke(), 5);
        go("enter", "buttonSouth");
        stage.Step(0.25f, 50);
        EXPECT_EQ(won, 1 + byPad);
    }
}

TEST_F(ConnectRoom, KeepsAStrokeWhileTheHelpIsRead) {
    stage.Open("One field");
    Begin({{3, 1}, {2, 1}});
    // The first key opens the help and the second closes it; neither may wipe or lengthen the
    // stroke.
    for (auto* key : {"g", "escape"}) {
        stage.Keyboard().Press(key);
        stage.Step(0.01f);
        stage.Keyboard().Release(key);
        stage.Step(0.25f, 4);
    }
    EXPECT_EQ(Stroke(), 2);
}

TEST_F(ConnectRoom, LetsKeysAndGamepadConfirmTheHelp) {
    stage.Open("One field");
    auto press = [&](auto device, const char* name) {
        device.Press(name);
        stage.Step(0.01f);
        device.Release(name);
        stage.Step(0.25f, 4);
    };
    auto pad = TestButtons(stage.Pad());
    // The device that opens the help changes from round to round, while the gamepad confirms it in
    // both.
    const std::pair<TestButtons, const char*> hands[] = {{stage.Keyboard(), "g"}, {pad, "select"}};
    for (auto& [device, help] : hands) {
        press(device, help);
        EXPECT_TRUE(PuzzleHelpPanel::IsShowing);
        press(pad, "buttonSouth");  // also by somebody who only now takes up the gamepad
        EXPECT_FALSE(PuzzleHelpPanel::IsShowing) << help;
    }
}

TEST_F(ConnectRoom, ObeysTheFingerThatDraws) {
    stage.Open("One field");
    auto at = [&](int row, int colume) { return Place(row, colume).object().Position().xy(); };
    auto first = stage.Touch(0), second = stage.Touch(1);
    first.Press(at(3, 1));
    stage.Step(0.01f);
    for (int row : {2, 1}) first.Move(at(row, 1)), stage.Step(0.01f, 2);
    EXPECT_EQ(Stroke(), 3);
    // (1,3) is a bed, but not beside (1,1), where the first finger rests. A panel that listened to
    // both fingers could end the stroke or begin another here.
    second.Press(at(1, 3));
    stage.Step(0.01f, 2);
    second.Release(at(1, 3));
    stage.Step(0.01f, 2);
    EXPECT_EQ(Stroke(), 3);
}

TEST(Connect, DrawsWaysByChance) {
    SObj_Connect field;
    field.row = field.colume = 4;
    std::set<std::string> fields;
    for (int i = 0; i < 40; i++) {
        field.DrawRandomMap();
        auto& way = field.needOperElements;
        // These are the bounds that a field has unless rangeTargetMin and rangeTargetMax are set.
        EXPECT_TRUE(way.size() >= 3 && way.size() <= 6) << way.size();
        std::string places;
        for (std::size_t k = 0; k < way.size(); places += way[k++]->ToLog2())
            EXPECT_TRUE(k == 0 || way[k]->IsAround(*way[k - 1]));
        fields.insert(places);
    }
    // Chance may repeat a way, so the set needs only more than half of the forty draws to differ.
    EXPECT_GT(fields.size(), 20u);
    // One row of four places can't hold nine beds. Drawing must still come to an end, with at most
    // four.
    field.row = 1, field.rangeTargetMin = field.rangeTargetMax = 9;
    field.DrawRandomMap();  // no way is that long
    EXPECT_LE(field.needOperCount(), 4);
}

/// Rows and columns that show, for a field of so many.
TEST_F(ConnectRoom, SurroundsSmallFieldsWithLand) {
    stage.Open("One field");
    // Each side is filled up to five: 5 by 3 shows as 5 by 5, while 6 by 7 stays as it is.
    for (auto [rows, columes, shownRows, shownColumes] :
         {std::array{3, 3, 5, 5}, {4, 4, 5, 5}, {5, 3, 5, 5}, {6, 7, 6, 7}}) {
        auto field = std::make_shared<SObj_Connect>();
        field->row = rows, field->colume = columes;
        panel().LoadLevel(field);
        EXPECT_EQ(panel().itemPool.rows, shownRows);
        EXPECT_EQ(panel().itemPool.columes, shownColumes);
        EXPECT_EQ(panel().gridLayout->columns, shownColumes);
    }
}
