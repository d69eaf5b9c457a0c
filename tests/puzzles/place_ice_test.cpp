/*
 * Proves the falling-block levels in two ways: by dropping a level's blocks one after another onto
 * its floors with only the physics running, and by playing the game in a scene frame by frame. The
 * play goes through Cellar, which opens a game by its opener and steps the clock; Drop then moves
 * the hanging block sideways, lets go and waits. The controller is reached through one instance
 * and the kept towers through PuzzleData, so both carry state between the steps of a test. A block
 * must hang before Drop or Block is called, as both dereference curPlaceItem.
 */
#include "puzzles/place_ice.h"

#include "puzzles/ice_works.h"
#include "tests/puzzles/levels.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;
using engine::Vec2;

/// The cellar, played by the window's own clock.
struct Cellar : PuzzleRoom {
    // Four frames pass before the opener is looked up and clicked.
    explicit Cellar(const std::string& game) : PuzzleRoom("puzzles/PlaceIce") {
        Step(frame, 4);
        Open(game);
    }
    // A power of two, so sums of frames stay exact in a float.
    static constexpr float frame = 1 / 64.0f;
    void Open(const std::string& game) {
        Get<PuzzleOpener>(game).OnPointerClick();
        Wait(1.2f);
    }
    // Cuts down to whole frames: 1.2 s is 76.8 frames, so 76 run, and 0.1 s is 6 frames. Anything
    // shorter than a frame doesn't wait at all.
    void Wait(float seconds) { Step(frame, int(seconds / frame)); }
    PlaceIceCtrl& Panel() const { return *PlaceIceCtrl::instance(); }
    Vec2 Block() const { return Panel().Place(Panel().curPlaceItem->object()); }
    /// Until the next one hangs, or nothing more comes.
    void Drop(float x) {
        auto& panel = Panel();
        auto& block = panel.curPlaceItem->object();
        // The height is kept and x alone changes. Both are in the coordinates of parentGamePlay,
        // so they go through ToScene before they are set.
        block.SetPosition(panel.parentGamePlay->ToScene({x, panel.Place(block).y}));
        panel.OnClickToPlaceCurrent();
        // Gives the fall 12 frames to begin; were IsFalling still false, the loop below would end
        // at once.
        Wait(0.2f);
        // At most 130 times 6 frames, about 12.2 s. That is longer than the ten seconds after
        // which a restless block is taken anyway, so such a block ends the loop too.
        for (int i = 0; i < 130 && panel.IsFalling(); i++) Wait(0.1f);
        Wait(1.5f);
    }
};

/// The floor and the blocks of a level as they fall, without a window around them.
static std::string Topples(SObj_PlaceIceLevel& level, Object& floor, const std::vector<float>& beside) {
    auto blocks = engine::LoadTemplate("puzzles/place_ice/panel.template")->Get<PlaceIceCtrl>()->tableItemData;
    auto& cellar = engine::world.NewObject("Cellar");
    cellar.Add<engine::Canvas>();
    cellar.Add<engine::UIRect>();
    QvTools::AddGameObj(cellar, floor);
    std::string wrong;
    // The highest point so far, in the cellar's coordinates. It starts above the floor's middle
    // and can only rise.
    float top = 60;
    // A fault ends the loop rather than returning, so the cellar below is destroyed in that case,
    // too.
    for (std::size_t i = 0; i < level.itemIds.size() && wrong.empty(); i++) {
        auto row = blocks.First(&PlaceIceItemData::sprite, level.itemIds[i]);
        auto block = QvTools::AddChild(Ref<Object>(cellar), row.blockTemplate);
        // The offsets are used in turn: with {20, -20} the first and third block land 20 to the
        // right and the second 20 to the left. Starting 300 above the top keeps a new block clear
        // of the pile.
        block->object().SetLocalPosition({level.places[i] + beside[i % beside.size()], top + 300});
        auto& body = *block->rigidbody2;
        body.isStatic = false;
        // Up to 500 steps of 0.02 s, that is ten seconds. Rest means 25 slow steps in a row, half
        // a second.
        for (int step = 0, still = 0; step < 500 && still < 25; step++) {
            engine::MoveBodies(0.02f);
            engine::ShowBodies(1);
            // One quick step sets the count back to nothing, so a block that halts for a moment at
            // the turn of a wobble doesn't pass as resting.
            still = Length(body.velocity) < 0.01f ? still + 1 : 0;
        }
        if (block->object().LocalPosition().y < -60) wrong = fmt::format("block {} falls beside the floor", i + 1);
        // Comes second on purpose of order: where both hold, as for a block still falling past the
        // floor, this message is the one returned.
        if (Length(body.velocity) >= 0.01f) wrong = fmt::format("block {} never rests", i + 1);
        // Fixed from here on, so later blocks meet an unmoving pile and can't push it over.
        body.isStatic = true;
        top = std::max(top, cellar.ToLocal(block->collder2->Bounds().High()).y);
    }
    engine::world.Destroy(cellar);
    return wrong;
}

