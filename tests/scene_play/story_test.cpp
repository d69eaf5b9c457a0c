/*
 * Plays stories written as lists of steps, where a step may start an action such as a bubble and
 * waits for its condition. The tests drive them through the shared CollectionData, by items, marks
 * and missions, and read back bubbles, hints and switched objects. Some checks follow a call
 * directly and so demand an effect within that call, while others let time pass first. The later
 * tests play the whole Spring scene by mouse, and the last one lets a machine branch on a mark.
 */
#include "engine/data/scenes.h"
#include "scene_play/bubbles.h"
#include "scene_play/flow_behaviour.h"
#include "scene_play/free_view.h"
#include "scene_play/game_elements.h"
#include "scene_play/hints.h"
#include "scene_play/item_manager.h"
#include "scene_play/scene_camera.h"
#include "tests/content.h"
#include "tests/stage.h"

using GameFlow::ItemManager, GameFlow::MiddleOf;

/// The farmer wants a rake, then seeds for his field, and then there is a sprout.
static const std::string farm = R"([
    {"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager", "GameFlow.HintManager"]},
    {"name": "Bubbles", "from": "templates/bubbles.template"},
    {"name": "Sprout", "active": false},
    {"name": "Farmer", "parts": ["engine.BoxCollider", {"Flow_Behaviour": {
        "missionId": "S_Farmer", "isTriggerMission": true, "isFinishMission": true, "activeOnFinished": "Sprout",
        "behaviours": [
            {"action": {"actionType": "ShowBubble", "actionParam": "pazi"}, "hintId": "SP002",
             "conditionInfo": {"conditionType": "UseItem", "itemId": "Rake"}},
            {"action": {"actionType": "ShowBubble", "actionParam": "zhongzi"}, "hintId": "SP003",
             "conditionInfo": {"conditionType": "UseItem", "itemId": "Seed", "useCount": 2}}]}}]}])";

// Compares the followed object by address and gives the tip of the first bubble that matches, or
// an empty text if no bubble follows the object.
static std::string SaidBy(Object& whom) {
    for (auto& bubble : engine::world.FindAll<Bubble>())
        if (bubble->follow.Get() == &whom) return bubble->CurTipName();
    return "";
}

// The stage sits in an optional so that a test can tear it down and build it again midway. It is
// declared before the data reference and is therefore built first. The tests keep using that
// reference after Restart, which relies on the instance staying the same object.
struct Farm : testing::Test {
    std::optional<Stage> stage{std::in_place, farm};
    CollectionData& data = CollectionData::instance();

    // Plays leaving the game and coming back. The progress is copied while the old stage still
    // stands, and is loaded after the new one is built but before its first step, so the stories
    // begin with the old progress already in place.
    void Restart() {
        auto kept = data.SaveData();
        stage.reset();
        stage.emplace(farm);
        CollectionData::instance().ExternalLoad(kept);
    }
    // The item is added before it is used, so a test need not care whether the player has one. Two
    // calls with "Seed" add two and use two.
    void Use(const std::string& item) {
        ItemManager::instance()->AddCollectItem(ItemInfo(item), false);
        ItemManager::instance()->UseItem(ItemInfo(item), false);
    }
    Flow_Behaviour& Farmer() { return stage->Get<Flow_Behaviour>("Farmer"); }
    std::string Says() { return SaidBy((*stage)["Farmer"]); }
};

