/*
 * Drives the season scenes mostly by calling their methods directly, and checks what that leaves
 * in CollectionData, on the objects and in their Animators. Counts, items and marks in
 * CollectionData are the state that the objects share: a test changes them through a click or by
 * hand, then looks at how the objects answer. Animations and delays need stepped frames before
 * their result can be read, while counts and marks are often checked right after the call.
 */
#include "audio/sound_manager.h"
#include "engine/render/sprite_renderer.h"
#include "scenery/ice_bricks.h"
#include "scenery/lightning.h"
#include "scenery/spring_growth.h"
#include "scenery/statue.h"
#include "scenery/thunder.h"
#include "tests/stage.h"

using SeasonFlow::IceBrick;

static CollectionData& Data() { return CollectionData::instance(); }

TEST(IceBricks, ComeAshoreAndLeaveForTheSledge) {
    const std::string scene = R"([{"name": "Season", "parts": ["FlowManager"]},
                                  {"name": "Winter", "active": false, "children": [{"from": "terms/ice"}]}])";
    {
        Stage stage(scene);
        stage["Winter"].SetActive(true);
        stage.Step();
        auto& first = stage.Get<IceBrick>("First brick");
        auto& second = stage.Get<IceBrick>("Second brick");
        // Without a count of its own the brick ignores the click.
        first.OnClick();
        EXPECT_EQ(Data().GetCount("W_51Ice1"), 0);
        first.AddCount();
        second.AddCount();
        // The second brick has been given as much as the first, yet its click brings nothing
        // ashore while the first has not come.
        second.OnClick();
        EXPECT_EQ(Data().GetCount("W_51Ice2"), 1);
        EXPECT_FALSE(IceBrick::GetIceOnBank());
        first.OnClick();
        EXPECT_TRUE(first.IceIsOnBank());
        EXPECT_EQ(Data().GetCount(IceBrick::ctrlCount), 1);
        EXPECT_EQ(IceBrick::GetIceOnBank(), Ref(first));
        // The picture travels to the bank; two seconds are enough for it to arrive.
        stage.Step(0.25f, 8);
        EXPECT_NEAR(Distance(first.spr->object().Position(), first.curBankTrans->Position()), 0, 1e-3f);
    }
    Stage stage(scene);
    // Set while Winter is still inactive, so that the bricks find these counts when they wake. A
    // count of 2 stands for a brick on the bank: the first is there after two frames without any
    // click.
    Data().SetCount("W_51Ice1", 2);
    Data().SetCount("W_51Ice3", 2);
    stage["Winter"].SetActive(true);
    stage.Step(0.25f, 2);
    auto& first = stage.Get<IceBrick>("First brick");
    EXPECT_EQ(IceBrick::GetIceOnBank(), Ref(first));
    EXPECT_NEAR(Distance(first.spr->object().Position(), first.curBankTrans->Position()), 0, 1e-3f);
    // One more count sends the first brick from the bank to the board. The third, also at 2, takes
    // its place, and the second, which has no count, is passed over.
    IceBrick::GetIceOnBank()->AddCount();
    EXPECT_TRUE(first.IceIsOnBoard());
    EXPECT_EQ(IceBrick::GetIceOnBank(), IceBrick::GetIce(3));
}