// Called while the program's statics are initialised. The lambda names the first thing wrong with
// a level.
static const bool UNNAMED = ProveLevels<SObj_PlaceIceLevel>([](SObj_PlaceIceLevel& level) -> std::string {
    // Has to come first, since Topples reads places[i] for every block in itemIds.
    if (level.places.size() != level.itemIds.size()) return "there isn't a place for each block";
    if (level.lifeCount < 2) return "one mistake ends it";
    // A copy with every place in the middle. If its blocks stayed up on some floor, the player
    // could win there by letting go without moving anything.
    auto untouched = level;
    untouched.places.assign(level.places.size(), 0);
    for (auto& floor : level.prbScenes)
        if (Topples(untouched, *floor, {0}).empty()) return floor->name + ": no block has to be moved";
    // The right places must forgive 20 to either side, both with all blocks off the same way and
    // with neighbours off in opposite ways. The message gives the first offset only, so {20, -20}
    // is reported as 20.
    for (auto& floor : level.prbScenes)
        for (auto& beside : std::vector<std::vector<float>>{{0}, {20}, {-20}, {20, -20}, {-20, 20}})
            if (auto wrong = Topples(level, *floor, beside); !wrong.empty())
                return fmt::format("{}: {} where it lands {} beside its place", floor->name, wrong, beside[0]);
    return "";
});

TEST(IceCellar, CountsWhatLiesStill) {
    Cellar room("One tower");
    auto& panel = room.Panel();
    // Measured anew at each call, from the first block that was laid.
    auto top = [&] {
        auto bounds = panel.parentPlacedItems->Children()[0]->Get<engine::Collider>()->Bounds();
        return panel.parentGamePlay->ToLocal(bounds.High()).y;
    };
    EXPECT_NEAR(room.Block().y, panel.Place(*panel.defaultCreatePos).y, 0.1f);
    // At -130 the blocks of this level stay up; 320 further down is past the floor's edge.
    room.Drop(-130);
    EXPECT_EQ(panel.txtLevelProgress->text, "1/3");
    // The next block hangs 300 above the pile, less a tenth for rounding.
    EXPECT_GE(room.Block().y, top() + 299.9f);

    auto livesSeen = [&] {
        return std::ranges::count_if(panel.lives->object().GetAllBelow<QvTool::SignalLight>(),
                                     [](auto& light) { return light->object().Child("Left")->Active(); });
    };
    EXPECT_EQ(livesSeen(), 3);
    // A miss costs a life and brings the same block back, so the name stays the same while the
    // lights go out.
    for (int left : {2, 1}) {
        room.Drop(320);  // beside the floor: the same one again
        EXPECT_EQ(panel.lifeCount, left);
        EXPECT_EQ(livesSeen(), left);
        EXPECT_EQ(panel.curPlaceItem->object().name, "place_ice/fish");
    }
    room.Drop(320);
    EXPECT_TRUE(panel.goFailed->ActiveInScene());
    // Remembered to show that a restart keeps the floor instead of choosing another.
    auto floor = panel.parentLevelScene->Children()[0]->name;
    // The first failure is already behind us. Each turn restarts with full lives and misses three
    // times, and Skip must stay hidden until the third failure is complete.
    for (int failure = 2; failure <= 3; failure++) {
        EXPECT_FALSE(room["Skip"].ActiveInScene());
        room.Get<engine::Button>("Restart").Press();
        room.Wait(1.2f);
        EXPECT_FALSE(panel.goFailed->ActiveInScene());
        EXPECT_EQ(livesSeen(), 3);
        EXPECT_EQ(panel.parentLevelScene->Children()[0]->name, floor);
        for (int i = 0; i < 3; i++) room.Drop(320);
    }
    EXPECT_TRUE(room["Skip"].ActiveInScene());

    room.Get<engine::Button>("Restart").Press();
    room.Wait(1.2f);
    for (int i = 0; i < 3; i++) room.Drop(-130);
    EXPECT_TRUE(panel.doFinished());
}

