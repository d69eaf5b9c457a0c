/*
 * Checks when, and how often, a callback reaches whoever waits for an animation to end. Each test
 * builds its own door, starts or joins an animation through one of the two listener classes, and
 * steps the stage by quarters of a second while a counter in the fixture goes up. Playing the same
 * clip of one second is told on frame 5 by the state listener and on frame 4 by the clip listener,
 * so the two can't be swapped freely.
 */
#include "presentation/animation_ends.h"

#include "tests/content.h"
#include "tests/stage.h"

using engine::Animator;
using QvTool::AnimatorClipFinishEventListener, QvTool::AnimatorStateFinishEventListener;

// A base of its own, listed before Stage: bases are built in that order, and the clips must exist
// when the stage loads its scene.
struct DoorClips {
    Content content{{"clips/swing.clip.json", R"({"length": 1, "loop": true})"},
                    {"clips/open.clip.json", R"({"length": 1})"}};
};

/// A door that swings by itself until somebody opens it.
struct HouseWithADoor : DoorClips, Stage {
    HouseWithADoor() : Stage(Scene()) { Step(0.0f); }
    // Static, because it is called to build the Stage base, before the members exist.
    static std::string Scene() {
        return R"([{"name": "Door", "parts": [{"engine.Animator": {"states": ["swing", "open", {"name": "Slam", "clip": "open",
            "next": [{"to": "swing"}]}]}}]}])";
    }
    Ref<Animator> door = Get<Animator>("Door");
    int calls = 0;
    std::function<void()> count = [this] { calls++; };
    /// How many frames of a quarter of a second it takes until somebody is called back.
    int Frames() {
        // Starts from zero, so callbacks of earlier steps don't count. A result of 0 means that 19
        // frames went by without any.
        calls = 0;
        for (int frame = 1; frame < 20; frame++) {
            Step();
            if (calls) return frame;
        }
        return 0;
    }
    std::size_t Listeners() const { return (*this)["Door"].GetAll<QvTool::AnimatorEventListener>().size(); }
};

TEST(AnimationEnds, AreToldOnce) {
    using States = AnimatorStateFinishEventListener;
    using Clips = AnimatorClipFinishEventListener;
    struct Case {
        const char* name;
        std::function<void(HouseWithADoor&)> ask;
        int frames;
    };
    for (auto& [name, ask, frames] : std::initializer_list<Case>{
             {"an end", [](auto& h) { States::Play(h.door, "open", 0, 0, h.count); }, 5},
             {"followed by another state", [](auto& h) { States::Play(h.door, "Slam", 0, 0, h.count); }, 5},
             {"a full round", [](auto& h) { States::AddFinishEventToCurrentState(h.door, h.count); }, 6},
             {"faded into a loop",
              [](auto& h) { h.door->Play("open"), States::CrossFade(h.door, "swing", 0.5f, h.count); }, 5},
             {"a clip's end", [](auto& h) { Clips::QvPlay(h.door, "open", 0, h.count); }, 4},
             {"the next end of a loop", [](auto& h) { Clips::QvAddFinishEventToCurrentState(h.door, h.count); }, 4},
             {"faded into a clip", [](auto& h) { Clips::QvCrossFade(h.door, "open", 0.25f, h.count); }, 4}}) {
        HouseWithADoor house;
        ask(house);
        EXPECT_EQ(house.Frames(), frames) << name;
        EXPECT_EQ(house.Listeners(), 0u) << name;
        // Twelve more quarters are three rounds of the looping swing, so a listener left behind
        // would be heard again.
        house.Step(0.25f, 12);
        EXPECT_EQ(house.calls, 1) << name;
    }
}

TEST(AnimationEnds, ComeAtOnceWhereThereIsNothingToWaitFor) {
    HouseWithADoor house;
    AnimatorStateFinishEventListener::Play(house.door, "Fly", 0, 0, house.count);
    EXPECT_EQ(house.TakeLog().back(), "Don't find stateName with Fly");
    AnimatorClipFinishEventListener::QvCrossFade(house.door, "Fly", 0.2f, house.count);
    // No step has run yet: both callbacks came within the calls themselves.
    EXPECT_EQ(house.calls, 2);
    house.door->Stop();
    AnimatorClipFinishEventListener::QvAddFinishEventToCurrentState(house.door, house.count);
    EXPECT_EQ(house.TakeLog().back(), "Add event error");
    EXPECT_EQ(house.calls, 3);
    AnimatorStateFinishEventListener::AddFinishEventToCurrentState(house.door, house.count);
    house.Step();
    EXPECT_EQ(house.calls, 4);
    EXPECT_EQ(house.Listeners(), 0u);
}

TEST(AnimationEnds, ComeAgainForWhoeverPlaysAgain) {
    HouseWithADoor house;
    std::function<void()> again = [&] {
        if (++house.calls < 3) AnimatorClipFinishEventListener::QvPlay(house.door, "open", 0, again);
    };
    // The first call is made by hand. The other two come from clips that take 4 frames each, so 8
    // of the 12 frames are needed, and each new wait starts inside the callback of the last.
    again();
    house.Step(0.25f, 12);
    EXPECT_EQ(house.calls, 3);
    AnimatorStateFinishEventListener::Play(house.door, "open", 0, 0, house.count);  // it stands open already
    // Counted from the new start: the end of the earlier run doesn't make it come at once.
    EXPECT_EQ(house.Frames(), 5);
}

TEST(AnimationEnds, AreNotToldToWhoeverHasStoppedWaiting) {
    HouseWithADoor house;
    auto listener = AnimatorClipFinishEventListener::QvPlay(house.door, "open", 0, house.count);
    house.Step();
    engine::world.Destroy(*listener);
    EXPECT_EQ(house.Frames(), 0);
}