TEST_F(Farm, TellsItsStoryStepByStep) {
    EXPECT_EQ(Says(), "");
    // Six steps of 0.25 make 1.5 seconds, which must be enough for the story to begin and its
    // first bubble to appear.
    stage->Step(0.25f, 6);
    EXPECT_EQ(Says(), "pazi");
    // With the bubble put away by hand, the two clicks can be told apart: the first triggers the
    // mission and leaves the farmer silent, the second brings the same bubble back.
    BubbleManager::HideBubble((*stage)["Farmer"]);
    stage->Step(0.25f, 6);
    Farmer().OnClick();
    EXPECT_TRUE(data.IsTriggerMission("S_Farmer"));
    EXPECT_EQ(Says(), "");
    Farmer().OnClick();
    EXPECT_EQ(Says(), "pazi");

    Use("Rake");
    // No step lies between the use of the rake and this check, so the story has to move on within
    // the call itself.
    EXPECT_EQ(Farmer().hintId(), "SP003");
    // The second wish has a useCount of 2, so this seed leaves it half done, at 1 of 2.
    Use("Seed");
    Restart();  // in the middle of a step
    stage->Step(0.25f, 6);
    EXPECT_EQ(Says(), "zhongzi");
    // The index counts from 0, so 1 is the wish for seeds. The finished wish for the rake is not
    // told again after the restart.
    EXPECT_EQ(Farmer().CurBehaviourIndex(), 1);

    // One more seed is enough only if the one used before the restart was kept: 1 + 1 reaches the
    // useCount of 2. The end of the story then shows the sprout and switches the behaviour off,
    // again without a step.
    Use("Seed");
    EXPECT_TRUE(data.IsFinishedMission("S_Farmer"));
    EXPECT_TRUE((*stage)["Sprout"].Active());
    EXPECT_FALSE(Farmer().Enabled());

    Restart();
    bool isToldAgain = false;
    // Added after the progress has been loaded, so it hears what the new run announces and not the
    // loading. A finished story must put its results back without reporting the mission a second
    // time.
    data.eventOnMission.Add({}, [&](auto&&...) { isToldAgain = true; });
    // Just 0.04 seconds pass here, much less than the 1.5 a story gets to begin, so the player
    // does not see the sprout pop up late.
    stage->Step(0.02f, 2);
    EXPECT_TRUE((*stage)["Sprout"].Active()) << "what is done stands there at once";
    stage->Step(0.25f, 6);
    EXPECT_EQ(Says(), "");
    EXPECT_FALSE(isToldAgain);
}

TEST_F(Farm, ThanksAPlayerWhoWasFasterThanItsStory) {
    // Both wishes are met before the first step: one rake, and two seeds for the useCount of 2.
    // The story has to run through to its end as it begins, rather than wait for uses that will
    // not come again.
    for (auto item : {"Rake", "Seed", "Seed"}) Use(item);
    stage->Step(0.25f, 6);
    EXPECT_TRUE(data.IsFinishedMission("S_Farmer"));
    EXPECT_TRUE((*stage)["Sprout"].Active());
    // The used items are still in the progress, so on restart the conditions are met once more.
    // The failure must stand all the same and not be turned back into a finish.
    data.FailMission("S_Farmer");
    Restart();
    stage->Step(0.25f, 6);
    EXPECT_TRUE(data.IsFailedMission("S_Farmer"));
}

TEST_F(Farm, WaitsForAVillagerWhoIsAwayWhenItWouldBegin) {
    // One step lets the story get under way, and the farmer is switched off before his first
    // bubble is due. The beginning must be put off and not lost: 1.5 seconds after his return he
    // speaks as usual.
    stage->Step();
    (*stage)["Farmer"].SetActive(false);
    stage->Step(0.25f, 6);
    EXPECT_EQ(Says(), "");
    (*stage)["Farmer"].SetActive(true);
    stage->Step(0.25f, 6);
    EXPECT_EQ(Says(), "pazi");
}

// Nothing is expected at the end, for the test is that the last two calls return. A story that
// still listened for items after its scene was unloaded would be called there without its object.
TEST_F(Farm, IsLeftInPeaceOnceItsSceneHasGone) {
    stage->Step(0.25f, 6);
    data.ClearData();  // as on the way to another season
    engine::UnloadScene(engine::world.ActiveScene().name);
    stage->Step(0.25f, 3);
    data.AddItem("Rake");
    data.UseItem("Rake");
}

