/*
 * Makes people speak through BubbleManager and then looks at the Bubble objects themselves: whom
 * they follow, what they show, how they move. The fixture builds a new village for each test, so
 * that the bubbles in it can be counted. Say, HideBubble and Step take a bubble through coming,
 * staying and going; much depends on whether frames pass between the calls.
 */
#include "scene_play/bubbles.h"

#include "engine/render/sprite_renderer.h"
#include "tests/stage.h"

/// The game's own bubbles, and people to speak.
struct Bubbles : testing::Test {
    Stage stage{R"([{"name": "Village", "from": "templates/bubbles.template"}, {"name": "Farmer", "at": [3, 1]},
                    {"name": "Boatman"}, {"name": "Gardener"}])"};

    // Null if no bubble follows that person. If several do, the last one found is returned, shown
    // or not.
    Ref<Bubble> Of(std::string_view who) {
        Ref<Bubble> found;
        for (auto& bubble : engine::world.FindAll<Bubble>())
            if (bubble->follow && bubble->follow->name == who) found = bubble;
        return found;
    }
    static std::string Picture(const Ref<Bubble>& bubble) {
        return bubble->object().Child("Swing/Paper/Tip/Picture")->Get<engine::SpriteRenderer>()->sprite->name;
    }
    static std::string Motion(const Ref<Bubble>& bubble) { return bubble->anim->anim->StateName(); }
    void Say(std::string_view who, const std::string& tip) { BubbleManager::ShowBubble(stage[who], tip); }
};

TEST_F(Bubbles, ChangeTheirPictureWithoutComingAgain) {
    Say("Farmer", "pazi");
    auto bubble = Of("Farmer");
    EXPECT_EQ(Motion(bubble), "BubbleEnterStay");
    stage.Step(0.25f, 4);
    BubbleManager::ShowBubble(stage["Farmer"], "S_NeedMud", {1, 2}, -2);
    // The same tip again changes nothing, not even the offset. So the bubble is later at (5, 0) +
    // (1, 2) = (6, 2), not 7 further.
    BubbleManager::ShowBubble(stage["Farmer"], "S_NeedMud", {7, 7});
    EXPECT_EQ(Of("Farmer"), bubble);
    EXPECT_EQ(Picture(bubble), "tips/sp_mudcow");
    EXPECT_EQ(Motion(bubble), "Float");
    stage["Farmer"].SetPosition({5, 0});
    stage.Step();
    EXPECT_EQ(bubble->object().Position(), (engine::Vec3{6, 2}));
    // -2 means twice the size and mirrored: only x becomes negative.
    EXPECT_EQ(bubble->object().LocalScale().xy(), (engine::Vec2{-2, 2}));
    EXPECT_TRUE(bubble->animTip->object().GetBelow<engine::SpriteRenderer>()->mirrored) << "twice: it is seen as drawn";
    Say("Farmer", "pazi");
    EXPECT_EQ(Picture(bubble), "tips/pazi");
    Say("Farmer", "Nonsense");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"Bubble config is null! please add to excel id:Nonsense"});
}

TEST_F(Bubbles, GoAndAreLentToOthersInTurn) {
    for (auto who : {"Farmer", "Boatman"}) Say(who, "pazi");
    auto first = Of("Boatman"), second = Of("Farmer");
    BubbleManager::HideBubble(stage["Boatman"]);
    stage.Step(0.5f);
    // Hidden twice, it may be given back only once; otherwise two people could later get the same
    // bubble.
    BubbleManager::HideBubble(stage["Boatman"]);
    BubbleManager::HideBubble(stage["Farmer"]);
    Say("Boatman", "pazi");  // too late: it goes
    stage.Step(0.5f, 3);
    EXPECT_EQ(first->object().Child("Swing")->LocalScale().x, 0);

    for (auto who : {"Gardener", "Boatman", "Farmer"}) Say(who, "pazi");
    EXPECT_EQ(Of("Gardener"), first);
    EXPECT_EQ(Of("Boatman"), second);
    EXPECT_EQ(Motion(first), "BubbleEnterStay");
    // Two bubbles are lent again, in the order in which they went, and only the third speaker
    // needs a new one.
    EXPECT_EQ(engine::world.FindAll<Bubble>().size(), 3);
}

TEST_F(Bubbles, StayForWhoeverHasMoreToSay) {
    Say("Farmer", "pazi");
    BubbleManager::ShowBubble_Side(stage["Farmer"], "SS_Mooli");
    BubbleManager::HideBubble(stage["Farmer"]);
    stage.Step(0.5f);
    Say("Farmer", "zhongzi");
    stage.Step(0.5f, 3);
    Say("Boatman", "pazi");
    EXPECT_EQ(engine::world.FindAll<Bubble>().size(), 3);
}

TEST_F(Bubbles, AreTheSameAfterTheyWereSwitchedOff) {
    Say("Farmer", "zhongzi");
    Say("Boatman", "zhongzi");
    auto farmer = Of("Farmer"), boatman = Of("Boatman");
    BubbleManager::HideBubble(stage["Boatman"]);
    // Off and on again. The Farmer's wish must come back, but not the Boatman's, which was hidden
    // before.
    for (int i = 0; i < 2; i++) stage.Get<BubbleManager>("Village").GM_ToggleBubbles();
    stage.Step(0.5f, 2);
    EXPECT_EQ(Picture(farmer), "tips/zhongzi");
    EXPECT_EQ(farmer->object().Child("Swing")->LocalScale().x, 1);
    EXPECT_EQ(boatman->object().Child("Swing")->LocalScale().x, 0);
}

TEST_F(Bubbles, CountWhatIsDoneOfAWishForSeveralThings) {
    Say("Farmer", "zhongzi");
    // One sign for each active dot, a star if it is filled. A wish without a count has no active
    // dots and gives an empty string. The step comes first so that the dots show the latest state.
    auto filled = [&] {
        stage.Step();
        std::string dots;
        for (auto& dot : Of("Farmer")->object().Child("Swing/Paper/Dots")->Children())
            if (dot->Active()) dots += dot->Child("Filled")->Active() ? '*' : '.';
        return dots;
    };
    EXPECT_EQ(filled(), "...");
    CollectionData::instance().AddItem("Seed");
    CollectionData::instance().UseItem("Seed");
    EXPECT_EQ(filled(), "*..");
    Say("Farmer", "S_NeedMud");
    EXPECT_EQ(filled(), "");
}
