#include "progress/collection_data.h"
#include "tests/stage.h"

/// Whoever takes a cover for empty after one touch seeks elsewhere.
TEST(Hideouts, StayAsTheFirstTouchLeftThemForWhoeverComesBack) {
    Stage village("Spring");
    for (auto token : {"FlashToken", "LeafToken"}) Collection().AddItem(token);
    for (auto touched : {"S_Cabbages", "S_LogInRag", "S_SweetTent"}) Collection().SetCount(touched, 1);
    village.Step(1, 8);
    EXPECT_GT(village["Cabbages on the cart/Rabbit"].LocalScale().y, 0.5f);
    EXPECT_GT(village["Log in a rag/Lodger"].LocalScale().y, 0.5f);
    EXPECT_LT(village["Sweet tent/Shut flap"].LocalScale().x, 0.5f);
}