TEST(IceCellar, TakesABlockThatNeverRestsAfterTenSeconds) {
    Cellar room("One tower");
    auto& panel = room.Panel();
    panel.OnClickToPlaceCurrent();
    float seconds = 0;
    // Turns of 6 frames, 0.09375 s each. The first second passes whatever IsFalling says, and 15 s
    // bound the loop should the block never be taken.
    for (; seconds < 15 && (panel.IsFalling() || seconds < 1); seconds += 6 * room.frame) {
        // Spin and speed are renewed at each turn and the block is put back in the middle, so it
        // neither comes to rest nor drops out of sight.
        if (panel.curPlaceItem)
            panel.curPlaceItem->rigidbody2->spin = 1, panel.curPlaceItem->rigidbody2->velocity.x += 3;
        if (panel.curPlaceItem) panel.curPlaceItem->object().SetPosition(panel.parentGamePlay->Position());
        room.Step(room.frame, 6);
    }
    // The tolerance covers about four turns of the loop.
    EXPECT_NEAR(seconds, 10, 0.4f);
}

TEST(IceCellar, LeavesTheStepsAsItFoundThem) {
    Cellar room("One tower");
    EXPECT_EQ(engine::physicsSteps, engine::PhysicsSteps::Fixed);
    room.Panel().OnClickToPlaceCurrent();
    room.Wait(0.2f);
    // Hiding has to hand the physics steps back even though a block is still falling, and the next
    // visit must not inherit that fall.
    room.Panel().HidePanel();  // in mid-air
    room.Wait(1);
    EXPECT_EQ(engine::physicsSteps, engine::PhysicsSteps::ByScript);
    room.Open("One tower");
    room.Wait(1);
    EXPECT_EQ(room.Panel().mState, PlaceIceCtrl::State::Ready);
    EXPECT_EQ(room.Panel().txtLevelProgress->text, "0/3");
}

TEST(IceCellar, DrawsTwoLevelsThatDiffer) {
    Cellar room("Any towers");
    // Five visits, so that one lucky draw doesn't pass for a rule.
    for (int visit = 0; visit < 5; visit++) {
        auto& drawn = room.Panel().levels;
        // Asserted, because both levels are indexed next.
        ASSERT_EQ(drawn.size(), 2u);
        EXPECT_NE(drawn[0]->itemIds, drawn[1]->itemIds);
        room.Panel().HidePanel();
        room.Wait(1);
        room.Open("Any towers");
    }
}

