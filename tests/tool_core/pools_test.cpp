/*
 * Checks three kinds of pool: component pools that copy a scene item and keep used and spare items
 * in one list, active pools that reuse what is switched off, and prefab pools reached by name. In
 * a component pool the items up to lastIndex are in use and the spares stand behind them, so
 * taking back an item means moving it to the end and lowering lastIndex. The tests follow this
 * order exactly, as it decides what is handed out next.
 */
#include "engine/machine/machine.h"
#include "engine/names/register.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/pools/active_pool.h"
#include "tool_core/pools/component_pool.h"
#include "tool_core/pools/prefab_pool.h"

using engine::world;

namespace Garden {

// Counts how often a pool has passed it to OnCreateItem.
struct Tile : Component {
    int taken = 0;
    DESCRIBE(Tile, (Component), ())
};
struct Tiles : QvTool::MonoPool<Tile> {
    void OnCreateItem(const Ref<Tile>& tile) override { tile->taken++; }
};
struct Board : Component {
    Tiles tiles;
    QvTool::DeactivePool sparks;
    DESCRIBE(Board, (Component), (tiles, sparks))
};

REGISTER(Garden::Tile)
REGISTER(Garden::Board)

}  // namespace Garden

using namespace Garden;

struct BoardStage : Stage {
    BoardStage()
        : Stage(
              R"([{"name": "Board", "parts": [{"Garden.Board": {"tiles": {"item01": "Tile"}, "sparks": {"item01": "Spark"}}}]},
                    {"name": "Row", "children": [{"name": "Tile", "at": [1, 0], "parts": ["Garden.Tile"]},
                                                 {"name": "Spark", "parts": ["QvTool.DeactivePoolItem"]}]}])") {}
    // Base classes are built first, so the scene is loaded by the time this looks up the Board.
    Board& board = Get<Board>("Board");
};

template<class T>
static std::string Order(const QvTool::ComponentPool<T>& pool, const std::vector<Ref<T>>& items) {
    // Writes each list entry as its place in an earlier copy of the list, then lastIndex.
    // "02341:3" means that item 1 has moved to the end and the first four are in use. Stays
    // readable up to ten items.
    std::string order;
    for (auto& item : pool.curList) order += std::to_string(QvTool::QvExtension::IndexOf(items, item));
    return order + ":" + std::to_string(pool.lastIndex);
}

TEST(ComponentPools, HandOutByIndexAndTakeBack) {
    BoardStage stage;
    auto& pool = stage.board.tiles;
    EXPECT_EQ(pool.GetItem(0), pool.item01);
    EXPECT_EQ(pool.Count(), 1);
    // The item from the scene is switched off, not destroyed, so it can be handed out again and
    // passes through OnCreateItem a second time.
    pool.DestroyAll();
    EXPECT_FALSE(stage["Tile"].Active());
    pool.GetItem(0);  // taken on again
    EXPECT_EQ(pool.item01->taken, 2);
    pool.DestroyAll();

    pool.SetUseSource(false);
    // Index 3 makes the pool fill up to four items, and false leaves the one asked for switched
    // off.
    pool.GetItem(3, false);
    EXPECT_EQ(pool.CurSpawnCount(), 4);
    EXPECT_FALSE(pool.GetItemSafe(3)->object().Active());
    pool.GetNextItem();
    auto items = pool.curList;
    pool.DespawnItem(items[1]);
    EXPECT_EQ(Order(pool, items), "02341:3");
    pool.DespawnItem(items[1]);  // spare already
    EXPECT_EQ(Order(pool, items), "02341:3");
    pool.DestroyItem(items[1]);  // a spare one does not shorten what is in use
    EXPECT_EQ(Order(pool, items), "0234:3");
    // The call with 0 removes nothing; the one with 1 takes out items[2], which now stands at
    // index 1, so lastIndex falls by one.
    pool.DestroyItem(0);
    pool.DestroyItem(1);
    EXPECT_EQ(Order(pool, items), "034:2");
    pool.HideAll();
    pool.DestroyItem(items[4]);
    EXPECT_EQ(Order(pool, items), "03:-1");
    EXPECT_EQ(pool.GetNextItem(), items[0]);
}

