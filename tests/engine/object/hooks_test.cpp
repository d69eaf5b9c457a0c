/*
 * Loads small scenes written as JSON, steps them frame by frame and compares the order in which
 * hooks ran. Witness components write into one log shared by the program; Witness::Take hands it
 * over and empties it, so a test takes it once before the part it wants to see. The "doing" field
 * makes a witness destroy, disable, copy or move something from inside a named hook. Later tests
 * cover scene changes and the use of objects after their destruction.
 */
#include "engine/data/scenes.h"
#include "engine/names/register.h"
#include "tests/content.h"
#include "tests/engine/witness.h"
#include "tests/stage.h"

using engine::world;

struct HookCase {
    const char* what;
    const char* scene;
    std::vector<const char*> frames;  // what the load logs, then each frame
};

TEST(Hooks, RunInOrder) {
    // A copy gets the update and late hooks of the frame that makes it, but its first hook waits
    // for the next one. It logs as B while it is created and as Twin afterwards. Bud, born in B's
    // disable hook, still gets create and enable, then its own last hooks before A's late hook.
    const HookCase cases[] = {
        {"a tree: parent before child, all create hooks before all enable hooks",
         R"([{"name": "A", "parts": ["Witness"], "children": [{"name": "B", "parts": ["Witness"]}]}])",
         {"A create, B create, A enable, B enable", "A first, B first, A update, B update, A late, B late",
          "A update, B update, A late, B late"}},
        {"switched off in its own create hook: neither enable nor disable nor first frame",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "create: off"}}]}])",
         {"A create", "", ""}},
        {"disabled: created all the same, but nothing more",
         R"([{"name": "A", "parts": [{"Witness": {"enabled": false}}]}])",
         {"A create", "", ""}},
        {"inactive: not even created", R"([{"name": "A", "active": false, "parts": ["Witness"]}])", {"", ""}},
        {"destroys itself in its step: the step ends, the late hook is skipped",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: destroy self"}}]}, {"name": "B", "parts": ["Witness"]}])",
         {"A create, A enable, B create, B enable",
          "A first, B first, A update, A disable, A destroy, B update, B late", "B update, B late"}},
        {"disables itself in its step",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: disable"}}]}])",
         {"A create, A enable", "A first, A update, A disable", ""}},
        {"a copy made during a frame is on at once, has its first frame in the next one",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: copy friend", "friends": ["B"]}}]},
             {"name": "B", "parts": ["Witness"]}])",
         {"A create, A enable, B create, B enable",
          "A first, B first, A update, B create, B enable, B update, A late, B late",
          "Twin first, A update, B update, Twin update, A late, B late, Twin late"}},
        {"destroyed together: all disable hooks, then all destroy hooks",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: destroy friend", "friends": ["B"]}}]},
             {"name": "B", "parts": ["Witness"], "children": [{"name": "C", "parts": ["Witness"]}]}])",
         {"A create, A enable, B create, C create, B enable, C enable",
          "A first, B first, C first, A update, B disable, C disable, B destroy, C destroy, A late",
          "A update, A late"}},
        {"what a last hook adds ends with the rest",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: destroy friend", "friends": ["B"]}}]},
             {"name": "B", "parts": [{"Witness": {"doing": "disable: grow"}}]}])",
         {"A create, A enable, B create, B enable",
          "A first, B first, A update, B disable, Bud create, Bud enable, B destroy, Bud disable, Bud destroy, A late",
          "A update, A late"}},
        {"a last hook ends the scene around it",
         R"([{"name": "A", "parts": [{"Witness": {"doing": "update: destroy friend", "friends": ["B"]}}]},
             {"name": "B", "parts": [{"Witness": {"doing": "disable: end scene"}}]}])",
         {"A create, A enable, B create, B enable",
          "A first, B first, A update, B disable, A disable, A destroy, B destroy", ""}},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        // Drops what earlier tests, or the end of the previous case's stage, left in the shared
        // log.
        Witness::Take();
        Stage stage(one.scene);
        // The first round compares what loading logged, before a frame has run; the step then
        // fills the log for the next round.
        for (auto* expected : one.frames) {
            EXPECT_EQ(Witness::Take(), expected);
            stage.Step();
        }
    }
}

TEST(Hooks, ADisabledComponentWaitsForItsFirstFrame) {
    Stage stage(R"([{"name": "A", "parts": [{"Witness": {"enabled": false}}]}])");
    stage.Step(0.25f, 2);
    Witness::Take();
    stage.Get<Witness>("A").SetEnabled(true);
    stage.Step();
    // Off and on again repeats the disable and enable hooks, but not the first hook, which this
    // component has had.
    stage.Get<Witness>("A").SetEnabled(false);
    stage.Get<Witness>("A").SetEnabled(true);
    stage.Step();
    EXPECT_EQ(Witness::Take(), "A enable, A first, A update, A late, A disable, A enable, A update, A late");
}