TEST(IceCellar, DropsABlockByTheButtonThatConfirms) {
    for (auto family : {engine::GamepadFamily::XBox, engine::GamepadFamily::PlayStation, engine::GamepadFamily::Switch})
        for (auto* game : {"One tower", "Own towers"}) {
            Cellar room(game);
            GameInput::GameInputManager::Load();
            auto pad = room.Pad(family);
            // Down for two frames and up for two, so the game has frames in which to see both
            // changes.
            auto press = [&](const char* button) {
                pad.Press(button);
                room.Step(room.frame, 2);
                pad.Release(button);
                room.Step(room.frame, 2);
            };
            press("leftShoulder");  // he takes it up
            room.Wait(0.5f);
            // In free mode no block hangs until a tower is being edited.
            if (room.Panel().IsFreeMode()) room.Panel().works->OnClickEdit();
            room.Wait(1);
            ASSERT_TRUE(room.Panel().curPlaceItem) << game;
            // On Switch the right-hand button confirms, on the other two the lower one.
            press(family == engine::GamepadFamily::Switch ? "buttonEast" : "buttonSouth");
            EXPECT_TRUE(room.Panel().IsFalling()) << game;
            // The same press mustn't close the panel as well.
            EXPECT_TRUE(room.Panel().IsOn());
        }
}

TEST(OwnTowers, ChangeNothingWhileTheyAreAskedAbout) {
    Cellar room("Own towers");
    auto& panel = room.Panel();
    // A reference to the kept list itself, so later changes by the game show up here.
    auto& texts = *PuzzleData::instance().PlaceIceData;
    auto choose = [&](int block) {
        panel.OnClickScrollItem(panel.tableItemData[block].sprite);
        room.Wait(0.6f);
    };
    auto pad = room.Pad();
    pad.Press("leftShoulder"), room.Step(Cellar::frame, 2);
    pad.Release("leftShoulder"), room.Wait(0.5f);
    room.Get<PlaceIceFreeMaps>("Towers").OnClickEdit();
    room.Wait(0.5f);
    choose(1), room.Drop(0);
    choose(4), room.Drop(0);
    panel.OnInputClose();
    room.Wait(1);
    panel.OnInputClose();  // he stays
    room.Wait(1);
    EXPECT_FALSE(panel.curPlaceItem) << "nobody has asked for it";
    // Takes back the second block, so the feather alone is left.
    panel.OnClickUndo();
    room.Step(Cellar::frame);
    EXPECT_EQ(panel.parentPlacedItems->Children().size(), 1u);
    choose(0);
    panel.OnInputClose();
    room.Wait(1);
    panel.OnInputClose();
    room.Wait(1);
    EXPECT_TRUE(panel.curPlaceItem) << "it still hangs there";

    panel.HidePanel();  // whatever ends the game at the table
    room.Wait(1);
    // Hiding writes nothing yet; the unfinished tower turns up in the list once the game is opened
    // again.
    EXPECT_TRUE(texts.empty());
    room.Open("Own towers");
    ASSERT_EQ(texts.size(), 1u);
    EXPECT_TRUE(texts[0].starts_with("place_ice/feather@")) << texts[0];
    // Blocks are parted by '|', so a text without one holds a single block.
    EXPECT_EQ(texts[0].find('|'), std::string::npos) << "what hung was never laid";
    EXPECT_EQ(panel.works->shelf->GetItems().size(), 2u);
}

TEST(OwnTowers, CanBeTakenBackAfterABlockHasFallen) {
    Cellar room("Own towers");
    auto& panel = room.Panel();
    panel.works->OnClickEdit();
    room.Wait(0.5f);
    // The first lands and the second misses. The miss must neither add to the tower nor take away
    // the chance to undo what was laid before it.
    for (float x : {0, 320}) {
        panel.OnClickScrollItem(panel.tableItemData[0].sprite);
        room.Wait(0.6f);
        room.Drop(x);
        EXPECT_EQ(panel.parentPlacedItems->Children().size(), 1u) << x;
        EXPECT_TRUE(panel.goBtnUndo->Active()) << x;
    }
    panel.OnClickUndo();
    // One frame for the removal to show among the children.
    room.Step(room.frame);
    EXPECT_TRUE(panel.parentPlacedItems->Children().empty());
}

