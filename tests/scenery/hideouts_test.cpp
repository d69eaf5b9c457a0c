#include "progress/collection_data.h"
#include "tests/stage.h"

/// Whoever takes a cover for empty after one touch seeks elsewhere. Nothing moves again for whoever comes back.
TEST(Hideouts, StayAsTheFirstTouchLeftThemForWhoeverComesBack) {
    Stage village("Spring");
    for (auto token : {"WaterToken", "FlashToken", "LeafToken", "FlowerToken"}) Collection().AddItem(token);
    for (auto touched :
         {"S_Cabbages", "S_LogInRag", "S_SweetTent", "S_BroodyHen", "S_Ridge", "S_Rooster", "S_FeatherInHat"})
        Collection().SetCount(touched, 1);
    village.Step(0.02f, 10);
    EXPECT_GT(village["Cabbages on the cart/Rabbit"].LocalScale().y, 0.5f);
    EXPECT_GT(village["Log in a rag/Lodger"].LocalScale().y, 0.5f);
    EXPECT_LT(village["Sweet tent/Shut flap"].LocalScale().x, 0.5f);
    EXPECT_GT(village["Warm place/Brown hen"].LocalScale().y, 0.8f);
    EXPECT_LT(village["Wrong ridge/Tail"].LocalPosition().x, 0);
    EXPECT_GT(village["Lost feather/Feather"].LocalAngles().z, 40);
}

/// So he has left it who went before he had picked it up.
TEST(Hideouts, ShowWhatStillLiesInTheOpen) {
    Stage village("Spring");
    for (auto token : {"YaToken", "WaterToken", "FlashToken", "LeafToken"}) Collection().AddItem(token);
    struct {
        const char *cover, *thing;
    } open[]{{"S_BoatSeeds", "Seeds in the boat"}, {"S_BroodyHen", "Fresh egg"},
             {"S_Cabbages", "Second sapling"},     {"S_Bucket", "Bucket"},
             {"S_SweetTent", "Lollipop"},          {"S_HalfRabbit", "Garden shears"}};
    for (auto& [cover, thing] : open) Collection().SetCount(cover, 2);
    village.Step(1, 8);
    for (auto& [cover, thing] : open) EXPECT_TRUE(village[thing].ActiveInScene()) << thing;
}
