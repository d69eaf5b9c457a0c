/*
 * Checks what runs later than the call that asked for it: routines that wait, launched routines,
 * calls by name, posted work and events. Time moves only when a test calls Stage::Step, so each
 * result can be tied to a frame. Witness notes what happens to its object, and Take returns those
 * notes and starts afresh, which is why some tests call it just to drop earlier ones.
 */
#include "engine/data/log_events.h"
#include "engine/time/launch.h"
#include "engine/time/posted.h"
#include "tests/engine/witness.h"
#include "tests/stage.h"

using engine::now, engine::world;

static const char* lamp = R"([{"name": "Lamp", "parts": ["Witness"]}])";

struct WaitCase {
    const char* what;
    engine::Wait (*wait)();
    std::vector<engine::Deltas> frames;
    int overIn;  // the frame in which the routine goes on
};

TEST(Routines, WaitOnTheRightClock) {
    using engine::Deltas;
    // The first number is the scaled time and the last the real time. Each constant stops one of
    // them, to show that Seconds and RealSeconds do not read the same clock: with these frames
    // RealSeconds(0.5) gains 0.25, 0 and 0.25 and is over in frame 3.
    const Deltas pausedScaled{0, 0.25f, 0.25f}, noReal{0.25f, 0.25f, 0};
    const WaitCase cases[] = {
        {"next frame", [] { return NextFrame(); }, {0.25f}, 1},
        {"end of frame", [] { return EndOfFrame(); }, {0.25f}, 1},
        {"half a second", [] { return Seconds(0.5f); }, {0.25f, 0.25f, 0.25f}, 2},
        {"scaled time stands still", [] { return Seconds(0.25f); }, {pausedScaled, pausedScaled, 0.25f}, 3},
        {"real time goes on", [] { return RealSeconds(0.5f); }, {pausedScaled, noReal, pausedScaled}, 3},
        {"no seconds wait for the next frame", [] { return Seconds(0); }, {0.25f}, 1},
        {"a condition", [] { return Until([] { return now.frame >= 3; }); }, {0.25f, 0.25f, 0.25f}, 3},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        Stage stage(lamp);
        int over = 0, launchedOver = 0;
        // A coroutine made from a lambda reads its captures from the lambda itself, so wait must
        // stay alive while its routines run. The frame is written through a parameter, as the two
        // routines have separate results.
        auto wait = [&one](int& in) -> Routine {
            co_await one.wait();
            in = int(now.frame);
        };
        stage.Get<Witness>("Lamp").Start(wait(over));
        engine::Launch(wait(launchedOver));
        for (auto& deltas : one.frames) stage.Step(deltas);
        EXPECT_EQ(over, one.overIn);
        EXPECT_EQ(launchedOver, one.overIn);
    }
}

// The second EndOfFrame begins at the end of frame 1 and must hold until the end of frame 2, or
// both would finish in one frame. The fourth step shows that nothing more follows.
TEST(Routines, AWaitIsNeverOverInTheMomentInWhichItBegan) {
    Stage stage(lamp);
    std::string log;
    stage.Get<Witness>("Lamp").Start([&]() -> Routine {
        for (int i = 0; i < 2; i++) {
            co_await EndOfFrame();
            log += "end " + std::to_string(now.frame) + " ";
        }
        co_await NextFrame();
        log += "next " + std::to_string(now.frame);
    });
    stage.Step(0.25f, 4);
    EXPECT_EQ(log, "end 1 end 2 next 3");
}

TEST(Routines, EndWithTheObjectButNotWithTheComponentsSwitch) {
    Stage stage(lamp);
    auto& witness = stage.Get<Witness>("Lamp");
    std::string log;
    auto start = [&](std::string name) {
        witness.Start([&log, name]() -> Routine {
            co_await NextFrame();
            log += name;
        });
    };
    start("a");
    // Disabling the component leaves its routines running; only deactivating the object, as below,
    // ends them.
    witness.SetEnabled(false);
    stage.Step();
    EXPECT_EQ(log, "a");

    start("b");
    stage["Lamp"].SetActive(false);
    stage["Lamp"].SetActive(true);  // in the same frame: what was running stays ended
    stage.Step();
    EXPECT_EQ(log, "a");

    stage["Lamp"].SetActive(false);
    start("c");  // not on an inactive object
    stage["Lamp"].SetActive(true);
    stage.Step();
    EXPECT_EQ(log, "a");
}

TEST(Routines, AnErrorEndsOnlyTheOneThatMadeIt) {
    Stage stage(lamp);
    auto& witness = stage.Get<Witness>("Lamp");
    int steps = 0;
    witness.Start([]() -> Routine {
        co_await NextFrame();
        (void)std::vector<int>().at(3);
    });
    witness.Start([&]() -> Routine {
        // The inner routine runs at once up to its first wait, so steps is 1 before any frame has
        // passed. In the next frame it adds 1 and the outer one goes on in that same frame and
        // adds 10, which makes 12.
        co_await [](int& count) -> Routine {
            count++;
            co_await NextFrame();
            count++;
        }(steps);
        steps += 10;
    });
    EXPECT_EQ(steps, 1);
    stage.Step();
    EXPECT_EQ(steps, 12);
    auto errors = stage.TakeErrors();
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].starts_with("IndexOutOfRangeException"));
}