TEST(OwnTowers, AreKeptAsTheyStand) {
    Cellar room("Own towers");
    auto& panel = room.Panel();
    auto& works = room.Get<PlaceIceFreeMaps>("Towers");
    auto& texts = *PuzzleData::instance().PlaceIceData;
    auto choose = [&](int block) {
        panel.OnClickScrollItem(panel.tableItemData[block].sprite);
        room.Wait(0.6f);
    };
    works.OnClickEdit();
    room.Wait(0.5f);
    auto& save = *panel.goSaveTarget;
    EXPECT_FALSE(save.Active());
    for (int block : {1, 4, 0}) choose(block), room.Drop(0);
    EXPECT_TRUE(save.Active());
    EXPECT_EQ(panel.parentPlacedItems->Children().size(), 3u);
    choose(2);
    EXPECT_FALSE(save.Active());
    // Called directly, past the hidden button, so the method has to refuse by itself.
    works.OnClickSave();  // not while one hangs
    EXPECT_TRUE(texts.empty());
    panel.OnClickToPlaceCurrent();
    room.Wait(0.2f);
    panel.OnInputClose();  // nor is it counted once it falls and the player leaves
    room.Wait(1);
    room.Get<QvSystem::UICommonPopupPanel>("Keep it").OnClickOK();
    room.Wait(1);
    ASSERT_EQ(texts.size(), 1u);
    auto written = texts[0];
    // Two bars mean three blocks: the fourth was in the air and is left out.
    EXPECT_EQ(std::ranges::count(written, '|'), 2);
    EXPECT_TRUE(written.starts_with("place_ice/feather@0.00@")) << written;

    works.OnClickEdit();
    room.Wait(0.5f);
    EXPECT_FALSE(save.Active());
    works.OnClickSave();
    EXPECT_EQ(texts[0], written);  // nobody has touched it
    room.Wait(1);
    // Puts one berry where a new block would hang, in the middle, so the next has to be hung to
    // the side.
    texts[0] = "place_ice/berry@0.00@290.00@0.00";
    works.OnClickEdit();
    room.Wait(0.5f);
    choose(0);
    ASSERT_TRUE(panel.curPlaceItem) << "there is room beside it";
    float beside = room.Block().x;
    EXPECT_GT(std::abs(beside), 50);
    panel.OnBeginDragMove(panel.parentGamePlay->ToScene(room.Block()).xy());
    // If it hangs at 60, a pull to 30 would overlap the berry and leaves it at 60. A pull to -30
    // crosses the middle and sets it at the first free place there, -60.
    panel.OnDragMove(panel.parentGamePlay->ToScene({beside / 2, 0}).xy());
    EXPECT_EQ(room.Block().x, beside) << "it isn't moved into the ice";
    panel.OnDragMove(panel.parentGamePlay->ToScene({-beside / 2, 0}).xy());
    EXPECT_NEAR(room.Block().x, -beside, 1) << "but over it";
    panel.OnInputClose();
    room.Wait(1);
    texts[0] = "place_ice/berry@-400.00@290.00@0.00";
    // Together with the first, 17 berries from -400 to 400, one every 50, leave no gap.
    for (int x = -350; x <= 400; x += 50) texts[0] += fmt::format("|place_ice/berry@{}.00@290.00@0.00", x);
    works.OnClickEdit();
    room.Wait(0.5f);
    choose(0);
    EXPECT_FALSE(panel.curPlaceItem) << "there is no room for it";
    panel.OnInputClose();
    room.Wait(1);
    panel.OnInputClose();
    room.Wait(1);
    EXPECT_FALSE(panel.IsOn());
}