// The guard's first action sets off the gate's machine, whose "Begin" state finishes S_Paste, the
// very mission this first step waits for. The step is thus fulfilled while its own action is still
// being carried out.
TEST(Story, GoesOnWhereAnActionEndsItsOwnStep) {
    Content content{{"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
                    {"machines/gate.machine.json", R"({"states": {
                        "Idle": {}, "Begin": {"do": [{"PM_FinishMission": {"missionId": "S_Paste"}}]}}})"}};
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.HintManager"]},
                    {"name": "Gate", "parts": [{"engine.Machine": {"file": "gate"}}]},
                    {"name": "Guard", "parts": ["engine.BoxCollider", {"Flow_Behaviour": {"behaviours": [
                        {"action": {"actionType": "FsmTarget", "fsmTarget": "Gate"}, "hintId": "SP002",
                         "conditionInfo": {"conditionType": "Mission", "missionId": "S_Paste"}},
                        {"hintId": "SP003", "conditionInfo": {"conditionType": "Mark", "markId": "Open"}}]}}]}])");
    stage.Step(0.25f, 6);
    // SP003 belongs to the second step. A story that began to listen only after its action would
    // miss the finish and stay at SP002, and one that moved on twice would have left the second
    // step as well.
    EXPECT_EQ(stage.Get<Flow_Behaviour>("Guard").hintId(), "SP003");
}

/// What was done before its time lies between two wishes that look the same.
TEST(Story, KeepsItsBubbleForTheSamePicture) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]},
                    {"name": "Bubbles", "from": "templates/bubbles.template"},
                    {"name": "Altar", "parts": ["engine.BoxCollider", {"Flow_Behaviour": {"behaviours": [
                        {"action": {"actionType": "ShowBubble", "actionParam": "pazi"},
                         "conditionInfo": {"conditionType": "Mark", "markId": "Touched"}},
                        {"action": {"actionType": "ShowBubble", "actionParam": "zhongzi"},
                         "conditionInfo": {"conditionType": "Mark", "markId": "Given"}},
                        {"action": {"actionType": "ShowBubble", "actionParam": "pazi"},
                         "conditionInfo": {"conditionType": "Mark", "markId": "Turned"}}]}}]},
                    {"name": "Neighbour", "parts": ["engine.BoxCollider", {"GameFlow.Flow_Behaviour_Side": {
                        "disableCondition": {"conditionType": "Mark", "markId": "Touched"},
                        "behaviours": [{"action": {"actionType": "ShowBubble", "actionParam": "pazi"},
                                        "conditionInfo": {"conditionType": "Mark", "markId": "Never"}}],
                        "disableBehaviours": [{"action": {"actionType": "ShowBubble", "actionParam": "pazi"},
                                               "conditionInfo": {"conditionType": "Mark", "markId": "Turned"}}]}}]}])");
    stage.Step(0.25f, 6);
    // "Given" comes too early: the altar still waits for "Touched" and keeps "pazi". "Touched"
    // then ends step 0, step 1 is already fulfilled, and step 2 shows "pazi" again, so "zhongzi"
    // must not be left standing. For the neighbour "Touched" is the disable condition, which leads
    // to a second list with the same picture. "Turned" ends both.
    for (auto [mark, said] : {std::pair{"Given", "pazi"}, {"Touched", "pazi"}, {"Turned", ""}}) {
        CollectionData::instance().MarkItem(mark, 1);
        stage.Step(0.25f, 6);
        for (auto* who : {"Altar", "Neighbour"}) EXPECT_EQ(SaidBy(stage[who]), said) << who << mark;
    }
}

// The field has a precondition but no list of behaviours. Once "Sown" is marked there is nothing
// left to wait for, so the story counts as finished and shows the sprout within the same call.
TEST(Story, MayOnlyWaitForItsPrecondition) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager"]}, {"name": "Sprout", "active": false},
                    {"name": "Field", "parts": ["engine.BoxCollider", {"Flow_Behaviour": {
                        "enableCondition": {"conditionType": "Mark", "markId": "Sown"}, "activeOnFinished": "Sprout"}}]}])");
    stage.Step(0.25f, 6);
    CollectionData::instance().MarkItem("Sown", 1);
    EXPECT_TRUE(stage["Sprout"].Active());
}