TEST(Launchers, CallStillAfterTheirOwnerIsGone) {
    Stage stage(lamp);
    int called = 0;
    // Launch is given no object, so destroying the lamp cannot end the routine. The counter comes
    // in as a parameter because a capture would be lost with the temporary lambda at the end of
    // this statement.
    engine::Launch([](int& count) -> Routine {
        co_await NextFrame();
        co_await NextFrame();
        count++;
    }(called));
    world.Destroy(stage["Lamp"]);
    stage.Step();
    EXPECT_EQ(called, 0);
    stage.Step();
    EXPECT_EQ(called, 1);
}

TEST(Calls, ByNameAfterSecondsSurviveDeactivationAndCanBeCancelled) {
    Stage stage(lamp);
    auto& witness = stage.Get<Witness>("Lamp");
    stage.Step();
    engine::CallLater(witness, "Ring", 0.5f);
    engine::CallLater(witness, "Nothing", 0.5f);
    engine::CancelCalls(witness, "Nothing");
    // Unlike a routine, a call that is already waiting still comes when its object is inactive:
    // half a second is two steps of 0.25.
    stage["Lamp"].SetActive(false);
    Witness::Take();
    stage.Step(0.25f);
    EXPECT_EQ(Witness::Take(), "");
    stage.Step(0.25f);
    EXPECT_EQ(Witness::Take(), "Lamp ring");

    Object& bell = world.Copy(stage["Lamp"]);
    bell.name = "Bell";
    // Both calls fall due within the one step of 0.25. The bell's was made later but is due at
    // 0.1, so it comes before the lamp's at 0.2.
    engine::CallLater(witness, "Ring", 0.2f);
    engine::CallLater(*bell.Get<Witness>(), "Ring", 0.1f);
    stage.Step(0.25f);
    EXPECT_EQ(Witness::Take(), "Bell ring, Lamp ring");  // in the order of their times, even in one frame
}

TEST(Calls, PostedRunInTheNextFrame) {
    Stage stage(R"([{"name": "Lamp", "parts": [{"Witness": {"doing": "first: post"}}]}])");
    Witness::Take();
    stage.Step();
    EXPECT_EQ(Witness::Take(), "Lamp first, Lamp update, Lamp late");
    stage.Step();
    // Posted work runs ahead of the updates of the next frame, and only once.
    EXPECT_EQ(Witness::Take(), "Lamp posted, Lamp update, Lamp late");
}

// Raise(1) calls a, which removes itself and c, adds d and raises 2. That inner raise finds b and
// d, giving b2 and d2. Back in the outer one, b gets 1, c is skipped because it was removed, and d
// is skipped because it came after the raise began.
TEST(Events, TellThoseWhoListenedWhenTheRaiseBegan) {
    Stage stage(lamp);
    auto& witness = stage.Get<Witness>("Lamp");
    Event<int> event;
    std::string log;
    int first = 0, third = 0;
    // The listener captures first and third by reference, since their numbers are known only once
    // Add has returned.
    first = event.Add(witness, [&](int n) {
        log += "a" + std::to_string(n);
        event.Remove(first);
        event.Remove(third);
        event.Add(witness, [&](int m) { log += "d" + std::to_string(m); });
        if (n == 1) event.Raise(2);
    });
    event.Add(witness, [&](int n) { log += "b" + std::to_string(n); });
    third = event.Add(witness, [&](int n) { log += "c" + std::to_string(n); });
    event.Raise(1);
    EXPECT_EQ(log, "a1b2d2b1");
    world.Destroy(stage["Lamp"]);
    event.Raise(3);
    EXPECT_EQ(log, "a1b2d2b1");
}

TEST(Events, ThatAreNeverRaisedLetGoOfWhoHasGone) {
    Stage stage;
    Event<> newYear;
    auto held = std::make_shared<int>();
    for (int scene = 0; scene < 1000; scene++) {
        auto& guest = world.NewObject("Guest");
        newYear.Add(guest, [held] {});
        world.Destroy(guest);
    }
    // Each listener holds a share of held, so the count shows how many are still kept. Without
    // clearing out those whose owner is gone, it would be 1001.
    EXPECT_LT(held.use_count(), 10);
}

// The answer is passed by reference and each listener overwrites it, so the last one added
// decides. With no listeners the starting value stands.
TEST(Events, ThatAskTakeTheLastAnswer) {
    Stage stage;
    Event<int, bool&> mayDrop;
    auto ask = [&] {
        bool answer = true;
        mayDrop.Raise(1, answer);
        return answer;
    };
    EXPECT_TRUE(ask());
    mayDrop.Add({}, [](int, bool& answer) { answer = false; });
    EXPECT_FALSE(ask());
    mayDrop.Add({}, [](int, bool& answer) { answer = true; });
    EXPECT_TRUE(ask());
}

// The failure of a log listener must be reported itself without calling that listener in an
// endless circle, and LogInfo must return to its caller.
TEST(Log, OutlivesAListenerThatAlwaysFails) {
    Stage stage;
    engine::logged.Add({}, [](auto&) { throw std::runtime_error("the listener is broken"); });
    engine::LogInfo("hello");
    EXPECT_FALSE(stage.TakeErrors().empty());
}
