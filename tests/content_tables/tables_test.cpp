/*
 * Checks the lookups and texts of the content tables against the rows that ship with the game, so
 * editing a row can change an expected number or string here. The models are shared objects that
 * outlive a Stage, while what the player has found, the language and the season are set up through
 * the running game state. Most tests therefore open a Stage first, then change that state and ask
 * the same model again.
 */
#include "content_tables/bubble_tips.h"
#include "content_tables/hints.h"
#include "content_tables/items.h"
#include "content_tables/missions.h"
#include "content_tables/poems.h"
#include "content_tables/villager_order.h"
#include "engine/data/store.h"
#include "localisation/language.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "tests/stage.h"

using QvSystem::LanguageType, QvSystem::StaticLanguage;
using Lines = ModelHint::Lines;

// The id must be in the table, because GetModel returns nullptr for an unknown one.
static ModelCollection& Item(std::string_view id) { return *StaticCollection::GetModel(id); }
static void Collect(const std::string& id, int count = 1) {
    while (count--) CollectionData::instance().AddItem(id);
}

TEST(Items, AreSortedByWhatTheirRowsSay) {
    Stage stage;
    EXPECT_EQ(StaticCollection::GetIndex("WS_Papercut"), 181);
    // Ids are matched whole and as written, so this doesn't find WS_Papercut.
    EXPECT_EQ(StaticCollection::GetModel("papercut"), nullptr);
    EXPECT_EQ(StaticCollection::GetIndex(""), -1);
    EXPECT_EQ(StaticCollection::GetHiddenCount(Season::Winter), 3);
    EXPECT_EQ(StaticCollection::HiddenItemCount, 12);
    StaticLanguage::SetLanguage(LanguageType::Jp);
    EXPECT_EQ(StaticCollection::SumStoryCount(), 59);
    EXPECT_EQ(Item("Hammer").GetSeason(), Season::Fall);
    EXPECT_EQ(Item("Squama").Kind(), 2);
    EXPECT_TRUE(Item("S_Potherb").IsStatic() && Item("S_Potherb").IsMain() && Item("S_Rose").IsMain());
    // The same item gives another answer once CurSeason changes, as the season is compared at each
    // call.
    EXPECT_FALSE(Item("W_Gloves").IsCurrentSeason());
    FlowData::CurSeason = Season::Winter;
    EXPECT_TRUE(Item("W_Gloves").IsCurrentSeason());
}

TEST(Items, HaveTheIconsThatTheirSceneKnows) {
    // The comma keeps the temporary Stage alive until the comparison is done, and it is gone
    // before the next one is built.
    EXPECT_EQ((Stage(), Item("Rake").ResInfo().name), "Rake");  // outside of scenes, the season's
    Stage stage(R"([{"name": "Items", "parts": [{"GameFlow.ItemManager": {"seasonItemSprites": [["Rake"]]}}]}])");
    EXPECT_EQ(Item("Rake").ResInfo().name, "Rake");
    // Seed is missing from the scene's list, so there is no sprite but an error to take.
    EXPECT_EQ(Item("Seed").Sprite(), nullptr);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Items, TellHowManyOfThemAreFound) {
    Stage stage;
    // The text leaves out a count of one: none gives x0, one gives an empty string, four give x4.
    EXPECT_EQ(Item("Seed").ItemNumText(), "x0");
    Collect("Seed");
    Collect("F_Mooncake", 4);
    EXPECT_EQ(Item("Seed").ItemNameAndNum(), std::string(Item("Seed").ItemName()) + "(1/3)");
    EXPECT_EQ(Item("Seed").ItemNumText(), "");
    EXPECT_EQ(Item("F_Mooncake").ItemNumDesc(), "");
    EXPECT_EQ(Item("F_Mooncake").ItemNumDescCom(), "(4/999)");
    EXPECT_EQ(Item("F_Mooncake").ItemNumText(), "x4");
    EXPECT_TRUE(Item("Seed").CanCollect());
    // One and two more make three, the limit shown as (1/3) above.
    Collect("Seed", 2);
    EXPECT_FALSE(Item("Seed").CanCollect());

    std::string finished;
    // The answer is read before each Collect, so it stands for 0, 1 and 2 pancakes: finished holds
    // at exactly one and is lost again with the second.
    for (int i = 0; i < 3; i++, Collect("Mpancake")) finished += Item("Mpancake").IsCollectFinish() ? "yes " : "no ";
    EXPECT_EQ(finished, "no yes no ");
    EXPECT_EQ(Item("Mpancake").ItemNumText(), "∞");

    // A static item shows its information only after it was used; merely being in the table isn't
    // enough.
    EXPECT_FALSE(Item("S_Potherb").CanShowInfo());
    CollectionData::instance().UseStaticItem("S_Potherb");
    EXPECT_TRUE(Item("S_Potherb").CanShowInfo());
}

