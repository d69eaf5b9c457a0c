// What the written texts must keep, so that everything that shows them works.
#include "content_tables/bubble_tips.h"
#include "content_tables/hints.h"
#include "content_tables/items.h"
#include "content_tables/missions.h"
#include "content_tables/poems.h"
#include "content_tables/villager_order.h"
#include "localisation/language.h"
#include "tests/stage.h"
#include "tool_core/enum_tools.h"

using Texts = std::vector<std::string_view>;

// The pieces are views into the text, so the text must outlive them. At least one piece comes
// back: an empty text gives one empty piece, and "a@@b" split at "@" gives "a", "" and "b". The
// separator must not be empty, as an empty one would be found at 0 for ever.
static Texts Split(std::string_view text, std::string_view at) {
    Texts pieces;
    for (std::size_t end; (end = text.find(at)) != text.npos; text.remove_prefix(end + at.size()))
        pieces.push_back(text.substr(0, end));
    pieces.push_back(text);
    return pieces;
}
// Counts the code points of UTF-8 by passing over continuation bytes, whose top two bits are 10. A
// Chinese letter of three bytes, such as E6 98 A5, therefore counts once.
static std::size_t Letters(std::string_view text) {
    return std::size_t(std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

/// More rows may come, but the story knows these, and lists show them in this order.
static void ExpectRows(const QvTool::StaticJsonBase& table, const Texts& known) {
    EXPECT_EQ(table.Count(), table.Rows());  // no id stands twice
    // Starting at -1 lets the first known id stand in row 0. The comparison is strict: rows 0, 4,
    // 9 pass, while 0, 9, 4 fail at the last id.
    for (int before = -1; auto id : known) {
        EXPECT_GT(table.GetIdxByTemplateID(id), before) << id;
        before = table.GetIdxByTemplateID(id);
    }
}

static void ExpectFull(const QvTool::StaticJsonBase& table, const Texts& known, const Texts& columns) {
    ExpectRows(table, known);
    // A column added to the table makes the counts differ until the test's list names it too, so
    // it can't go without the check for empty cells below.
    EXPECT_EQ(table.Columns(), int(columns.size()));
    for (auto id : table.allID())
        for (auto column : columns) EXPECT_NE(table.GetValue(id, column), "") << id << " " << column;
}

TEST(Texts, AreCompleteWhereAllIsShown) {
    auto& words = QvSystem::StaticLanguage::instance();  // grows with every window
    // Without known ids nothing is asked about the order of rows, but unique ids and filled cells
    // still are.
    ExpectFull(words, {}, {"En", "Cn", "TraCn", "Jp"});
    ExpectFull(StaticMission::instance(),
               {"S_Prelog", "SS_SortTea", "M_Prelog", "MS_Glowworm", "F_Prelog", "FS_Clothes", "W_Prelog", "WS_MakeCut"},
               {"from", "kind", "devDes", "desc", "desc_Finish"});
    ExpectFull(StaticBubbleTip::instance(),
               {"tiechun", "SS_Lollipop", "M_FindDuck", "MS_GlowJar", "F_NeedQuwen", "FS_PrayClothes", "W_NeedFire"},
               {"from", "kind", "devDes", "animName"});
    ExpectFull(StaticHumanOrder::instance(), {"Body", "Ray"}, {"order", "kind"});
    ExpectFull(StaticPoetry::instance(), {"Spring_0", "Winter_5"},
               {"title", "poetry1", "writer1", "poetry1_en", "writer1_en", "solar_en", "title_en", "solarcolor",
                "solar", "pinyin", "title_tra", "poetry_tra", "writer_tra", "solar_tra", "title_jp", "poetry_jp",
                "writer_jp", "solar_jp"});
    ExpectFull(StaticPoetryPreface::instance(), {"Spring", "Summer", "Fall", "Winter"},
               {"title", "poetry", "title_en", "poetry_en", "poetry_encn", "title_tra", "poetry_tra", "title_jp",
                "poetry_jp"});
    Texts columns{"title", "title_en", "title_tra", "title_jp", "titleColor"};
    // The columns are only views, so their strings need an owner that leaves them in place. A
    // deque doesn't move its elements when it grows at the end; a vector would, and the views
    // would dangle.
    std::deque<std::string> names;
    // Two stems, three numbers and four languages give 24 names, from "poetry1" to "writer3_jp",
    // which make 29 columns with the five above.
    for (auto stem : {"poetry", "writer"})
        for (auto number : {"1", "2", "3"})
            for (auto language : {"", "_en", "_tra", "_jp"})
                columns.push_back(names.emplace_back(std::string(stem) + number + language));
    ExpectFull(StaticPoetrySeason::instance(), {"Spring", "Summer", "Fall", "Winter", "other", "all"}, columns);
}

TEST(Texts, LeaveRoomForSecondsOnlyWhereTheyAreFilledIn) {
    auto& table = QvSystem::StaticLanguage::instance();
    for (auto id : table.allID())
        for (auto column : {"En", "Cn", "TraCn", "Jp"})
            EXPECT_EQ(table.GetValue(id, column).find("<s>") != std::string_view::npos, id == "HintWait") << id;
}

TEST(Texts, OfItemsStandExactlyWhereTheyAreRead) {
    auto& table = StaticCollection::instance();
    ExpectRows(table, {"Papercut", "StickyRiceBun", "FishFlake", "MS_GlowwormJar", "F_Aicao", "FS_Clothes", "W_Gloves"});
    // For these the Japanese story must be empty, not merely may be: once one is written, the test
    // fails until its id leaves this list.
    const Texts noJapaneseStory{"S_PeachFlower", "S_GloveFlower", "S_Rose", "MS_Amaranth"};
    auto sharedLock = StaticCollection::GetModel("Rake")->GetStr("lockDesc_en");
    for (auto id : table.allID()) {
        auto& item = *StaticCollection::GetModel(id);
        bool locked = item.IsHidden() || item.IsBranch();
        for (std::string language : {"", "_en", "_tra", "_jp"}) {
            SCOPED_TRACE(std::string(id) + language);
            EXPECT_NE(item["name" + language], "");
            EXPECT_NE(item["desc" + language], "");
            bool story = item.HasStory() && (language != "_jp" || !std::ranges::count(noJapaneseStory, id));
            EXPECT_EQ(item["storyDesc" + language] != "", story);
            auto lock = item["lockDesc" + language];
            // A locked item needs a text in each language. For the others the English cell repeats
            // the one of Rake and the other three stay empty; M_Frog, if not locked, lacks even
            // the English one.
            if (locked)
                EXPECT_NE(lock, "");
            else
                EXPECT_EQ(lock, language == "_en" && id != "M_Frog" ? sharedLock : "");
        }
    }
}

TEST(Texts, OfHintsGoLineByLine) {
    auto& table = StaticHint::instance();
    ExpectRows(table, {"SP001", "SP016", "M001", "M022", "F001", "F020", "W001", "W027"});
    for (auto id : table.allID()) {
        auto chinese = Split(table.GetValue(id, "strHints"), "@");
        // Delays belong to lines by position, so both cells must split into equally many pieces.
        EXPECT_EQ(Split(table.GetValue(id, "strDelays"), "@").size(), chinese.size()) << id;
        for (auto column : {"strHints", "strHints_tra", "strHintsEn", "strHints_jp"}) {
            auto lines = Split(table.GetValue(id, column), "@");
            // The loop below reads chinese[i] by the index of this column's lines, so a difference
            // in length has to end the test here.
            ASSERT_EQ(lines.size(), chinese.size()) << id << " " << column;
            for (std::size_t i = 0; i < lines.size(); i++) {
                bool icons = chinese[i].starts_with("id:");
                // This also catches an empty cell, because Split turns it into one empty line.
                EXPECT_NE(lines[i], "") << id;
                // A line of icons holds ids instead of words, so it must be one in each language,
                // and then with the very same ids.
                EXPECT_EQ(lines[i].starts_with("id:"), icons) << id << " " << column;
                if (icons) EXPECT_EQ(lines[i], chinese[i]) << id << " " << column;
            }
        }
    }
}

TEST(Texts, OfSolarTermsFitTheirNamesAndSounds) {
    auto& table = StaticPoetry::instance();
    for (auto id : table.allID()) {
        SCOPED_TRACE(id);
        auto& term = *StaticPoetry::GetModel(id);
        EXPECT_EQ(Letters(term.Title()), 2u);
        EXPECT_TRUE(term["solar"].starts_with(term.Title()));
        EXPECT_TRUE(term["solar_tra"].starts_with(term.Title_tra()));
        EXPECT_NE(term["solar_en"].find(term.Title_en()), std::string_view::npos);
        EXPECT_NE(term["solar_jp"].find(term["title_jp"]), std::string_view::npos);
        EXPECT_EQ(Split(term["solar"], "，").size(), 2u);
        EXPECT_EQ(Split(term["pinyin"], "，").size(), 2u);
        auto sounds = term.GetPinyin();
        // The comma takes a place in the sounds as well, an empty one. If it follows five letters,
        // sounds[5] must be empty and no other may be.
        ASSERT_EQ(sounds.size(), Letters(term["solar"]));
        auto beforeComma = Letters(term["solar"].substr(0, term["solar"].find("，")));
        for (std::size_t i = 0; i < sounds.size(); i++) EXPECT_EQ(sounds[i].empty(), i == beforeComma);
        for (auto column : {"solar", "solar_tra", "title"})  // one 16-bit unit each
            for (char byte : term[column]) EXPECT_LT(static_cast<unsigned char>(byte), 0xF0);
    }
}

TEST(Texts, OfPrefacesNameTheSolarTermsInOrder) {
    for (auto season : {Season::Spring, Season::Summer, Season::Fall, Season::Winter}) {
        auto& preface = *StaticPoetryPreface::GetModel(EnumTools::NameOf(season));
        EXPECT_EQ(Letters(preface.Title()), 1u);
        auto english = Split(preface["poetry_en"], "\r\n"), chinese = Split(preface["poetry_encn"], "\r\n");
        // Both lists are indexed up to 5 below. The lines must be parted by "\r\n"; with a bare
        // "\n" they would stay one piece and fail here.
        ASSERT_EQ(english.size(), 6u);
        ASSERT_EQ(chinese.size(), 6u);
        for (int i = 0; i < 6; i++) {
            EXPECT_EQ(english[std::size_t(i)], StaticPoetry::GetModel(season, i)->Title_en());
            EXPECT_EQ(chinese[std::size_t(i)], StaticPoetry::GetModel(season, i)->Title());
        }
    }
}
