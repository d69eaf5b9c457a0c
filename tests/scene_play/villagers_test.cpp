/*
 * Dresses one villager made of separate sprites and checks which picture each piece ends up with.
 * The clothes come from the ResMonoManager in the scene, so the same person is also tried without
 * one. Pieces are changed through Human and HumanExtra directly, by a machine's action, and by a
 * stored random order.
 */
#include "scene_play/villagers.h"

#include "engine/machine/machine.h"
#include "progress/collection_data.h"
#include "tests/content.h"
#include "tests/stage.h"

using GameFlow::Human, GameFlow::HumanExtra;

static const std::string person = R"({"name": "Aunt Mei", "parts": [
        {"GameFlow.Human": {"isMale": false, "sprHead": "Head", "sprBody": "Body", "sprCover": "Cover", "sprArms": ["Arm"],
            "sprLegs": ["Leg"]}},
        {"GameFlow.HumanExtra": {"sprScarf": "Scarf", "sprsGlove": ["Glove"]}}],
    "children": [
        {"name": "Head", "parts": ["engine.SpriteRenderer"]}, {"name": "Body", "parts": ["engine.SpriteRenderer"]},
        {"name": "Cover", "at": [1, 1], "parts": ["engine.SpriteRenderer"]}, {"name": "Arm", "parts": ["engine.SpriteRenderer"]},
        {"name": "Leg", "parts": ["engine.SpriteRenderer"]}, {"name": "Scarf", "parts": ["engine.SpriteRenderer"]},
        {"name": "Glove", "parts": [{"engine.SpriteRenderer": {"enabled": false}}]}]})";
// The person is kept apart from the manager so that other tests can place her in a scene without
// one, or below a parent that is still switched off.
static const std::string villageScene =
    R"([{"name": "Village", "parts": [{"GameFlow.ResMonoManager": {"resCurSeason": "spring/Villagers"}}]}, )" + person +
    "]";

// Gives an empty text for a piece without a sprite, which is how the tests tell that it has not
// been dressed.
static std::string Shown(const Stage& stage, std::string_view part) {
    auto& sprite = stage.Get<engine::SpriteRenderer>(part).sprite;
    return sprite ? sprite->name : "";
}

TEST(Villagers, ChangeTheirCoats) {
    Stage stage(villageScene);
    auto& human = stage.Get<Human>("Aunt Mei");
    int last = int(human.coat_arm().size()) - 1;
    // The rows build on each other: next from the last coat wraps to 0, and previous from 0 wraps
    // back to the last. An index out of range goes to the opposite end and is not wrapped by its
    // remainder. With five coats, 4 + 3 = 7 gives 0 and not 2, and -5 gives 4 and not 0.
    struct {
        std::function<void()> change;
        int coat;
    } cases[] = {{[&] { human.SetCurCoatIndex(last); }, last},
                 {[&] { human.CoatNext(); }, 0},
                 {[&] { human.CoatPrevious(); }, last},
                 {[&] { human.SetCurCoatIndex(last + 3); }, 0},
                 {[&] { human.SetCurCoatIndex(-5); }, last}};
    for (auto& one : cases) {
        one.change();
        // A coat and its arm are a pair under one index. The coat's picture goes to both body and
        // cover, the other one to the arms.
        auto [coat, arm] = human.coat_arm()[std::size_t(one.coat)];
        EXPECT_EQ(human.GetCurCoatIndex(), one.coat);
        EXPECT_EQ(Shown(stage, "Body"), coat->name);
        EXPECT_EQ(Shown(stage, "Cover"), coat->name);
        EXPECT_EQ(Shown(stage, "Arm"), arm->name);
    }
    // The cover was placed at (1, 1) in the scene, so dressing must also have moved it back to its
    // parent's origin.
    EXPECT_EQ(stage["Cover"].LocalPosition(), engine::Vec3());

    // The sprite is taken away by hand to show that setting the index she already has paints
    // nothing. Otherwise the body would be dressed again.
    stage.Get<engine::SpriteRenderer>("Body").sprite = nullptr;
    human.SetCurCoatIndex(last);
    EXPECT_EQ(Shown(stage, "Body"), "");
    human.ForceRefreshCoat(last);
    EXPECT_EQ(human.GetCurCoatIndex(), last);
}

TEST(Villagers, WhoAreSpecialChangeTheirLegsOnly) {
    Stage stage(villageScene);
    auto& human = stage.Get<Human>("Aunt Mei");
    // With this flag the calls for head and coat leave her as she was, and the legs alone go on,
    // from 0 to 1.
    human.isSpec = true;
    human.HeadNext();
    human.ForceRefreshCoat(2);
    human.LegNext();
    EXPECT_EQ(Shown(stage, "Head") + Shown(stage, "Body"), "");
    EXPECT_EQ(Shown(stage, "Leg"), human.legs()[1]->name);
    // The index is -1 although coat 2 was asked for. RefreshCoat then finds no coat for it and
    // says so in the log, with that index in the message.
    EXPECT_EQ(human.curCoatIndex(), -1);
    human.RefreshCoat(Season::Winter);
    EXPECT_EQ(stage.TakeLog().back(), "Human - 此人物在FlowManager没有对应的 Coat 请检查当前Index<-1>");
}