TEST(Items, SpeakTheLanguageOfThePlayer) {
    Stage stage;
    EXPECT_EQ(Item("Rake").ShortDescription(), Item("Rake")["lockDesc_en"]);
    // Without a text of its own, an item gets the general words for one not yet collected, in the
    // player's language.
    EXPECT_EQ(Item("M_Frog").ShortDescription(), "（Not Collected）");
    StaticLanguage::SetLanguage(LanguageType::Cn);
    EXPECT_EQ(Item("Rake").ShortDescription(), "（未获得）");
    EXPECT_EQ(Item("Shiitake").ShortDescription(), Item("Shiitake")["lockDesc"]);
    EXPECT_EQ(Item("Rake").ItemName(), Item("Rake").Name());
    StaticLanguage::SetLanguage(LanguageType::Jp);
    // Having a story doesn't depend on the language, so a story can be there while its Japanese
    // text is empty.
    EXPECT_TRUE(Item("S_Rose").HasStory());
    EXPECT_EQ(Item("S_Rose").StoryDescription(), "");
}

TEST(Texts, OfAnUnknownLanguageAreStillReadable) {
    Stage stage;
    // Written straight into the store, as a number that stands for no language. Each kind of text
    // then falls back in its own way: names on English, hints on Chinese, the description and the
    // title on their bare frame.
    engine::store.SetInt("Language", 9);
    EXPECT_EQ(Item("Rake").ItemName(), Item("Rake").Name_en());
    EXPECT_EQ(Item("Rake").ShortDescription(), "（）");
    EXPECT_EQ(StaticHint::GetModel("SP001")->Hints(), StaticHint::GetModel("SP001")->Hints(LanguageType::Cn));
    EXPECT_EQ(StaticPoetrySeason::GetModel_All()->TitleLocal(), "<color=#6865f9></color>");
}

