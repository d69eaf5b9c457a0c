/*
 * Fills a pickle jar item by item and checks what its three places show and when the achievement
 * is given. Each item goes through the hand into the drop target, whose events call the jar's
 * methods by the names in the scene text. The jar then shows, fades or hides pictures over time,
 * so the tests step the stage before they look.
 */
#include "puzzles/village/pickle_jar.h"

#include "achievements/achievement_manager.h"
#include "scene_play/item_bar.h"
#include "tests/stage.h"

/// A jar that wants a radish, a pear and an egg.
struct GrannysJar : testing::Test {
    Stage stage{R"([
        {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
        {"name": "Hand", "parts": ["UIItem"]},
        {"name": "Jar", "parts": ["engine.BoxCollider",
            {"Flow_OnDropItems": {"itemInfos": [{"collectionId": "Mooli"}, {"collectionId": "Pear"}, {"collectionId": "Egg"}],
                "eventOnDrop": [{"on": "Jar", "call": "OnDropItem"}], "eventOnRecover": [{"on": "Jar", "call": "OnRecoverItem"}],
                "eventOnDropFailed": [{"on": "Jar", "call": "OnFailed"}, {"on": "Jar", "call": "HideAll"}],
                "eventOnDropDone": [{"on": "Jar", "call": "OnFinished"}]}},
            {"Puzzle.PickleJar": {"achievementId": "Winter2", "achCondition": {"conditionType": "Mark", "markId": "Recipe"},
                "configs": [["Mooli", "items/Mooli"], ["Pear", "items/Pear"], ["Egg", "items/Egg"]]}}],
         "children": [
            {"name": "1", "active": false, "parts": ["engine.SpriteRenderer", "Sprite2dAnimationAdapterGroup", "Puzzle.PickleItem"]},
            {"name": "2", "active": false, "parts": ["engine.SpriteRenderer", "Sprite2dAnimationAdapterGroup", "Puzzle.PickleItem"]},
            {"name": "3", "active": false, "parts": ["engine.SpriteRenderer", "Sprite2dAnimationAdapterGroup", "Puzzle.PickleItem"]}]}])"};

    // The item has to be in the hand before the drop is asked for, and the hand is emptied
    // afterwards so that the next call starts clean.
    void Put(const char* item) {
        GameFlow::ItemManager::instance()->AddCollectItem(ItemInfo(item), false);
        auto& hand = stage.Get<UIItem>("Hand");
        hand.model = StaticCollection::GetModel(item);
        GameInput::Hand::Take(hand, {});
        stage.Get<Flow_OnDropItems>("Jar").OnClickDoDrop();
        GameInput::Hand::Empty();
    }
    /// What is seen in its places, from the bottom.
    std::string Seen() {
        std::string seen;
        // A hidden place gives a dash, one not yet opaque gives fading, and otherwise the sprite's
        // name is shown.
        for (auto place : {"Jar/1", "Jar/2", "Jar/3"}) {
            auto& picture = stage.Get<engine::SpriteRenderer>(place);
            seen += !stage[place].Active() ? "- " : picture.colour.a < 1 ? "fading " : picture.sprite->name + " ";
        }
        return seen;
    }
};

TEST_F(GrannysJar, ShowsWhatLiesInIt) {
    stage.Step();
    Put("Pear"), Put("Mooli");
    stage.Step(0.1f);
    EXPECT_EQ(Seen(), "fading fading - ");
    stage.Step();
    // Places fill from the bottom in the order of arrival, not in that of the recipe.
    EXPECT_EQ(Seen(), "items/Pear items/Mooli - ");
    // Takes out what went in last, so the pear at the bottom stays.
    stage.Get<Flow_OnDropItems>("Jar").RecoverUsedItem();
    stage.Step();
    EXPECT_EQ(Seen(), "items/Pear - - ");

    // The jar now holds pear, radish, egg: the three it wants, but in another order than itemInfos
    // lists them.
    Put("Mooli"), Put("Egg");  // a wrong set: all of it goes back
    EXPECT_EQ(stage.Get<Puzzle::PickleJar>("Jar").failedCount, 1);
    stage.Step(0.1f);
    EXPECT_EQ(Seen(), "items/Pear items/Mooli items/Egg ") << "he may look at it for a while";
    // 1.5 seconds after the drop the pictures are on their way out; one more step and the places
    // are free for the next try.
    stage.Step(0.1f, 14);
    EXPECT_EQ(Seen(), "fading fading fading ");
    stage.Step();
    EXPECT_EQ(Seen(), "- - - ");

    Put("Mooli"), Put("Pear"), Put("Egg");
    stage.Step();
    EXPECT_EQ(Seen(), "items/Mooli items/Pear items/Egg ");
}

TEST_F(GrannysJar, PraisesWhoKnowsTheRecipeAndNeedsNoSecondTry) {
    stage.Step();
    auto& jar = stage.Get<Puzzle::PickleJar>("Jar");
    auto isPraised = [] { return QvSystem::AchievementManager::instance()->IsFinishedAch("Winter2"); };
    Put("Mooli"), Put("Pear"), Put("Egg");
    EXPECT_FALSE(isPraised());
    CollectionData::instance().MarkItem("Recipe", 1);
    jar.failedCount = 1;
    // Called directly, so the two conditions can be tried one at a time without filling the jar
    // again: first the recipe with one failure, then without.
    jar.OnFinished();
    EXPECT_FALSE(isPraised());
    jar.failedCount = 0;
    jar.OnFinished();
    EXPECT_TRUE(isPraised());
}