TEST(ComponentPools, FindTheNearestUpToTheFirstInactive) {
    BoardStage stage;
    auto& pool = stage.board.tiles;
    for (float x : {2.0f, -2.0f, 5.0f, 1.0f}) pool.GetNextItem()->object().SetPosition({x, 0});
    EXPECT_EQ(pool.GetRecentItem({}), pool.curList[3]);
    pool.curList[2]->object().SetActive(false);
    // The search stops at the switched-off entry 2 and doesn't reach the nearer entry 3. Entries 0
    // and 1 are both 2 away, and the first wins.
    EXPECT_EQ(pool.GetRecentItem({}), pool.curList[0]);
    EXPECT_EQ(pool.GetCenterItem(), pool.curList[1]);
}

TEST(ComponentPools, CountItemsThatReturnThemselvesOnce) {
    BoardStage stage;
    auto& pool = stage.board.sparks;
    auto fresh = [&] {
        pool.HideAll();
        for (int i = 0; i < 4; i++) pool.GetNextItem();
        return pool.curList;
    };
    auto items = fresh();
    EXPECT_FALSE(QvTool::QvExtension::Contains(items, pool.item01));
    // Switching the object off is enough to return it, and lastIndex falls from 3 to 2 just once.
    items[1]->object().SetActive(false);
    EXPECT_EQ(Order(pool, items), "0231:2");
    items = fresh();
    pool.HideItem(items[0]);
    EXPECT_EQ(Order(pool, items), "1230:2");
    items = fresh();
    // Keeps the first two, and hiding the last leaves one. Both work from the end, so the order
    // stays.
    pool.HideAfter(2);
    pool.HideLastItem();
    EXPECT_EQ(Order(pool, items), "0123:0");
    EXPECT_EQ(pool.GetActiveList().size(), 1u);
}

TEST(ActivePools, ReuseWhatIsSwitchedOff) {
    Content content{{"leaf.template.json", R"({"name": "Leaf", "at": [7, 7]})"}};
    Stage stage(
        R"([{"name": "Pool", "layer": 5, "parts": [{"QvTool.ActivePool": {"poolName": "leaf", "prefab": "leaf.template"}}]},
                    {"name": "Double", "parts": [{"QvTool.ActivePool": {"poolName": "leaf"}}]}])");
    EXPECT_EQ(stage.TakeErrors().size(), 2u);
    auto first = QvTool::ActivePool::Spawn("leaf"), second = QvTool::ActivePool::Spawn("leaf");
    EXPECT_EQ(first->Parent(), &stage["Pool"]);
    EXPECT_EQ(first->layer, 5);
    first->SetActive(false);
    EXPECT_EQ(QvTool::ActivePool::Spawn("leaf"), first);
    world.Destroy(*first);
    // With the first copy destroyed and the second still in use, a new one has to be made.
    EXPECT_NE(QvTool::ActivePool::Spawn("leaf"), second);
    EXPECT_FALSE(QvTool::ActivePool::Spawn("petal"));
}

static const std::string templatePool =
    R"({"name": "Pool", "parts": [{"QvTool.PrefabPool": {"poolName": "leaf", "prefab": "leaf.template"}}]})";