TEST(Hints, RevealTheirLinesInTime) {
    Stage stage;
    engine::now.timeScale = 2;
    auto &neighbour = *StaticHint::GetModel("SP001"), &shears = *StaticHint::GetModel("SP014");
    // At a time scale of 2, half a second of the stage is one scaled second, so the steps can be
    // counted as seconds. The limit of 100 ends the loop if no line ever comes.
    auto until = [&](ModelHint& hint) {  // scaled seconds until the next line
        float seconds = 0;
        do stage.Step(0.5f), seconds++;
        while (!hint.UpdateTimeCount() && seconds < 100);
        return seconds;
    };
    EXPECT_EQ(neighbour.GetHints(), Lines());
    EXPECT_TRUE(neighbour.UpdateTimeCount());  // without a delay: at once
    // Revealing a line starts the countdown for the next one, here 30 seconds.
    EXPECT_EQ(neighbour.GetCountTime(), 30);
    EXPECT_EQ(until(neighbour), 30);
    EXPECT_EQ(neighbour.GetHints(), neighbour.GMGetHints());
    // With all lines shown there is nothing left to count, so it stays false and the time at 0.
    EXPECT_FALSE(neighbour.UpdateTimeCount());
    EXPECT_EQ(neighbour.GetCountTime(), 0);

    EXPECT_EQ(until(shears), 60);
    StaticLanguage::SetLanguage(LanguageType::Jp);
    EXPECT_EQ(shears.GetHints(), Lines{"id:S_GardenShears"});

    auto& seeds = *StaticHint::GetModel("SP003");
    // The frame lasts 100 scaled seconds, far beyond the 30 that the second line waits, yet each
    // call reveals one line and two calls are needed for two.
    stage.Step(50);  // a long frame still shows one line only
    EXPECT_TRUE(seeds.UpdateTimeCount());
    EXPECT_TRUE(seeds.UpdateTimeCount());
    EXPECT_EQ(seeds.GetHints().size(), 2u);
    EXPECT_EQ(seeds.GetHints(-1), Lines());
    // Makes the next line due at once: the frame after it takes no time, and the line comes all
    // the same.
    seeds.GMNextHint();
    stage.Step(0);
    EXPECT_TRUE(seeds.UpdateTimeCount());
    // Each line is written as its number, its delay and its text: the first comes after 0 seconds,
    // the second after 30.
    EXPECT_TRUE(seeds.E_ToString().starts_with("1 - 0 - " + std::string(seeds.Hints()[0]) + " | 2 - 30 - id:Seed01"));
}

TEST(Hints, KeepTheirLinesButNotTheirTimeFromRunToRun) {
    auto& hint = *StaticHint::GetModel("SP002");
    std::string progress;
    {
        // The inner block ends this run before the next Stage begins, and only the saved string is
        // carried over.
        Stage stage;
        hint.UpdateTimeCount();
        stage.Step(20);
        hint.UpdateTimeCount();
        // The first update showed a line and started 30 seconds, of which 20 have passed.
        EXPECT_EQ(hint.GetCountTime(), 10);
        progress = CollectionData::instance().SaveData();
    }
    Stage stage;
    EXPECT_FALSE(hint.IsShowing());
    CollectionData::instance().LoadData(progress);
    EXPECT_EQ(hint.GetHints().size(), 1u);
    // The line is back but the countdown starts over at 30, not at the 10 that were left.
    EXPECT_EQ(hint.GetCountTime(), 30);
}

TEST(Missions, KnowWhenAllSideStoriesAreDone) {
    Stage stage;
    struct Case {
        int season, finished;
        bool all;
    };
    // Season 0 stands for the whole year and needs 12, while season 1 needs 3. Season 5 has no
    // side stories, so none finished is enough.
    for (auto [season, finished, all] : {Case{1, 2, false}, {1, 3, true}, {0, 11, false}, {0, 12, true}, {5, 0, true}})
        EXPECT_EQ(StaticMission::IsFinishedSideMissions(season, finished), all) << season << " " << finished;
    // The log entry of the first case holds the finished and the needed number, 2 and 3.
    EXPECT_EQ(stage.TakeLog().front(), "判断当前支线 完成情况 2 - 3");
    auto& radish = *StaticMission::GetModel("SS_Mooli");
    EXPECT_TRUE(radish.IsSide());
    // A failed mission counts as triggered but not as finished.
    CollectionData::instance().FailMission("SS_Mooli");
    EXPECT_TRUE(radish.IsTrigger());
    EXPECT_FALSE(radish.IsFinished());
}

TEST(BubbleTips, NameTheirPictures) {
    // Picture names can't be worked out from the ids: one differs in a capital, the next
    // altogether.
    EXPECT_EQ(StaticBubbleTip::GetModel("S_NeedEgg")->AnimName(), "S_needEgg");
    EXPECT_EQ(StaticBubbleTip::GetModel("S_NeedMud")->AnimName(), "sp_mudcow");
    EXPECT_EQ(StaticBubbleTip::GetModel("WS_NeedScissiors")->GetSeason(), Season::Winter);
    EXPECT_EQ(StaticHumanOrder::GetModel("head (1)")->Order(), 41);
    EXPECT_FALSE(StaticHumanOrder::GetModel("Ray")->IsSpriteRenderer());
}