TEST(Lightning, ReachesItsTargetForASecond) {
    struct Way {
        engine::Vec3 to;
        float degrees;
    };
    // Zero degrees points left and the angle grows clockwise, so it equals atan2(y, -x) of the way
    // to the target: {-2, 2} gives atan2(2, 2), which is 45, and {2, -2} gives atan2(-2, -2),
    // which is -135.
    for (auto& [to, degrees] : {Way{{0, 2}, 90}, Way{{0, -2}, -90}, Way{{-2, 0}, 0}, Way{{2, 0}, 180}, Way{{-2, 2}, 45},
                                Way{{2, -2}, -135}}) {
        Stage stage(
            R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]}, {"name": "Tree"}, {"from": "terms/lightning", "at": [3, 1], "parts": [{"SeasonFlow.W62_Fx_Lightning": {"target": "Tree"}}]}])");
        auto& bolt = stage["Lightning"];
        // Placed before the bolt is activated, because rotation and length are checked before a
        // frame has run. The bolt itself stands at {3, 1}, so a result that used the target's
        // position instead of the way to it would show.
        stage["Tree"].SetPosition(bolt.Position() + to);
        bolt.SetActive(true);
        auto& particle = stage.Get<engine::Particles>("Lightning/Bolt");
        EXPECT_NEAR(particle.rotation.z * 180 / 3.14159f, degrees, 0.01f);
        // The length of the particle is the distance: about 2.83 for {-2, 2}.
        EXPECT_NEAR(particle.size.x, Length(to), 1e-4f);
        stage.Step();
        EXPECT_EQ(particle.AliveCount(), 1);
        // With the step above this makes 1.25 seconds, after which the bolt has switched itself
        // off.
        stage.Step(0.25f, 4);
        EXPECT_FALSE(bolt.Active());
    }
}

TEST(FireWood, BurnsWithTheLastTorch) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
                    {"name": "Brush", "parts": [{"Spring.FireWood": {"iteminfo": {"collectionId": "FireTorch"}}}]}])");
    stage.Step();
    for (int i = 0; i < 3; i++) Data().AddItem("FireTorch");
    auto used = [] { return Data().GetUseItemCount("FireTorch"); };
    // Three marks are set, one of them is taken back and two more follow, yet the count is still
    // 0. In this sequence it moves with Use_FireTorch1 alone: marking that once gives 1, marking
    // it again gives 2, and taking back the plain Use_FireTorch changes nothing.
    for (auto* mark : {"Use_FireTorch", "Use_FireTorch1", "Use_FireTorch3"}) Data().MarkItem(mark, 1);
    Data().UnMarkItem("Use_FireTorch1");
    Data().MarkItem("Use_FireTorch2", 1);
    Data().MarkItem("Another", 1);
    EXPECT_EQ(used(), 0);
    Data().MarkItem("Use_FireTorch1", 1);
    EXPECT_EQ(used(), 1);
    Data().MarkItem("Use_FireTorch1", 1);
    EXPECT_EQ(used(), 2);
    Data().UnMarkItem("Use_FireTorch");
    EXPECT_EQ(used(), 2);
}

/// The third one waits for three waterings, and has a counter and a mark of its own.
TEST(Sapling, GrowsByGreenPower) {
    Stage stage(R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]},
                    {"name": "Water", "parts": [{"CountItem": {"key": "S_Watered", "maxCount": 3}}]},
                    {"name": "Power", "parts": [{"CountItem": {"key": "S_GreenPower", "maxCount": 3}}]},
                    {"from": "spring/young-tree", "parts": [
                        {"Spring.Sapling": {"saplingClickNum": 3}},
                        {"engine.Machine": {"vars": {"object": {"light": "Power"}}}}]}])");
    stage.Step(0.25f, 6);
    auto& tree = stage.Get<CountItem>("Young tree");
    auto& power = stage["Green light"];
    // Each round tries the tree with 0, 1 and 2 waterings done, and its counter must stay at 0
    // each time.
    for (int watered = 0; watered < 3; watered++) {
        tree.OnCountAdd();
        EXPECT_EQ(Data().GetCount("Sapling3"), 0);
        stage.Get<CountItem>("Water").OnClick();
    }
    // After the third watering the same call counts, and the third one lights the green light.
    for (int i = 0; i < 3; i++) tree.OnCountAdd();
    EXPECT_EQ(Data().GetCount("Sapling3"), 3);
    EXPECT_TRUE(power.Active());
    // Clicking the light finishes the tree; the mark and the counted green power are read after
    // two seconds, when the light is gone again.
    power.Get<ClickTrigger>()->InternalClick();
    stage.Step(0.25f, 8);
    EXPECT_TRUE(Data().IsMarkedItem("SaplingFinish_3"));
    EXPECT_TRUE(stage.Get<Spring::Sapling>("Young tree").IsFinished());
    EXPECT_EQ(Data().GetCount("S_GreenPower"), 1);
    EXPECT_FALSE(power.Active());
}