TEST(Hooks, PhysicsStepsFollowTheScaledClock) {
    Stage stage(R"([{"name": "A", "parts": [{"Witness": {"notesPhysics": true}}]}])");
    // This short frame gets the first hook out of the way. The three physics steps of the longer
    // frame come before its single update.
    stage.Step(0.01f);
    Witness::Take();
    stage.Step(0.05f);
    EXPECT_EQ(Witness::Take(), "A physics, A physics, A physics, A update, A late");
}

TEST(Scenes, AChangeEndsAllButWhatIsKept) {
    Content content{{"scenes/Night.scene.json", R"([{"name": "Moon", "parts": ["Witness"]}])"}};
    Stage stage(R"([{"name": "Song", "parts": ["Witness"]}, {"name": "Hill", "parts": ["Witness"]}])");
    world.KeepForEver(stage["Song"]);
    Ref<Object> hill = stage["Hill"];
    // The change waits for the next step: the log is emptied after this call and still shows
    // Hill's last hooks. Song is not created or enabled again.
    engine::LoadScene("Night", engine::LoadMode::Single);
    Witness::Take();
    stage.Step();
    EXPECT_EQ(Witness::Take(),
              "Hill disable, Hill destroy, Moon create, Moon enable, Song first, Moon first, "
              "Song update, Moon update, Song late, Moon late");
    EXPECT_FALSE(hill);
}

/// Leaves a successor wherever it ends.
class Phoenix : public Component {
    void OnDestroy() override {
        // Two successors, one at the top of the scene and one below the object that is ending. The
        // limit of 1000 ends the chain should the engine fail to, so a failure shows as a wrong
        // count and not as an endless loop.
        for (auto* place : {static_cast<Object*>(nullptr), &object()})
            if (lives++ < 1000) world.NewObject("Phoenix", place).Add<Phoenix>();
    }
    DESCRIBE(Phoenix, (Component), ())

public:
    static inline int lives = 0;
};
REGISTER(Phoenix)

TEST(Scenes, EndWhateverTheirLastHooksLeave) {
    Content content{{"scenes/Night.scene.json", "[]"}};
    Stage stage(R"([{"name": "First", "parts": ["Phoenix"]}])");
    engine::LoadScene("Night", engine::LoadMode::Single);
    stage.Step();
    EXPECT_LT(Phoenix::lives, 20);
    EXPECT_FALSE(world.Find<Phoenix>());
    EXPECT_EQ(world.ActiveScene().name, "Night");
}

TEST(Objects, CanBeUsedByWhoHasJustEndedThem) {
    Stage stage(R"([{"name": "Shed", "active": false, "children": [
        {"name": "Lamp", "parts": [{"Witness": {"doing": "create: destroy object"}}]}]}, {"name": "Hill"}])");
    Witness::Take();
    world.KeepForEver(stage["Lamp"]);  // outside, it wakes up
    EXPECT_EQ(Witness::Take(), "Lamp create, Lamp destroy");
    auto& hill = stage["Hill"];
    // The reference stays usable after Destroy, up to the step below, and a child can even be made
    // under it. But neither the dead object nor that child may take in Shed.
    world.Destroy(hill);
    hill.SetSiblingIndex(0);
    hill.SetActive(true);
    hill.SetParent(&stage["Shed"]);
    auto& cave = world.NewObject("Cave", &hill);
    cave.Add<Witness>();
    for (auto* gone : {&hill, &cave}) EXPECT_THROW(stage["Shed"].SetParent(gone), engine::MissingReference);
    stage.Step();
    EXPECT_EQ(world.FindObject("Hill"), nullptr);
}

TEST(Objects, EndWithTheTreeThatTookThemIn) {
    Stage stage(R"([{"name": "Shed", "parts": [{"Witness": {"doing": "disable: take friend", "friends": ["Lamp"]}}]},
                    {"name": "Lamp", "parts": [{"Witness": {"doing": "disable: leave"}}]}])");
    // Shed's disable hook pulls Lamp in while Shed is ending, and Lamp's own disable hook tries to
    // leave. Lamp must end all the same.
    world.Destroy(stage["Shed"]);
    EXPECT_EQ(world.FindObject("Lamp"), nullptr);
}

TEST(References, ReadAsNoneAfterDestruction) {
    Stage stage(R"([{"name": "A", "parts": [{"Witness": {"friends": ["B"], "doing": "late: use friend"}}]},
                    {"name": "B", "parts": ["Witness"]}, {"name": "C", "parts": ["Witness"]}])");
    Ref<Witness> b = stage.Get<Witness>("B"), never;
    world.Destroy(stage["B"]);
    EXPECT_FALSE(b);
    EXPECT_EQ(b, nullptr);
    // Given stays true for a reference whose object is gone, which tells it from one that was
    // never set.
    EXPECT_TRUE(b.Given());
    EXPECT_FALSE(never.Given());
    Witness::Take();
    stage.Step();
    auto errors = stage.TakeErrors();
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].starts_with("NullReferenceException"));
    EXPECT_EQ(Witness::Take(), "A first, C first, A update, C update, A late, C late");  // the frame went on
}
