/*
 * Checks how icons and villagers' pictures are looked up by season, first in the game's own
 * content and then in small asset files written for one test. Assets refer to each other and to
 * pictures by bare names, which the tests compare to see where a picture came from.
 */
#include "content_tables/resource_assets.h"

#include "scene_play/item_manager.h"
#include "tests/content.h"
#include "tests/stage.h"

// Only names are compared, so one tiny picture serves for all files.
static const std::string picture = R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)";

TEST(ResourceAssets, HaveTheIconsOfEverySeason) {
    Stage stage;
    auto rake = GameFlow::ItemManager::GetRefCollection("Rake", Season::Spring);
    ASSERT_TRUE(rake.uiIcon);
    EXPECT_EQ(rake.uiIcon->name, "items/Rake");
    EXPECT_EQ(rake.model(), StaticCollection::GetModel("Rake"));
    EXPECT_EQ(GameFlow::ItemManager::GetTokenRefCollection(2).name, "FlashToken");
    // A season without the icon still gives an entry, with an empty uiIcon.
    EXPECT_FALSE(GameFlow::ItemManager::GetRefCollection("Rake", Season::Fall).uiIcon);
}

// The lists are merged place by place: null takes the parent's picture, anything else replaces it,
// and places past the parent's end are kept. So P1 P2 P3 under null O2 null O4 O5 gives P1 O2 P3
// O4 O5. Coat and arm are merged singly within their pair.
TEST(ResourceAssets, PutVillagersOverTheirParents) {
    Content content{{"pictures/P1.svg", picture},
                    {"pictures/P2.svg", picture},
                    {"pictures/P3.svg", picture},
                    {"pictures/O2.svg", picture},
                    {"pictures/O4.svg", picture},
                    {"pictures/O5.svg", picture},
                    {"Parent.asset.json",
                     R"({"ResHuman": {"maleHeads": ["P1", "P2", "P3"], "coat_arm": {"groups": [["P1", "P2"]]}}})"},
                    {"Own.asset.json", R"({"ResHuman": {"parentRes": "Parent",
                        "maleHeads": [null, "O2", null, "O4", "O5"], "coat_arm": {"groups": [[null, "O2"]]}}})"},
                    {"ResManager.asset.json", R"({"ResManager": {"humanConfig": "Parent", "humanWinter": "Own"}})"}};
    Stage stage;
    std::string heads;
    auto winter = ResManager::GetHumanConfig(Season::Winter);
    for (auto& head : winter->GetMaleHeads()) heads += head->name + " ";
    EXPECT_EQ(heads, "P1 O2 P3 O4 O5 ");
    auto clothes = winter->GetCoat_Arms().at(0);
    EXPECT_EQ(clothes.coat->name + clothes.arm->name, "P1O2");
    // Fall has no entry of its own here and gets humanConfig, the very object that winter has as
    // its parent.
    EXPECT_EQ(ResManager::GetHumanConfig(Season::Fall), winter->parentRes);
}

// The second Rake is reported and dropped, and reading goes on to Kate.
TEST(ResourceAssets, KeepTheFirstOfTwoIconsWithOneName) {
    Content content{
        {"pictures/A.svg", picture},
        {"pictures/B.svg", picture},
        {"ResManager.asset.json", R"({"ResManager": {"collectionSpring": "Icons"}})"},
        {"Icons.asset.json", R"({"ResCollection": {"tableData": [["Rake", "A"], ["Rake", "B"], ["Kate", "B"]]}})"}};
    Stage stage;
    auto icons = ResManager::GetCollectionData(Season::Spring);
    EXPECT_EQ(icons->GetRefCollection("Rake").uiIcon->name, "A");
    EXPECT_EQ(icons->GetRefCollection("Kate").uiIcon->name, "B");
    EXPECT_EQ(stage.TakeErrors(), std::vector<std::string>{"two icons are named Rake"});
}