TEST(Villagers, TakeOffScarfAndGlovesAsTheSeasonsChange) {
    Stage stage(villageScene);
    auto& human = stage.Get<Human>("Aunt Mei");
    auto& extra = stage.Get<HumanExtra>("Aunt Mei");
    human.season = Human::SeasonType::Spring;
    human.mLegIndex = 1;
    EXPECT_EQ(extra.fromSeason(), Season::Winter);
    // Both renderers change over: the glove begins disabled in the scene and is now on, while the
    // scarf is switched off. Coat and head show their first picture, but the leg index chosen
    // above is kept, and so is the season.
    extra.RefreshState(5);
    EXPECT_TRUE(stage.Get<engine::SpriteRenderer>("Glove").Enabled());
    EXPECT_FALSE(stage.Get<engine::SpriteRenderer>("Scarf").Enabled());
    EXPECT_EQ(Shown(stage, "Body"), human.coat_arm()[0].coat->name);
    EXPECT_EQ(Shown(stage, "Head"), human.heads()[0]->name);
    EXPECT_EQ(Shown(stage, "Leg"), human.legs()[1]->name);
    EXPECT_EQ(human.season, Human::SeasonType::Spring);

    extra.RefreshScarf();  // none of the scarves is shown
    // With no current scarf to start from, the refresh ends on the last one, so the next step
    // wraps round to the first.
    EXPECT_EQ(Shown(stage, "Scarf"), extra.scarfs().back()->name);
    extra.ScarfNext();
    EXPECT_EQ(Shown(stage, "Scarf"), extra.scarfs().front()->name);
    extra.GlovePrevious();
    EXPECT_EQ(Shown(stage, "Glove"), extra.gloves().back()->name);
}

TEST(Villagers, AreDressedByMachinesPieceByPiece) {
    Stage stage(villageScene);
    auto& mei = stage["Aunt Mei"];
    Content content{
        {"machines/tailor.machine.json",
         R"({"states": {"Idle": {}, "Coat": {"do": [{"GameAction.SetHumanState": {"coat": true}}], "then": "Idle"}}})"}};
    // She is switched off while the machine is added, so that its file is already named when it
    // wakes with her.
    mei.SetActive(false);
    auto& tailor = mei.Add<engine::Machine>();
    tailor.file = "tailor";
    mei.SetActive(true);
    tailor.SetState("Coat");
    EXPECT_EQ(Shown(stage, "Body"), stage.Get<Human>("Aunt Mei").coat_arm()[0].coat->name);
    // The action asks for the coat alone, so head and leg stay without a picture, and glove and
    // scarf stay as the scene has them.
    EXPECT_EQ(Shown(stage, "Head") + Shown(stage, "Leg"), "");
    EXPECT_FALSE(stage.Get<engine::SpriteRenderer>("Glove").Enabled());
    EXPECT_TRUE(stage.Get<engine::SpriteRenderer>("Scarf").Enabled());
}

TEST(Villagers, KeepWhatTheyWearWhereThereIsNothingElse) {
    Stage stage("[" + person + "]");
    auto& human = stage.Get<Human>("Aunt Mei");
    for (auto change : {&Human::CoatNext, &Human::HeadNext, &Human::LegNext, &Human::CoatRandom}) {
        (human.*change)();
        // TakeErrors is called in every round, so each change has to report exactly one error of
        // its own instead of failing silently.
        EXPECT_EQ(stage.TakeErrors().size(), 1u);
    }
    EXPECT_EQ(human.curCoatIndex() + human.curHeadIndex() + human.curLegIndex(), 0);
}

TEST(Villagers, AreChosenByChance) {
    Stage stage(
        R"([{"name": "Village", "active": false, "parts": [{"GameFlow.ResMonoManager": {"resCurSeason": "spring/Villagers"}},
        {"GameFlow.RandomListCtrl": {"listId": "Who"}}], "children": [)" +
        person + "]}]");
    // The order is stored before the village is switched on, so the outcome is known: the head
    // takes number 3, the first in the list.
    CollectionData::instance().DictPuzzleRandom->Set("Who", "3_0_4_1_2");
    auto& human = stage.Get<Human>("Aunt Mei");
    for (auto part : {GameFlow::RandomListItemHuman::Part::Head, GameFlow::RandomListItemHuman::Part::Coat}) {
        // The parent is still inactive here, which leaves time to fill in list, part and human
        // before these parts wake together.
        auto& chance = human.object().Add<GameFlow::RandomListItemHuman>();
        chance.listId = "Who";
        chance.part = part;
        chance.human = human;
    }
    stage["Village"].SetActive(true);
    stage.Step();
    EXPECT_EQ(Shown(stage, "Head"), human.heads()[3]->name);
    human.CoatNext();
    EXPECT_EQ(Shown(stage, "Body"), human.coat_arm()[4].coat->name);
}