// Follows a side story whose disable condition comes true while it still waits for its item. It
// fails its mission, discards the listed item, swaps the basket for the note and goes on with the
// second list of behaviours. Failing is thus not its end: the part stays enabled until that list
// is done too.
TEST(SideStory, FailsAndTakesItsThingsBack) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
                    {"name": "Bubbles", "from": "templates/bubbles.template"},
                    {"name": "Basket"}, {"name": "Note", "active": false},
                    {"name": "Neighbour", "parts": ["engine.BoxCollider", {"GameFlow.Flow_Behaviour_Side": {
                        "sideMissionId": "SS_Mooli", "discardItems": ["Mooli"],
                        "disableCondition": {"conditionType": "Mark", "markId": "Rain"},
                        "deactiveTargetOnDisable": "Basket", "activeTargetOnDisable": "Note",
                        "behaviours": [{"action": {"actionType": "ShowBubble", "actionParam": "zhongzi"},
                                        "conditionInfo": {"conditionType": "UseItem", "itemId": "Mooli"}}],
                        "disableBehaviours": [{"action": {"actionType": "ShowBubble", "actionParam": "pazi"},
                                               "conditionInfo": {"conditionType": "Mark", "markId": "Sun"}}]}}]}])");
    auto& data = CollectionData::instance();
    // The part is added as Flow_Behaviour_Side and fetched by the more general type, so both kinds
    // of story can be handled alike.
    auto& flow = stage.Get<Flow_Behaviour>("Neighbour");
    stage.Step(0.25f, 6);
    EXPECT_EQ(SaidBy(stage["Neighbour"]), "zhongzi");
    data.AddItem("Mooli");
    data.MarkItem("Rain", 1);
    // No time passes between the rain and the checks below, so the failure, the discarding and the
    // switched objects must be complete when these calls return.
    flow.OnClick();
    EXPECT_EQ(SaidBy(stage["Neighbour"]), "pazi");
    EXPECT_TRUE(data.IsFailedMission("SS_Mooli"));
    EXPECT_EQ(data.GetDiscardItemCount("Mooli"), 1);
    EXPECT_FALSE(stage["Basket"].Active());
    EXPECT_TRUE(stage["Note"].Active() && flow.Enabled());
    data.MarkItem("Sun", 1);
    EXPECT_FALSE(flow.Enabled());
    // The behaviour is off at once, but its bubble gets 1.25 seconds to go away.
    stage.Step(0.25f, 5);
    EXPECT_EQ(SaidBy(stage["Neighbour"]), "");
}

// This scene has no ItemManager, no FlowManager and no bubbles, and the story names no mission and
// no second list. Failing must still take the item from the progress and show the note, without
// leaning on those helpers.
TEST(SideStory, FailsWholeWhereNobodyKeepsItems) {
    Stage stage(R"([{"name": "Note", "active": false},
                    {"name": "Neighbour", "parts": ["engine.BoxCollider", {"GameFlow.Flow_Behaviour_Side": {
                        "discardItems": ["Mooli"], "disableCondition": {"conditionType": "Mark", "markId": "Rain"},
                        "activeTargetOnDisable": "Note", "behaviours": [
                            {"conditionInfo": {"conditionType": "UseItem", "itemId": "Mooli"}}]}}]}])");
    stage.Step(0.25f, 6);
    CollectionData::instance().AddItem("Mooli");
    CollectionData::instance().MarkItem("Rain", 1);
    EXPECT_FALSE(CollectionData::instance().HasItem("Mooli"));
    EXPECT_TRUE(stage["Note"].Active());
}

