/*
 * Opens the collection book in a chosen chapter and checks which things it lists, how keys turn
 * its pages and how a thing tells its story. Open must come first, as it sets the chapter, opens
 * the window and fills pages. Names and Press then turn the state of the book into short texts
 * that can be compared.
 */
#include "front_end/collection_book.h"

#include "front_end/item_story.h"
#include "input/gameplay_input.h"
#include "input/input_mode.h"
#include "localisation/language.h"
#include "progress/collection_data.h"
#include "progress/flow_data.h"
#include "progress/statistics_data.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using GameFlow::UICollectionPanel, GameFlow::UIIllustrationCtrl, GameFlow::UIIllustrationItem, QvTool::UIPopupWindowCtrl;

/// A season in one of its chapters, and the book, opened.
struct CollectionBook : testing::Test {
    Stage stage{R"([{"name": "Sound", "parts": ["QvTool.SoundManager"]}, {"name": "Things", "parts": ["GameFlow.ItemManager"]},
        {"name": "Canvas", "parts": ["engine.Canvas"], "children": [{"from": "templates/popup-windows"}]}])"};
    UIIllustrationCtrl* pages = nullptr;

    void Open(int chapter) {
        FlowData::instance().SetTipIndex(chapter);
        GameInput::GamePlayInput::SwitchAction(GameInput::GamePlayInputType::GamePlay);
        auto book = UIPopupWindowCtrl::OpenDialogByPrefab(
            engine::LoadTemplate("season/book.template")->Get<UICollectionPanel>());
        book->OpenIllustration();
        Wait();
        pages = UIIllustrationCtrl::instance().Get();
    }
    void Wait() { stage.Step(0.05f, 12); }
    std::string Names() {
        std::string names;
        // Each entry ends in one blank, with a question mark before it where the title is hidden,
        // so counting blanks counts entries.
        for (auto& view : stage["Collection book"].GetAllBelow<UIIllustrationItem>())
            names += view->collection.name + (view->txtName->text == "？？？" ? "? " : " ");
        return names;
    }
    std::string Press(const char* key) {
        // Held for 0.6 seconds and then let go for as long; a key held that long must still turn
        // just one page.
        stage.Keyboard().Press(key);
        Wait();
        stage.Keyboard().Release(key);
        Wait();
        return std::to_string(pages->curShowNum);
    }
};

TEST_F(CollectionBook, ShowsWhatEachTermHas) {
    Open(0);
    EXPECT_EQ(Names(), "Papercut Rake Seed MudCow YaToken Mooli? ");
    pages->OnClickOpenToken(2);  // still to come
    EXPECT_EQ(pages->curShowNum, 1);
    // Page 1 is open already, and choosing its token again turns to all things.
    pages->OnClickOpenToken(1);
    EXPECT_EQ(pages->curShowNum, UIIllustrationCtrl::ShowAllNum);
    pages->OnClickTab();
    EXPECT_EQ(pages->curShowNum, 1);
}

TEST_F(CollectionBook, IsLeafedThroughWithKeys) {
    for (auto* key : {"w", "d"}) stage.Keyboard().Press(key);  // they still move the view
    Open(FlowData::Finished_);
    // Keys that were down before the book opened must not turn its pages, neither while held nor
    // when let go.
    for (auto* key : {"d", "w"}) {
        stage.Keyboard().Release(key);
        Wait();
    }
    EXPECT_EQ(pages->curShowNum, 6);
    EXPECT_EQ(Press("s"), "7");
    EXPECT_EQ(Press("d"), "6");
    EXPECT_EQ(Press("w") + Press("w"), "54");
    EXPECT_EQ(std::ranges::count(Names(), ' '), 8);
    CollectionData::instance().DictUsedItems->Set("S_Potherb", 1);
    // From page 4 this key goes straight to 7, which lists 34 things instead of 8.
    EXPECT_EQ(Press("a"), "7");
    EXPECT_EQ(std::ranges::count(Names(), ' '), 34);
    UIPopupWindowCtrl::HideCurrent();
    Wait();
    EXPECT_FALSE(UIPopupWindowCtrl::HasWindow());
}

TEST_F(CollectionBook, TellsStoriesToPlayersWithKeysOnly) {
    GameInput::GameInputManager::Load();
    CollectionData::instance().DictOwnedItems->Set("Rake", 1);
    Open(0);
    // The rake is second in this term's list, so two steps and enter must open it.
    Press("tab");
    Press("tab");
    Press("enter");
    ASSERT_TRUE(UIPopupWindowCtrl::IsCurrentWindow(stage["Thing from near"]));
    EXPECT_EQ(stage.Get<GameFlow::UIIllustrationPopPanel>("Thing from near").txtName->text, "Iron Rake");
}

TEST_F(CollectionBook, TellsStoriesOnce) {
    CollectionData::instance().DictOwnedItems->Set("Papercut", 1);
    Open(0);
    for (auto& view : stage["Collection book"].GetAllBelow<UIIllustrationItem>()) view->OnClickOpenInfo();  // one is found
    Wait();
    auto& detail = stage.Get<GameFlow::UIIllustrationPopPanel>("Thing from near");
    auto words = detail.txtDesc->text;
    EXPECT_EQ(Press("s"), "1") << "the book beneath must not hear it";
    // OnClickOK turns from the description to the story, back, and to the story again; shown
    // twice, the story still counts as read once.
    for (bool isStory : {true, false, true}) {
        detail.OnClickOK();
        EXPECT_EQ(detail.txtDesc->text != words, isStory);
    }
    EXPECT_EQ(StatisticsData::instance().GetItemReadedCount(), 1);
    UIPopupWindowCtrl::HideCurrent();
    Wait();
    EXPECT_TRUE(UICollectionPanel::instance()->CanInput());
}

TEST_F(CollectionBook, ClosesAThingThatHasNoStoryInThePlayersLanguage) {
    QvSystem::StaticLanguage::SetLanguage(QvSystem::LanguageType::Jp);
    CollectionData::instance().DictOwnedItems->Set("S_PeachFlower", 1);
    Open(2);
    for (auto& view : stage["Collection book"].GetAllBelow<UIIllustrationItem>()) view->OnClickOpenInfo();  // one is found
    Wait();
    auto& detail = stage.Get<GameFlow::UIIllustrationPopPanel>("Thing from near");
    EXPECT_FALSE(detail.toggleStory->object().Active());
    // Without a story there is nothing to turn to, so the same button closes the window, and the
    // thing counts as read all the same.
    detail.OnClickOK();
    Wait();
    EXPECT_TRUE(UICollectionPanel::instance()->CanInput());
    EXPECT_EQ(StatisticsData::instance().GetItemReadedCount(), 1);
}