TEST(Statue, AsksForWhatIsMissing) {
    Stage stage(
        R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]}, {"from": "terms/statue"}])");
    stage.Step();
    auto& statue = stage.Get<ShenXiangScript>("Statue");
    auto shown = [&] {
        std::string names;
        // Joins the names of all active wishes, so comparing with a single name also proves that
        // no other wish is shown.
        for (std::string wish : {"Feather", "Rooster", "Scale"})
            if (stage[wish + " wish"].Active()) names += wish;
        return names;
    };
    auto state = [&] { return stage.Get<engine::Animator>("Statue's wish").StateName(); };
    // The statue asks in the order Feather, Rooster, Scale. Coq is given while it asks for the
    // Feather, so the Feather stays wished for in the second round, and the Rooster is never asked
    // for because the third round goes straight on to the Scale.
    for (auto [item, wish] : {std::pair{"Coq", "Feather"}, {"Feather", "Feather"}, {"Squama", "Scale"}}) {
        statue.OnClickToTip();
        EXPECT_EQ(shown(), wish);
        EXPECT_NE(state(), "BubbleExit");
        Data().AddItem(item);
        GameFlow::ItemManager::instance()->UseItem(ItemInfo(item), false);
        // The bubble leaves only when the item used is the one it shows: not for Coq, but for
        // Feather and Squama.
        EXPECT_EQ(state() == "BubbleExit", statue.curBubbleMode->IsUsed());
    }
    statue.OnClickToTip();
    EXPECT_EQ(state(), "BubbleExit");
}

TEST(WhiteTiger, RefusesWhatHeDoesNotWant) {
    Stage stage(
        R"([{"name": "Season", "parts": ["FlowManager", "GameFlow.ItemManager", "QvTool.SoundManager"]}, {"from": "terms/tiger"}])");
    stage.Step();
    auto& tiger = stage.Get<JZScript>("White Tiger");
    stage["Tiger's wish"].SetActive(true);
    tiger.EatOther();
    EXPECT_EQ(stage.Get<engine::Animator>("White Tiger/Head").StateName(), "jingzhe@eat");
    EXPECT_TRUE(QvTool::SoundManager::GetCurrentSoundPlay("JZ@Wrong"));
    struct Moment {
        float seconds;
        bool refuses;
    };
    // The seconds add up to 0.25, 0.75, 2.25 and 3 after the wrong food. The refusal therefore
    // appears between 0.25 and 0.75 and is gone by 3, and the wish is hidden for exactly as long
    // as it shows.
    for (auto [seconds, refuses] :
         {Moment{0.25f, false}, Moment{0.5f, true}, Moment{1.5f, true}, Moment{0.75f, false}}) {
        stage.Step(0.125f, int(seconds / 0.125f));
        EXPECT_EQ(stage["Tiger's no"].Active(), refuses);
        EXPECT_EQ(stage["Tiger's wish"].Active(), !refuses);
    }

    Data().AddItem("Chicken");
    auto& tip = stage.Get<JZItemTip>("Chicken in the bag");
    // Adding the item is followed by a Refresh by hand; using it hides the picture without another
    // one.
    tip.Refresh();
    EXPECT_TRUE(stage["Chicken at hand"].Active());
    GameFlow::ItemManager::instance()->UseItem(ItemInfo("Chicken"), false);
    EXPECT_FALSE(stage["Chicken at hand"].Active());
    tiger.PlayDialog();
    EXPECT_EQ(stage.Get<engine::Animator>("Tiger's thanks").StateName(), "Show");
}