/// The village of spring, played with the mouse.
struct SpringVillage : Stage {
    SpringVillage() : Stage("Spring") { UIGameElement::Show(); }
    // Gives the pixel where the mouse finds a thing. An interface element's position already
    // serves as pixels. For a thing in the world the camera is first moved over it and given two
    // seconds, because the conversion depends on where the camera stands at that moment. A call
    // may therefore move the view and let time pass.
    engine::Vec2 Place(std::string_view thing) {
        auto& object = (*this)[thing];
        if (object.Get<engine::UIRect>()) return object.Position().xy();
        RTS_Camera::instance()->ForceSetPos(MiddleOf(object));
        Step(0.25f, 8);
        return engine::Camera::Main()->ToPixels(MiddleOf(object));
    }
    void Tap(std::string_view thing) { Click(Place(thing)), Step(0.25f, 12); }
    // The receiver's place is worked out first, in a statement of its own, since it may move the
    // camera and the order of arguments is not fixed. The thing must be an interface element:
    // looking up one in the world would move the camera again, and the pixel kept in "to" would no
    // longer meet the receiver.
    void Give(std::string_view thing, std::string_view whom) {
        auto to = Place(whom);
        Drag(Place(thing), to), Step(0.25f, 12);
    }
};

/// The kite is swapped in the last term and flies after the feast, also in progress of an older game in which both
/// stories had failed.
TEST(SideStory, OfSpringIsNotLostByGoingOn) {
    SpringVillage village;
    auto& data = CollectionData::instance();
    for (auto mission : {"S_Prelog", "S_Paste"}) data.FinishMission(mission);
    for (auto token : {"YaToken", "WaterToken", "FlashToken", "LeafToken", "FlowerToken"}) data.AddItem(token);
    // Both stories are failed before the first step, as an older game would have left them. Ten
    // seconds later both villagers must still ask for their things.
    for (auto story : {"SS_Kite", "SS_Mooli"}) data.FailMission(story);
    village.Step(0.25f, 40);
    EXPECT_EQ(SaidBy(village["Little Reed's voice"]), "SS_Kate");
    EXPECT_EQ(SaidBy(village["Granny Willow's other voice"]), "SS_Mooli");
    // The tent is tapped twice before the next line drags the lollipop out of the bar.
    for (int touch = 0; touch < 2; touch++) village.Tap("Sweet tent");
    village.Give("Lollipop in the bar", "Little Bean's face");

    // The mark and the finished mission bring on the festival, which must be there before the
    // gifts are handed over.
    data.MarkItem("S_Cups", 1);
    data.FinishMission("S_ShenLon");
    village.Step(0.25f, 40);
    EXPECT_TRUE(village["Festival"].ActiveInScene());
    village.Give("Kate in the bar", "Little Reed");
    village.Tap("Radish");
    village.Give("Mooli in the bar", "Granny Willow at her window");
    // A finish has to replace the failure set at the start. The kite then flies, and the note on
    // the signpost must stay hidden.
    for (auto story : {"SS_Kite", "SS_Mooli"}) EXPECT_TRUE(data.IsFinishedMission(story)) << story;
    EXPECT_TRUE(village["Kite"].ActiveInScene());
    EXPECT_FALSE(village["Note on the signpost"].ActiveInScene());
}

TEST(Machines, GoByMarks) {
    Content content{{"GlobalParams.asset.json", *engine::ReadContent("GlobalParams.asset.json")},
                    {"machines/door.machine.json", R"({"vars": {"text": {"mark": "Sun"}}, "states": {"Shut": {},
                        "Look": {"do": [{"PM_CheckMarkCount": {"markId": "$mark", "eventTrue": "YES", "eventFalse": "NO"}}],
                                 "on": {"YES": "Open", "NO": "Shut"}}, "Open": {}}})"}};
    Stage stage(R"([{"name": "Door", "parts": [{"engine.Machine": {"file": "door"}}]}])");
    auto& door = stage.Get<engine::Machine>("Door");
    CollectionData::instance().MarkItem("Sun", 1);
    // The expected state changes from row to row, so a machine that kept its last answer would be
    // noticed. "Sun" was marked once and leads to "Open", while "Rain" was not marked and leads to
    // "Shut".
    for (auto [mark, state] : {std::pair{"Sun", "Open"}, {"Rain", "Shut"}, {"Sun", "Open"}, {"", "Shut"}}) {
        *door.Find<std::string>("mark") = mark;
        // The variable is written before the state is entered, because the action reads "$mark"
        // when it runs. One step is then enough for its answer to lead out of "Look".
        door.SetState("Look");
        stage.Step();
        EXPECT_EQ(door.ActiveState(), state) << mark;
    }
}
