/*
 * Plays a table with three plates and a bank of four things, by clicks and drags, and reads the
 * outcome off the pictures. The fixture opens the table and counts wins, failures and laid steps
 * through the callbacks of the opener and the panel. Once the three plates are full the try is
 * judged: it is won, or all things go home and the same panel plays on, with the step count
 * running on, too.
 */
#include "puzzles/rule_place_bank.h"

#include "engine/maths/interpolate.h"
#include "tests/puzzles/room.h"

using namespace Puzzle;

/// The room with the Kitchen God's table: plates for sugar, wine and an apple.
struct FarewellTable : testing::Test {
    PuzzleRoom stage{"puzzles/RulePlaceBank"};
    int won = 0, failed = 0, steps = 0;

    FarewellTable() {
        stage.Step();
        auto& opener = stage.Get<TapOpenPlacing<RulePlaceInPanelCtrl>>("Kitchen table");
        opener.onFinished.Add({}, [this] { won++; });
        opener.onFailed.Add({}, [this] { failed++; });
        stage.Open("Kitchen table");
        // Set after opening, when the panel is there to be reached through its instance.
        panel().markCountStep = "Laid";
        panel().callCheckStep = true;
        panel().onCheckStep.Add({}, [this](int count) { steps = count; });
    }
    RulePlaceInPanelCtrl& panel() { return *RulePlaceInPanelCtrl::instance(); }
    // The first click takes something up, the second puts it down; the source may be a plate as
    // well as a place in the bank.
    void Lay(const char* thing, const char* plate) { stage.Click(thing), stage.Click(plate); }
    /// What is seen on the plates, and how many things in the bank.
    std::string Seen() {
        // Plates come in the order sweet, warm, fruit, then the number left in the bank: "Apple -
        // WineWind 2". The first eight characters of the sprite's name are cut off, so a shorter
        // name would throw.
        std::string seen;
        for (auto& slot : panel().slots)
            seen += slot->Picture()->IsOn() ? slot->Picture()->sprite->name.substr(8) + " " : "- ";
        return seen +
               std::to_string(std::ranges::count_if(panel().items, [](auto& item) { return item->Picture()->IsOn(); }));
    }
};

TEST_F(FarewellTable, ThingsGoWhereTheyAreLaid) {
    struct Case {
        const char *from, *to, *seen;
    };
    // Each row goes on from the one before. Laying on a full plate sends the old thing back to the
    // bank, which keeps its 3; moving between two full plates swaps them; the same plate or a
    // place in the bank changes nothing.
    for (auto& [from, to, seen] : std::initializer_list<Case>{{"Knife", "Sweet plate", "Knife - - 3"},
                                                              {"Apple", "Sweet plate", "Apple - - 3"},
                                                              {"Wine", "Fruit plate", "Apple - WineWind 2"},
                                                              {"Fruit plate", "Sweet plate", "WineWind - Apple 2"},
                                                              {"Sweet plate", "Sweet plate", "WineWind - Apple 2"},
                                                              {"Sweet plate", "Knife", "WineWind - Apple 2"}}) {
        Lay(from, to);
        EXPECT_EQ(Seen(), seen) << from << " to " << to;
    }
    // Let go where no plate is, it returns to the bank.
    stage.Drag(stage.PlaceOf("Sweet plate"), {30, 30});
    stage.Step(0.05f, 6);
    EXPECT_EQ(Seen(), "- - Apple 3");
    stage.Drag("Sugar", "Warm plate");
    EXPECT_EQ(Seen(), "- Sugar Apple 2");
    stage.Drag("Warm plate", "Sweet plate");
    EXPECT_EQ(Seen(), "Sugar - Apple 2");
    EXPECT_EQ(failed, 0);
    Lay("Wine", "Warm plate");
    // The last plate is filled, so closing now can't take the win away.
    panel().OnInputClose();
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
    // Five things laid from the bank and two moves between plates. The move onto itself, the
    // refused one and the one off the table don't count.
    EXPECT_EQ(steps, 7);
}

TEST_F(FarewellTable, AllFliesHomeAfterAWrongTry) {
    std::set<std::string> wanted;
    // insert reports false for a duplicate: two plates wanting the same thing could not both be
    // filled.
    for (auto& slot : panel().slots) EXPECT_TRUE(wanted.insert(slot->itemInfo).second) << "nobody can win";
    Lay("Wine", "Sweet plate"), Lay("Sugar", "Fruit plate"), Lay("Apple", "Warm plate");
    // Until the failure is reported, nothing may be taken up, not even the knife that lay in the
    // bank all along.
    for (int i = 0; i < 60 && !failed; i++) {
        stage.Click(stage["Knife"]);
        EXPECT_FALSE(panel().curPickUpItem()) << "before all lie there";
        stage.Step(0.05f);
    }
    EXPECT_EQ(failed, 1);
    EXPECT_EQ(Seen(), "- - - 4");
    Lay("Sugar", "Sweet plate"), Lay("Wine", "Warm plate"), Lay("Apple", "Fruit plate");
    stage.Step(0.25f, 20);
    EXPECT_EQ(won, 1);
    EXPECT_EQ(steps, 6);  // those of the first try, too
}

TEST_F(FarewellTable, ThingsLieWhereTheirPlaceHasThem) {
    panel().itemLocalPosInSlot = {0, 26};
    // The new offset is set while the table is already open, so the game is begun again with it.
    panel().OnRestart();
    auto isThere = [&](const char* plate) {
        auto& slot = *stage[plate].Get<RulePlaceInPanelSlot>();
        return Distance(slot.piece->Position(), slot.object().ToScene(engine::Vec3(0, 26))) < 0.01f;
    };
    // The third move swaps two pieces, which must both end on the offset and not where they were
    // let go.
    Lay("Apple", "Sweet plate"), Lay("Knife", "Warm plate"), Lay("Sweet plate", "Warm plate");
    EXPECT_EQ(Seen(), "Knife Apple - 2");
    // The empty plate's piece has to wait at the same point, too.
    EXPECT_TRUE(isThere("Sweet plate") && isThere("Warm plate") && isThere("Fruit plate"));
}

TEST_F(FarewellTable, ClosedWithSomethingInTheHandItBeginsAnew) {
    Lay("Wine", "Sweet plate");
    stage.Click("Sugar");
    // Hidden past the usual closing, with one thing laid and another taken up; neither may survive
    // to the next opening.
    panel().HidePanel();
    stage.Step(0.25f, 6);
    stage.Click("Kitchen table");
    stage.Step(0.25f, 4);
    EXPECT_EQ(Seen(), "- - - 4");
    EXPECT_FALSE(panel().curPickUpItem());
}
