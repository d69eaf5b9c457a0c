/*
 * Runs a single frame in which a key, physics, posted work, routines, an animation event and a
 * destruction all fall due, and compares the order in which they leave their mark. Everything
 * writes to the shared Witness log, so one string shows the whole sequence.
 */
#include "engine/frame.h"

#include "engine/input/actions.h"
#include "engine/time/launch.h"
#include "engine/time/posted.h"
#include "tests/content.h"
#include "tests/engine/witness.h"
#include "tests/stage.h"

TEST(Frame, TakesItsStepsInOrder) {
    Content content{{"clips/nod.clip.json", R"({"length": 1, "events": [{"time": 0, "call": "Ring"}]})"},
                    {"keys.asset.json", R"({"engine.ActionAsset": {"maps": [{"name": "Keys", "actions": [["Jump"]],
                                                "bindings": [["Jump", ["<Keyboard>/space"]]]}]}})"}};
    Stage stage(R"([{"name": "Lamp", "parts": [{"Witness": {"notesPhysics": true}},
                                               {"engine.Animator": {"states": ["nod"]}}]}])");
    auto& lamp = stage.Get<Witness>("Lamp");
    auto note = [](const char* what) { Witness::log += std::string(", ") + what; };
    auto keys = engine::Load<engine::ActionAsset>("keys");
    keys->Enable();
    (*keys)["Keys"]["Jump"].performed.Add(lamp, [&](auto&) { note("key"); });
    stage.Keyboard().Press("space");
    engine::Post([&] { note("posted"); });
    // The note is passed as a parameter because a coroutine keeps its parameters, while captures
    // would die with this temporary lambda before the next frame.
    engine::Launch([](auto say) -> Routine {
        co_await NextFrame();
        say("launched");
    }(note));
    lamp.Start([&]() -> Routine {
        co_await NextFrame();
        note("routine");
        co_await EndOfFrame();
        note("end of frame");
    });
    // A delay of 0 still lets Lamp live through the frame; it goes after the end-of-frame routine.
    engine::world.DestroyAfter(stage["Lamp"], 0);
    Witness::Take();
    stage.Step(0.03f);
    EXPECT_EQ(Witness::Take(),
              "Lamp first, key, Lamp physics, posted, launched, Lamp update, routine, Lamp ring, Lamp late, "
              "end of frame, Lamp disable, Lamp destroy");
}