TEST(Poems, AreFoundBySeasonAndChapter) {
    Stage stage;
    EXPECT_EQ(StaticPoetry::GetModel(Season::Spring, 5)->templateID, "Spring_5");
    // Chapters count from 0, so 5 is the last of spring and 6 gives nullptr.
    EXPECT_EQ(StaticPoetry::GetModel(Season::Spring, 6), nullptr);
    EXPECT_EQ(StaticPoetry::GetModel(Season(0), 1), nullptr);
    EXPECT_EQ(StaticPoetry::GetModelBySceneName(Season::Summer), nullptr);  // never entered
    // The tip index picks the chapter for a season's scene; until it is set there is none to show.
    FlowData::instance().SetTipIndex(2);
    EXPECT_EQ(StaticPoetry::GetModelBySceneName(Season::Summer)->templateID, "Summer_2");
    EXPECT_EQ(StaticPoetry::GetRandomModelBySceneName("MainMenu"), nullptr);
    // The choice is random, so only the season in the id can be checked.
    EXPECT_TRUE(StaticPoetry::GetRandomModelBySceneName(Season::Winter)->templateID.starts_with("Winter_"));
    EXPECT_EQ(StaticPoetryPreface::GetCurSeasonModel()->Title(), "春");
    EXPECT_EQ(StaticPoetrySeason::GetModelBySceneName("MainMenu"), nullptr);
}

TEST(Poems, AreDressedForTheScreen) {
    Stage stage;
    StaticLanguage::SetLanguage(LanguageType::Cn);
    auto& term = *StaticPoetry::GetModel("Spring_0");
    auto coloured = [](std::string text) { return "<color=#dec32a>" + text + "</color>"; };
    EXPECT_EQ(term.TitleHasColor(), coloured("立春"));
    auto letters = term.GetWenZi(), sounds = term.GetPinyin();
    // Letters and sounds are read side by side by index, so the lists must be equally long. A
    // comma has an empty sound to keep them in step, and characters of the title are coloured in
    // both.
    ASSERT_EQ(letters.size(), sounds.size());
    EXPECT_EQ(letters[1], coloured("春"));
    EXPECT_EQ(sounds[1], coloured("chūn"));
    EXPECT_EQ(letters[4], "，");
    EXPECT_EQ(sounds[4], "");
    EXPECT_TRUE(term.GetSolarEn().find(coloured("Beginning of Spring")) != std::string::npos);
    // Passed by reference and overwritten with the choice. The 7 makes sure that the 0 below was
    // really written.
    int index = 7;
    EXPECT_EQ(term.GetRandomWriterAndPoetry(index), fmt::format("{}||{}", term.Poetry1(), term.Writer1()));
    EXPECT_EQ(index, 0);
    // There is no fourth poem here, so the first one's writer is given.
    EXPECT_TRUE(term.GetWriterAndPoetry_En(3).ends_with(fmt::format("\n<b>- {}</b>", term.Writer1_en())));

    auto& spring = *StaticPoetrySeason::GetModelBySeason(Season::Spring);
    EXPECT_EQ(spring.TitleLocal(), coloured("春"));
    // The index counts from 0 but the columns from 1, so index 0 means poetry1. The call before it
    // on this line has to come first, as it sets the index.
    auto chinese = spring.GetRandomWriterAndPoetry_Cn(index), number = std::to_string(index + 1);
    EXPECT_EQ(chinese, fmt::format("{}||{}", spring["poetry" + number], spring["writer" + number]));
    // Given the same index, the English text must belong to the poem just drawn in Chinese.
    EXPECT_EQ(spring.GetRandomWriterAndPoetry_En(index),
              fmt::format("{}\n- {}", spring["poetry" + number + "_en"], spring["writer" + number + "_en"]));
    EXPECT_EQ(spring.GetPoetries().size(), 3u);
}
