// Cards that are leafed through, rows that go round, long lists that follow the selection.
#include "engine/data/store.h"
#include "engine/names/register.h"
#include "engine/render/screen_size.h"
#include "engine/ui/image.h"
#include "engine/ui/selection.h"
#include "tests/stage.h"
#include "tool_core/tools.h"
#include "ui/carousel.h"
#include "ui/looping_rows.h"
#include "ui/view_keeper.h"

using engine::Vec2;
using QvTool::QvCanvasScrollCtrl, QvTool::QvCanvasScrollItem;

/// Cards a hundred units apart, in the middle of a window of 1920x1080.
struct Cards : Stage {
    // The settings are pasted into the controller's properties, so a text that isn't empty must
    // begin with a comma. C0 alone is written with a QvCanvasScrollItem; the other cards have
    // theirs from the controller once it has loaded, and Card() relies on that. The 40 frames let
    // the row come to rest.
    explicit Cards(const std::string& settings = "", int count = 5)
        : Stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "View",
         "parts": ["engine.Image", {"engine.UIRect": {"size": [900, 100]}},
           {"engine.ScrollView": {"content": "Row", "viewport": "Middle", "vertical": false, "wheelStep": 0}},
           {"QvTool.QvCanvasScrollCtrl": {"scrollRect": "View", "item01": "C0", "loadOnStart": true)" +
                settings + R"(}}],
         "children": [
           {"name": "Middle", "parts": [{"engine.UIRect": {"size": [100, 100]}}]},
           {"name": "Row", "parts": ["engine.UIRect", "engine.LinearLayout", {"engine.FitToContent": {"width": true}}],
            "children": [{"name": "C0", "parts": ["engine.UIRect", "engine.Image", "QvTool.QvCanvasScrollItem"]})" +
                Others(count) + "]}]}]}]") {
        Step(shortFrame, 40);
    }
    static std::string Others(int count) {
        std::string others;
        for (int i = 1; i < count; i++)
            others += R"(, {"name": "C)" + std::to_string(i) + R"(", "parts": ["engine.UIRect", "engine.Image"]})";
        return others;
    }
    QvCanvasScrollCtrl& Carousel() const { return Get<QvCanvasScrollCtrl>("View"); }
    Ref<QvCanvasScrollItem> Card(const std::string& name) const { return (*this)[name].Get<QvCanvasScrollItem>(); }
    /// Which card rests in the middle; empty: none does.
    std::string Middle() const {
        // 960 is the middle of the window. Position is looked at, not motion: a card within a
        // tenth of a pixel counts even if the row is passing by.
        for (auto& item : Carousel().GetItems())
            if (std::abs(item->worldPos().x - 960) < 0.1f) return item->object().name;
        return "";
    }
    void Click(Vec2 at) {
        Mouse().Press(at);
        Step(shortFrame);
        Mouse().Release();
        Step(shortFrame);
    }
};

TEST(Carousel, BringsTheClickedCardToTheMiddleWhereItIsLargest) {
    Cards stage;
    // With true the card is in place within two frames; with false the tests below allow twenty.
    stage.Carousel().SetAndStickItem(stage.Card("C1"), true);
    stage.Step(shortFrame, 2);
    ASSERT_EQ(stage.Middle(), "C1");
    // The size falls by 0.2 for a place away from the middle and ends at 1 two places away.
    for (auto& [card, scale] : {std::pair("C1", 1.4f), {"C0", 1.2f}, {"C2", 1.2f}, {"C3", 1.0f}, {"C4", 1.0f}})
        EXPECT_NEAR(stage[card].LocalScale().x, scale, 0.001f) << card;

    std::string clicked;
    stage.Carousel().onClickCurSelectedItem.Add({}, [&](auto item) { clicked += item->object().name; });
    stage.Click({1160, 540});
    EXPECT_EQ(stage.Carousel().curShowItem(), stage.Card("C3"));
    stage.Step(shortFrame, 8);
    EXPECT_EQ(stage.Middle(), "");  // on its way
    stage.Step(shortFrame, 10);
    EXPECT_EQ(stage.Middle(), "C3");
    // The first click just brought C3 here, from 200 units to the right of C1. The event is for a
    // click on the card that is already selected, as the next one is.
    EXPECT_EQ(clicked, "");
    stage.Click({960, 540});
    EXPECT_EQ(clicked, "C3");

    // The scroll view has a wheelStep of 0, so the notch takes the carousel one card on and
    // doesn't shift the view by pixels.
    stage.Mouse().Scroll(-1);
    stage.Step(shortFrame, 20);
    EXPECT_EQ(stage.Middle(), "C4");
}

TEST(Carousel, ComesToRestWithACardInTheMiddleHoweverItIsLetGo) {
    // A drag is steps times 20 pixels, with cards 100 apart. Nine steps are 180 from C0, nearest
    // to C2 at 200, where the row settles if held still or without inertia. Eight are 160, but let
    // go in the swing they run on to C4. Twelve are 240, beyond C1, the last of two, so the row
    // comes back.
    struct {
        const char* what;
        int cards;
        bool inertia;
        int steps, rest;  // of 20 pixels to the left, and frames of holding still
        float notch;      // of the wheel, once it is let go
        const char *soon, *last;
    } cases[] = {{"let go at rest", 5, true, 9, 64, 0, "C2", "C2"},
                 {"let go in the swing", 5, true, 8, 0, 0, "", "C4"},
                 {"let go in the swing, and the wheel finds no card before the first", 5, true, 8, 0, 1, "", "C4"},
                 {"let go in the swing beyond the end of a short row", 2, true, 12, 0, 0, "", "C1"},
                 {"without inertia", 5, false, 9, 0, 0, "C2", "C2"}};
    for (auto& [what, cards, inertia, steps, rest, notch, soon, last] : cases) {
        Cards stage("", cards);
        stage.Carousel().SetAndStickItem(stage.Card("C0"), true);
        stage.Get<engine::ScrollView>("View").inertia = inertia;
        std::string moves;
        // The text keeps number and order: one start and one end in each case, even where a swing
        // and the way to a card follow the drag.
        stage.Carousel().onMoveStart.Add({}, [&] { moves += "start "; });
        stage.Carousel().onMoveEnd.Add({}, [&] { moves += "end "; });
        stage.Step(shortFrame, 2);
        stage.Mouse().Press({960, 540});
        stage.Step(shortFrame);
        for (int i = 1; i <= steps; i++) {
            stage.Mouse().Move({960 - 20.0f * float(i), 540});
            stage.Step(shortFrame);
        }
        if (rest) stage.Step(shortFrame, rest);
        stage.Mouse().Release();
        stage.Step(shortFrame);
        // The notch asks for a card before C0 and finds none; it must not stop the swing between
        // two cards.
        if (notch != 0) stage.Mouse().Scroll(notch);
        stage.Step(shortFrame, 19);
        EXPECT_EQ(stage.Middle(), soon) << what;
        stage.Step(shortFrame, 300);
        EXPECT_EQ(stage.Middle(), last) << what;
        EXPECT_EQ(moves, "start end ") << what;
    }
}

TEST(Carousel, RemembersTheChosenCard) {
    const std::string remembers = R"(, "recordCurrentItem": true, "recordKey": "Shelf")";
    Cards stage(remembers);
    stage.Carousel().SetCurrentItem(stage.Card("C3"));
    EXPECT_EQ(engine::store.GetInt("Shelf"), 3);
    // Moves the row but not the record: switching the view off and on leads back to C3, which
    // SetCurrentItem stored as 3.
    stage.Carousel().SetAndStickItem(stage.Card("C1"), false);
    stage.Step(shortFrame, 20);
    EXPECT_EQ(stage.Middle(), "C1");
    stage["View"].SetActive(false);
    stage["View"].SetActive(true);
    stage.Step(shortFrame, 20);
    EXPECT_EQ(stage.Middle(), "C3");

    engine::store.SetInt("Shelf", 7);  // there were more once
    // An index beyond the five cards is passed over: the row stays at C3 and doesn't go to the
    // last card.
    stage["View"].SetActive(false);
    stage["View"].SetActive(true);
    stage.Step(shortFrame, 20);
    EXPECT_EQ(stage.Middle(), "C3");
}

TEST(Carousel, ClosesUpAroundItsMiddleWhenACardGoes) {
    Cards stage;
    auto& carousel = stage.Carousel();
    carousel.SetAndStickItem(stage.Card("C3"), true);
    stage.Step(shortFrame);
    carousel.RemoveItem(stage.Card("C1"));
    // Checked before a frame has run: C1 lay before C3, so the row must shift by one place at
    // once, and the layout in the next frames must not shift it again.
    EXPECT_EQ(stage.Middle(), "C3");
    stage.Step(shortFrame, 3);
    EXPECT_EQ(stage.Middle(), "C3");

    carousel.BtnNextItem();
    stage.Step(shortFrame, 5);
    // The goal of the move is gone, and as no card follows C4, the one before it becomes the
    // current one.
    carousel.RemoveItem(stage.Card("C4"));  // on its way to the middle
    EXPECT_EQ(carousel.curShowItem(), stage.Card("C3"));
    stage.Step(shortFrame, 20);
    EXPECT_EQ(stage.Middle(), "C3");

    // C0 is switched off and not destroyed, so it can still be looked up. With C1 and C4 gone as
    // well, 2 of 5 remain.
    carousel.RemoveItem(stage.Card("C0"));  // the pattern stays
    EXPECT_FALSE(stage["C0"].Active());
    EXPECT_EQ(carousel.GetItems().size(), 2u);
}

TEST(Carousel, MakesRoomAroundItsMiddleWhenCardsCome) {
    for (int count : {1, 2, 4, 5}) {
        Cards stage("", count);
        auto middle = stage.Middle();
        EXPECT_NE(middle, "") << count;
        auto add = [&](int place, const char* name) {
            auto card = QvTool::QvExtension::Clone(stage.Card("C0"));
            card->object().name = name;
            // The place among the siblings is set first, since AddItem is told nothing but the
            // card.
            card->object().SetSiblingIndex(place);
            stage.Carousel().AddItem(card);
            return card;
        };
        // In front, second and last: two cards have been added by the third turn, so count + 2 is
        // the place behind them all.
        for (int place : {0, 1, count + 2}) {
            add(place, "New");
            EXPECT_EQ(stage.Middle(), middle) << count << " at " << place;
            stage.Step(shortFrame, 20);
            EXPECT_EQ(stage.Middle(), middle) << count << " at " << place;
        }
        // The new card is called to the middle before a frame has laid it out.
        stage.Carousel().SetAndStickItem(add(0, "First"), false);
        stage.Step(shortFrame, 20);
        EXPECT_EQ(stage.Middle(), "First") << count;
    }
}

// ---- rows that go round ---------------------------------------------------------------------------------------------

/// Shows a letter.
class LetterSlot : public QvTool::ScrollChildItemOf<LetterSlot> {
public:
    std::string shown, next;
    void OnRefresh(Ref<LetterSlot> source) override { shown = source->shown; }
    // Puts the letter aside for RefreshToCache. While letters go round, a slot can thus still hand
    // its old letter on; writing to shown here would pass a new one on instead.
    void CacheItem(Ref<LetterSlot> source) override {
        ScrollChildItemOf::CacheItem(source);
        next = source->shown;
    }
    void RefreshToCache() override {
        shown = next;
        // Goes back to zero in the same call that changes the letter, so both show together.
        parent->object().SetLocalPosition({});
    }
    DESCRIBE(LetterSlot, (QvTool::ScrollChildItemOf<LetterSlot>), (shown))
};
class LetterRow : public QvTool::ScrollChildCtrlOf<LetterSlot> {
    DESCRIBE(LetterRow, (QvTool::ScrollChildCtrlOf<LetterSlot>), ())
};
REGISTER(LetterSlot)
REGISTER(LetterRow)

struct Letters : Stage {
    // The direction goes into the row's settings and into the places of the slots, so the two
    // agree: the third slot lies at [200, 0] or [0, 200].
    explicit Letters(bool isHorizontal)
        : Stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "Row",
            "parts": ["engine.Image", {"engine.UIRect": {"size": [900, 900]}},
                      {"LetterRow": {"items": ["A", "B", "C", "D", "E"], "isSticky": true, "isHorizontal": )" +
                std::string(isHorizontal ? "true" : "false") + R"(}}], "children": [)" + Slots(isHorizontal) +
                "]}]}]") {
        Step(shortFrame, 2);
    }
    static std::string Slots(bool isHorizontal) {
        std::string slots;
        for (int i = 0; i < 5; i++) {
            std::string letter(1, char('A' + i)), along = std::to_string(i * 100);
            slots += std::string(i ? "," : "") + R"({"name": ")" + letter +
                     R"(", "parts": [{"engine.UIRect": {"position": )" +
                     (isHorizontal ? "[" + along + ", 0]" : "[0, " + along + "]") + R"(}},
                      {"LetterSlot": {"shown": ")" +
                     letter + R"("}}], "children": [{"parts": ["engine.UIRect"]}]})";
        }
        return slots;
    }
    std::string Read() const {
        std::string letters;
        // Read slot by slot: the slots keep their order and the letters travel, so EABCD means
        // that the first slot now shows E.
        for (auto& slot : Row().items) letters += slot->shown;
        return letters;
    }
    LetterRow& Row() const { return Get<LetterRow>("Row"); }
};

TEST(LoopingRow, GoesOnByWholeSlots) {
    // Slots are 100 apart and the way is rounded to whole ones: 130 gives 1, 170 gives 2, -70
    // gives -1 and -20 none. Vertically the letters go the other way, so 130 gives BCDEA there.
    struct {
        float way;
        bool isHorizontal;
        const char* expected;
    } cases[] = {{130, true, "EABCD"}, {170, true, "DEABC"}, {-20, true, "ABCDE"},  {-70, true, "BCDEA"},
                 {100, true, "EABCD"}, {0, true, "ABCDE"},   {130, false, "BCDEA"}, {-70, false, "EABCD"}};
    for (float height : {1080.0f, 2160.0f}) {
        for (auto& [way, isHorizontal, expected] : cases) {
            // A global, so it is set before the stage is built and put back after the loops.
            engine::screenSize = {height * 16 / 9, height};
            Letters stage(isHorizontal);
            // The first move of 20 pixels gets the drag going, and the way is laid from its end.
            // It grows with the window: 130 becomes 260 pixels at a height of 2160 and means as
            // many slots.
            auto from = engine::screenSize * 0.5f, begin = from + Vec2(20, 20);
            auto to = begin + (isHorizontal ? Vec2(way, 0) : Vec2(0, way)) * (height / 1080);
            stage.Mouse().Press(from);
            stage.Step(shortFrame);
            stage.Mouse().Move(begin);
            stage.Step(shortFrame);
            stage.Mouse().Move(to);
            stage.Step(shortFrame);
            EXPECT_TRUE(stage.Row().IsBeginMoveing());
            stage.Mouse().Release();
            stage.Step(shortFrame, 16);
            EXPECT_EQ(stage.Read(), expected) << way << " at " << height;
            EXPECT_FALSE(stage.Row().IsBeginMoveing());
        }
    }
    engine::screenSize = {1920, 1080};
}

TEST(LoopingRow, IgnoresAMoveDuringAnotherAndGivesItselfToTheHand) {
    Letters stage(true);
    auto& row = stage.Row();
    int done = 0;
    row.onMoveDone = [&] { done++; };
    row.MoveDir(1, 0);
    stage.Step(shortFrame, 4);
    // Falls into the first move and is lost, neither queued nor added: the letters go on by one
    // slot and onMoveDone is called once.
    row.MoveDir(1, 0);
    stage.Step(shortFrame, 12);
    EXPECT_EQ(stage.Read(), "EABCD");
    EXPECT_EQ(done, 1);

    row.MoveDir(-2, 1);
    stage.Step(shortFrame, 4);
    // Ends the running move at once, from EABCD by -2 to BCDEA. The drag of 100 then leads one
    // slot on to ABCDE and is the third move done.
    row.OnBeginDrag({960, 540});  // the move is over in this moment
    EXPECT_EQ(stage.Read(), "BCDEA");
    row.OnDrag({1060, 540});
    row.OnEndDrag({1060, 540});
    stage.Step(shortFrame, 16);
    EXPECT_EQ(stage.Read(), "ABCDE");
    EXPECT_EQ(done, 3);
}

// ---- long lists -----------------------------------------------------------------------------------------------------

TEST(ViewKeeper, BringsTheSelectedEntryIntoSight) {
    // The view reaches from -200 to 200, and it is the middle of the entry that is brought inside:
    // -230 needs 30, 250 needs -50, and what lies on the edge stays.
    struct {
        float at, moves;  // from the middle of a view that is 400 wide
    } cases[] = {{-230, 30}, {-200, 0}, {100, 0}, {250, -50}};
    for (auto& [at, moves] : cases) {
        Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"name": "View",
            "parts": [{"engine.UIRect": {"size": [400, 100]}}, {"engine.ScrollView": {"content": "List", "vertical": false}},
                      "QvTool.ScrollRectViewKeeper"],
            "children": [{"name": "List", "parts": [{"engine.UIRect": {"size": [1200, 100]}}], "children": [
                {"name": "Entry", "parts": ["engine.UIRect", "engine.Button", "QvTool.ScrollRectViewItem"]}]}]}]}])");
        stage["Entry"].SetLocalPosition({at, 0});
        stage.Step(shortFrame);
        // No frame is stepped afterwards: the list has moved by the time Select returns.
        engine::Selection::Select(stage["Entry"]);
        EXPECT_NEAR(stage["List"].LocalPosition().x, moves, 0.01f) << at;
    }
}
