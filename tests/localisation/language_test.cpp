/*
 * Checks how the language is chosen and stored, how texts are looked up by key, and how the parts
 * on screen follow a change. Tests set the language through StaticLanguage, the store or the
 * machine's language, then read texts, sizes and active objects directly, mostly without a step,
 * since the listeners answer within the call. Content stands in for data files and is made before
 * the stage that reads them.
 */
#include "engine/application/application.h"
#include "engine/data/store.h"
#include "engine/text/text.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"
#include "localisation/language_objects.h"
#include "localisation/words.h"
#include "tests/content.h"
#include "tests/stage.h"

using namespace QvSystem;
using enum LanguageType;
using engine::Language, engine::store;

TEST(Language, IsThatOfTheMachineUntilThePlayerChooses) {
    struct Case {
        Language machine;
        LanguageType ours;
    };
    // A stage for each case, so that no choice is stored from the one before. Reading the language
    // must not store it either. A language without a counterpart, as 99, becomes En.
    for (auto [machine, ours] :
         {Case{Language::Chinese, Cn}, Case{Language::ChineseSimplified, Cn}, Case{Language::ChineseTraditional, TraCn},
          Case{Language::Japanese, Jp}, Case{Language::English, En}, Case{Language(99), En}}) {
        Stage stage;
        engine::application->language = machine;
        EXPECT_EQ(StaticLanguage::curLanguage(), ours);
        EXPECT_FALSE(store.Has("Language"));
    }
    {
        // With LanguageEnable at 0 the machine's language does not count and Cn is used. The
        // braces end this content before the next stage is built.
        Content content{{"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LanguageEnable", 0]]}})"}};
        Stage stage;
        engine::application->language = Language::Japanese;
        EXPECT_EQ(StaticLanguage::curLanguage(), Cn);
    }
    Stage stage;
    // Stored as numbers: 2 is TraCn and 3 is Jp. The next after Jp is En, and going back from En
    // gives Jp again.
    store.SetInt("Language", 2);
    EXPECT_EQ(StaticLanguage::curLanguage(), TraCn);
    StaticLanguage::SetToNext();
    EXPECT_EQ(store.GetInt("Language"), 3);
    StaticLanguage::SetToNext();
    EXPECT_TRUE(StaticLanguage::IsEn());
    StaticLanguage::SetToPrevious();
    EXPECT_TRUE(StaticLanguage::IsJp());
    int told = 0;
    StaticLanguage::eventOnChange.Add({}, [&] { told++; });
    // Listeners are told even when the language stays the same.
    StaticLanguage::SetLanguage(Jp);  // the same once more
    EXPECT_EQ(told, 1);
}

TEST(Language, HasATextForEveryKey) {
    Stage stage;
    // A language given here goes before the current one.
    EXPECT_EQ(StaticLanguage::GetDesc("HintWait", En), "Next Hint time: <s>");
    StaticLanguage::SetLanguage(Jp);
    EXPECT_EQ(StaticLanguage::GetTxt("IP_tip_listen"), "聴いて");
    // Empties the log, so the two messages below are those of the two failed calls. Keys have to
    // match in upper and lower case, and a missing one gives an empty text.
    stage.TakeLog();
    EXPECT_EQ(StaticLanguage::GetDesc("hintwait"), "");
    EXPECT_EQ(StaticLanguage::GetDesc(""), "");
    EXPECT_EQ(stage.TakeLog(),
              (std::vector<std::string>{"Model is null the id is hintwait", "id can't null! Check it!!"}));
}

TEST(Language, IsFollowedByAllThatShowsIt) {
    // Of the two rows for Jp the first has to win, so 99 is never seen. Font only has no key and
    // keeps its text, while its size follows.
    Content content{{"fonts/main.asset.json", R"({"engine.Font": {}})"},
                    {"fonts/brush.asset.json", R"({"engine.Font": {}})"},
                    {"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LanguageEnable", 1]]}})"}};
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Word", "parts": [{"engine.Text": {"size": 20}}, {"QvSystem.LanguageText": {"key": "Winter",
            "tableInfos": [["Jp", "fonts/brush", 30], ["Jp", "fonts/main", 99], ["TraCn", null, 0]]}}]},
        {"name": "Font only", "parts": [{"engine.Text": {"text": "1/3", "size": 20}},
            {"QvSystem.LanguageText": {"tableInfos": [["Jp", null, 30]]}}]},
        {"name": "Title", "parts": ["QvSystem.LanguageObj"], "children": [
            {"name": "title en"}, {"name": "title cn"}, {"name": "title tracn"}, {"name": "title jp"}]},
        {"name": "Own words", "parts": ["engine.Text", {"Words": {"En": "for {0}", "Cn": "给{0}", "Jp": "{0}に"}}]}]}])");
    auto& word = stage.Get<engine::Text>("Word");
    auto& number = stage.Get<engine::Text>("Font only");
    // Joins the names of all that is active, so a second title left on would show in the result.
    auto shown = [&] {
        std::string all;
        for (auto& child : stage["Title"].Children())
            if (child->Active()) all += child->name;
        return all;
    };
    stage.TakeErrors();  // these fonts have no files
    EXPECT_EQ(word.text, "Winter");
    EXPECT_EQ(shown(), "title en");
    stage["Word"].SetActive(false);  // it follows all the same
    auto& own = stage.Get<engine::Text>("Own words");
    // The filled value has to be kept, as it is put into the sentence of each language that
    // follows.
    stage.Get<Words>("Own words").Fill("2");
    EXPECT_EQ(own.text, "for 2");

    StaticLanguage::SetLanguage(Jp);
    EXPECT_EQ(word.text, "冬");
    EXPECT_EQ(word.size, 30);
    EXPECT_EQ(word.font->name, "brush");
    EXPECT_EQ(number.text, "1/3");
    EXPECT_EQ(number.size, 30);
    EXPECT_EQ(shown(), "title jp");
    EXPECT_EQ(own.text, "2に");

    // En has no row, so the 30 from Jp stays. The row of TraCn has neither font nor size and leads
    // back to 20.
    StaticLanguage::SetLanguage(En);  // without a row nothing changes
    EXPECT_EQ(word.size, 30);
    StaticLanguage::SetLanguage(TraCn);  // an empty row brings back what the author set
    EXPECT_EQ(word.size, 20);
    EXPECT_EQ(word.font->name, "main");
    // Words has no sentence for TraCn here, so it takes the one for Cn.
    EXPECT_EQ(own.text, "给2") << "left out where it reads the same";
}

