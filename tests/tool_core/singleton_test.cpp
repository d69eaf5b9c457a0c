/*
 * Looks up components that exist once: Gardener must stand in the scene, while Weather is made on
 * demand. instance() finds or makes the object and sees that Init has run, whichever comes first,
 * the creation hook or a caller.
 */
#include "tool_core/scene/singleton.h"

#include "engine/names/register.h"
#include "tests/stage.h"

using engine::world;

namespace Garden {

struct Gardener : Singleton<Gardener> {
    static inline int initialised = 0;
    // Init may ask for instance() itself, so the reference must be set before Init is called.
    void Init() override {
        initialised++;
        EXPECT_EQ(instance(), Ref<Gardener>(this));
    }
    DESCRIBE(Gardener, (Singleton<Gardener>), ())
};

/// Needs the gardener before his own creation hook has run.
struct Guest : Component {
    void OnCreate() override { host = Gardener::instance(); }
    Ref<Gardener> host;
    DESCRIBE(Guest, (Component), ())
};

struct Weather : Singleton_Dynamic<Weather> {
    bool IsDontDestroy() override { return true; }
    DESCRIBE(Weather, (Singleton_Dynamic<Weather>), ())
};

REGISTER(Garden::Gardener)
REGISTER(Garden::Guest)
REGISTER(Garden::Weather)

}  // namespace Garden

using namespace Garden;

TEST(Singletons, AreFoundOnFirstUseAndInitialisedOnce) {
    Gardener::initialised = 0;
    Stage stage(R"([{"name": "Guest", "parts": ["Garden.Guest"]}, {"name": "Host", "parts": ["Garden.Gardener"]},
                    {"name": "Double", "parts": ["Garden.Gardener"]}])");
    // Once for three occasions: the guest asks before Host is created, then Host's own hook runs,
    // then that of Double, which is switched off instead.
    EXPECT_EQ(Gardener::initialised, 1);
    EXPECT_EQ(stage.Get<Guest>("Guest").host, stage["Host"].Get<Gardener>());
    EXPECT_FALSE(stage["Double"].Active());
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{" multi-singleton in scene!!! - Gardener"}));

    Ref<Gardener> old = Gardener::instance();
    world.Destroy(stage["Host"]);
    EXPECT_FALSE(old);
    EXPECT_FALSE(Gardener::HasInstance());
    // Double is still in the world but inactive, and isn't taken as a replacement.
    EXPECT_EQ(Gardener::instance(), nullptr);
    EXPECT_EQ(stage.TakeErrors(), (std::vector<std::string>{"Garden.Gardener - instance is null"}));
}

TEST(Singletons, OnDemandAreMadeWithTheirFullNameAndSurvive) {
    Stage stage;
    auto weather = Weather::instance();
    EXPECT_EQ(weather->object().name, "Garden.Weather");
    world.DestroyScene(world.ActiveScene());
    EXPECT_EQ(Weather::instance(), weather);
    world.Destroy(weather->object());
    EXPECT_TRUE(Weather::instance());
    world.Destroy(Weather::instance()->object());
    // Until now a lost one was replaced on the next call; while the world closes, none is made.
    world.closing = true;
    EXPECT_FALSE(Weather::instance());
}