TEST(TemplatePools, GiveTheLastReturnedFirstAndNeverADeadOne) {
    Content content{{"leaf.template.json", R"({"name": "Leaf"})"}};
    Stage stage("[" + templatePool + "]");
    using QvTool::PrefabPoolBase;
    auto a = PrefabPoolBase::Spawn("leaf"), b = PrefabPoolBase::Spawn("leaf"), c = PrefabPoolBase::Spawn("leaf");
    for (auto& copy : {a, b, c}) copy->Despawn();
    c->Despawn();  // nothing more happens
    EXPECT_FALSE(c->object().Active());
    world.Destroy(c->object());
    // c was returned last but is destroyed, so b comes next.
    EXPECT_EQ(PrefabPoolBase::Spawn("leaf"), b);
    b->object().SetParent(nullptr);
    // Returning a copy puts it back under its pool, though it was moved to the top level.
    b->Despawn();
    EXPECT_EQ(b->object().Parent(), &stage["Pool"]);
    EXPECT_EQ(PrefabPoolBase::Spawn("leaf"), b);
    world.Destroy(b->object());  // while it is out
    PrefabPoolBase::DespawnAll("leaf");
    EXPECT_EQ(PrefabPoolBase::Spawn("leaf"), a);
    EXPECT_FALSE(PrefabPoolBase::Spawn("petal"));
}

TEST(TemplatePools, NeverPickTheSameTwiceInARow) {
    Content content{{"a.template.json", R"({"name": "A"})"}, {"b.template.json", R"({"name": "B"})"}};
    Stage stage(
        R"([{"parts": [{"QvTool.PrefabPool_Random": {"poolName": "mix", "prefabs": ["a.template", "b.template"]}}]}])");
    std::string names;
    for (int i = 0; i < 4; i++) names += QvTool::PrefabPoolBase::Spawn("mix")->object().name;
    // With two templates, avoiding the last pick leaves one choice, so they alternate.
    EXPECT_EQ(names, "BABA");
}

TEST(TemplatePools, ServeSpawnersAndStateMachines) {
    Content content{{"leaf.template.json", R"({"name": "Leaf"})"}, {"machines/tree.machine.json", R"({"states": {
        "Idle": {}, "Show": {"do": [{"QvTool.PrefabSpawnAction": {"poolName": "leaf"}}]},
        "Hide": {"do": [{"QvTool.PrefabSpawnAction": {"poolName": "leaf", "spawn": false}}]},
        "Grow": {"do": [{"QvTool.PrefabSpawnInChildren": {"poolName": "leaf", "recordIndex": true}}]}}})"}};
    auto spawner = [](std::string name, std::string fields) {
        // Ends in a comma, so another object has to follow.
        return R"({"name": ")" + name + R"(", "at": [3, 0], "parts": [{"QvTool.PrefabSpawner": {"poolName": "leaf", )" +
               fields + "}}]},";
    };
    Stage stage(
        "[" + spawner("Nest", R"("setToChild": true)") + spawner("Kite", R"("isFollow": true)") +
        R"({"name": "Tree", "parts": [{"engine.Machine": {"file": "tree"}}], "children": [{"name": "Twig 1"}, {"name": "Twig 2"}]},)" +
        templatePool + "]");
    auto& tree = stage.Get<engine::Machine>("Tree");
    auto& pool = stage["Pool"];
    tree.SetState("Show");
    // Entering the state again must not give a spawner a second copy.
    tree.SetState("Show");
    EXPECT_EQ(stage["Nest"].Children().size(), 1u);
    ASSERT_EQ(pool.Children().size(), 1u);
    stage["Kite"].SetPosition({5, 1});
    stage.Step();
    EXPECT_EQ(pool.Children()[0]->Position(), engine::Vec3(5, 1));
    tree.SetState("Hide");
    EXPECT_EQ(pool.Children().size(), 2u);
    // recordIndex keeps the place between entries: two entries serve Twig 1 and Twig 2, and the
    // third goes on to the new Twig 3.
    for (int i = 0; i < 2; i++) tree.SetState("Grow");
    world.NewObject("Twig 3", &stage["Tree"]);
    tree.SetState("Grow");
    for (auto& twig : stage["Tree"].Children()) EXPECT_EQ(twig->Children().size(), 1u) << twig->name;
}