TEST(Language, ChangesByAButtonThatShowsIt) {
    // With isPositve off, a click goes backwards: from En to Jp.
    Stage stage(R"([{"name": "Canvas", "parts": ["engine.Canvas"], "children": [
        {"name": "Button", "parts": ["engine.Image", {"engine.Button": {"leavesSideways": false}},
            {"QvSystem.UIBtnLanguage": {"isPositve": false,
            "tableObject": [["En", "English"], ["Jp", "Japanese"]]}}],
            "children": [{"name": "English"}, {"name": "Japanese"}]}]}])");
    auto &english = stage["Canvas/Button/English"], &japanese = stage["Canvas/Button/Japanese"];
    stage.Step();
    EXPECT_FALSE(japanese.Active());
    // The button lies in the middle of the canvas, at (960, 540). Press and click go in as one
    // input, so calls can follow each other without a release.
    auto click = [](int button) {
        engine::PointerInput input{{960, 540}, {}, {}};
        input.buttons[button] = {true, true};
        StepPointer(0, input);
    };
    // Button 1 must change nothing; only button 0 counts as a click.
    click(1);
    EXPECT_TRUE(StaticLanguage::IsEn());
    click(0);
    EXPECT_TRUE(StaticLanguage::IsJp());
    EXPECT_TRUE(japanese.Active());
    EXPECT_FALSE(english.Active());
    click(0);
    EXPECT_FALSE(japanese.Active());
    StaticLanguage::SetLanguage(QvSystem::LanguageType::En);
    // Tells whether the language is En after a push. Starting from En, a push to the right leaves
    // it and one to the left returns.
    auto push = [&](float x) {
        engine::PointerEvent event;
        event.move = {x, 0};
        stage.Get<QvSystem::UIBtnLanguage>("Canvas/Button").HandleMove(event);
        return StaticLanguage::IsEn();
    };
    EXPECT_FALSE(push(1));
    EXPECT_TRUE(push(-1)) << "keys go back and forth";
}

TEST(Language, GivesTemplatesAndSentencesOfItsOwn) {
    Content content{{"Welcome.template.json", R"({"name": "Welcome", "scale": 2})"},
                    {"GlobalParams.asset.json", R"({"GlobalParams": {"intParams": [["LanguageEnable", 1]]}})"}};
    Stage stage(R"([{"name": "Door", "layer": 3, "parts": [
        {"QvSystem.LanguageCreatePrefab": {"siblingIndex": 0, "tableObject": [["En", "Welcome.template"]]}},
        {"QvSystem.LanguageSentence": {"keys": ["Spr", "Sum"]}}]}])");
    auto& door = stage.Get<LanguageCreatePrefab>("Door");
    // Both copies stay as children. With siblingIndex 0 the second one goes to the front; it takes
    // the layer of Door, and its scale is 1 despite the 2 in the template.
    door.CreatePrefab();
    auto second = door.CreatePrefab();
    EXPECT_EQ(stage["Door"].Children().size(), 2u);
    EXPECT_EQ(stage["Door"].Children().front().get(), second.Get());
    EXPECT_EQ(second->LocalScale().x, 1);
    EXPECT_EQ(second->layer, 3);
    // There is no row for Cn, so nothing is made and CurInstance still holds the second copy.
    StaticLanguage::SetLanguage(Cn);
    EXPECT_FALSE(door.CreatePrefab());
    EXPECT_EQ(door.CurInstance, second);

    // Each call moves on by one key. After the last one the text is empty, until ClearRecord
    // starts again from the first.
    auto& sentence = stage.Get<LanguageSentence>("Door");
    EXPECT_EQ(sentence.GetNextText(), "春");
    EXPECT_TRUE(sentence.HasNextText());
    EXPECT_EQ(sentence.GetNextText(), "夏");
    EXPECT_FALSE(sentence.HasNextText());
    EXPECT_EQ(sentence.GetNextText(), "");
    sentence.ClearRecord();
    EXPECT_EQ(sentence.GetNextText(), "春");
}
