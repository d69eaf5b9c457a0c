/*
 * Checks records whose keys are an enum and whose values are texts, stored as one JSON text per
 * record and slot. Values are set in the record and written by SaveData; LoadData, SetSlot and
 * presets bring in other values, and listeners hear of changes through eventOnValue. The record
 * objects are shared by the tests, while LocalTools holds the slot in use and the times of saving.
 * The preset tests apply stored texts from a zipped pack and build such a pack.
 */
#include "tool_core/records/saved_record.h"

#include "engine/data/store.h"
#include "tests/content.h"
#include "tests/stage.h"
#include "tool_core/extensions.h"
#include "tool_core/records/save_packs.h"

using engine::store, QvTool::LocalTools;

namespace Garden {

enum class ED_PlantData { Score, Name };
BOOST_DESCRIBE_ENUM(ED_PlantData, Score, Name)

struct PlantData : QvTool::LocalData<PlantData, ED_PlantData> {
    // Score starts at 1, so a default can be told from a value that can't be parsed, which gives
    // 0.
    std::string GetDefaultValue(ED_PlantData key) const override { return key == ED_PlantData::Score ? "1" : ""; }
    using LocalData::GetDefaultValue;
    std::string SaveData() override {
        log += "save ";
        return LocalData::SaveData();
    }
    void OnSaveData() override { log += "write back "; }
    std::string log;
};
struct TreeData : QvTool::LocalData<TreeData, ED_PlantData> {};

}  // namespace Garden
using Garden::PlantData, Garden::TreeData;
using Key = Garden::ED_PlantData;

/// What the next start of the program would find.
static void Restart() {
    // Flush comes first: Forget would otherwise drop texts not yet written out. ForgetAll then
    // makes the records load anew.
    store.Flush();
    store.Forget();
    LocalTools::ForgetAll();
}

TEST(Records, AreStoredAsOneTextAndReadBack) {
    Stage stage;
    auto& record = PlantData::instance();
    record.log.clear();  // there is one for all tests
    EXPECT_EQ(record.GetInt(Key::Score), 1);
    // Reading a default writes nothing.
    EXPECT_FALSE(store.Has("PlantData"));
    record.AddInt(Key::Score, 11);
    record.SetData(Key::Name, "a\"b\n");
    record.SaveData();
    EXPECT_EQ(store.GetText("PlantData"), R"({"Score":"12", "Name":"a\"b\n"})");
    Restart();
    EXPECT_EQ(PlantData::instance().GetData(Key::Name), "a\"b\n");
    // Writes the defaults to the store at once and without going through SaveData, hence the
    // single "save " in the log.
    record.ClearData();
    EXPECT_EQ(store.GetText("PlantData"), R"({"Score":"1", "Name":""})");
    EXPECT_EQ(record.log, "save ");  // a record that keeps parsed values writes them back by itself
}

TEST(Records, TellEveryWriteButNotTheFirstLoad) {
    Stage stage;
    std::string log;
    PlantData::eventOnValue.Add({},
                                [&](Key key, std::string value) { log += EnumTools::NameOf(key) + "=" + value + " "; });
    auto& record = PlantData::instance();
    EXPECT_EQ(log, "");
    // Setting the value it already has is told too.
    record.SetData(Key::Score, "1");
    // Unheard is no key and is dropped, 1.50 keeps its text though it has no quotes, and Score is
    // told although the text lacks it.
    record.LoadData(R"({"Name": 1.50, "Unheard": "x"})");
    EXPECT_EQ(log, "Score=1 Score=1 Name=1.50 ");
}

TEST(Records, StayWholeWhenTheirTextIsDamaged) {
    Stage stage;
    auto& record = PlantData::instance();
    record.SetData(Key::Score, "5");
    // A text cut short is refused as a whole: the readable Score of 7 isn't taken either.
    record.LoadData(R"({"Score": "7", )");
    record.LoadData("");
    EXPECT_EQ(record.GetInt(Key::Score), 5);
    record.SetData(Key::Score, "abc");
    EXPECT_EQ(record.GetInt(Key::Score), 0);
    EXPECT_EQ(record.GetInt(Key::Name), 0);
    EXPECT_EQ(stage.TakeErrors().size(), 3u);
    store.SetText("PlantData", R"({"Score": "7")");
    Restart();
    EXPECT_EQ(PlantData::instance().GetInt(Key::Score), 1);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
    // After the save the damaged text is still there, under a key of its own.
    PlantData::instance().SaveData();
    EXPECT_EQ(store.GetText("PlantData.damaged"), R"({"Score": "7")");
}

TEST(Slots, KeepProgressApart) {
    Stage stage;
    engine::Ticks now = engine::Date{1970, 1, 1}.ToTicks() + 5;
    engine::localTimeForTests = [&now] { return now; };
    auto& record = PlantData::instance();
    record.SaveData();
    LocalTools::SetSlot(3);
    record.SetData(Key::Score, "9");
    record.SaveData();
    now += engine::ticksPerSecond;
    record.SaveData();
    // The 5 extra ticks are cut off, as times are kept in whole seconds. The second save of slot 3
    // is one second, 10000000 ticks, later.
    EXPECT_EQ(store.GetText("QvLocalTimeKey"), "0:621355968000000000,3:621355968010000000");
    EXPECT_TRUE(store.Has("PlantData_3"));
    Restart();
    EXPECT_EQ(PlantData::instance().GetInt(Key::Score), 9);
    LocalTools::SetSlot(0);
    EXPECT_EQ(record.GetInt(Key::Score), 1);
    LocalTools::DeleteSlot(3);
    EXPECT_FALSE(store.Has("PlantData_3"));
    EXPECT_EQ(store.GetText("QvLocalTimeKey"), "0:621355968000000000");
    // Entries whose slot or time isn't a number are skipped.
    EXPECT_EQ(LocalTools::ParseSlotTime("x:5,2:abc,3:7"), (LocalTools::Slots<engine::Ticks>{{3, 7}}));
}

TEST(Slots, AreWholeBeforeAnybodyHearsOfThem) {
    Stage stage;
    auto write = [](const std::string& text) {
        for (auto key : {Key::Score, Key::Name}) {
            PlantData::instance().SetData(key, text);
            TreeData::instance().SetData(key, text);
        }
        LocalTools::SaveAllData();
    };
    LocalTools::SetSlot(3);
    write("3");
    LocalTools::SetSlot(0);
    write("0");
    // This listener saves in the middle of a change of slot. Were TreeData still holding the
    // values of slot 0 then, they would be stored as TreeData_3.
    PlantData::eventOnValue.Add({}, [](auto, auto) { LocalTools::SaveAllData(); });
    LocalTools::SetSlot(3);
    for (auto* name : {"PlantData_3", "TreeData_3"})
        EXPECT_EQ(store.GetText(name), R"({"Score":"3", "Name":"3"})") << name;
}

TEST(Presets, ReplaceTheProgressOfTheSlotInUse) {
    engine::FlatJson pack{{"PlantData", R"({"Score":"0"})"},
                          {"PlantData_5", R"({"Score":"50"})"},
                          {"PlantData_2", R"({"Score":"20"})"},
                          {"PlantData_7", R"({"Score":)"},
                          {"QvLocalDescKey", R"({"1":"one", "2":"two"})"},
                          {"QvLocalTimeKey", "0:1,5:630822816000000000,2:3,7:4"}};
    Content content{{"pack.txt", QvTool::QvExtension::Zip(engine::WriteFlatJson(pack)) + "\n"}};
    Stage stage(R"([{"name": "Presets", "parts": [{"QvTool.LocalDataLoader": {"gzipAssets": "pack"}}]}])");
    auto& infos = stage.Get<QvTool::LocalDataLoader>("Presets").SlotInfo();
    ASSERT_EQ(infos.size(), 3u);
    // The description goes by position, not by slot: slot 5 comes first and gets "one". Slot 0
    // isn't offered, and midnight is written as 12.
    EXPECT_EQ(infos[0].GetInfoText(), "5\none\n00-01-01\n12:00:00");
    EXPECT_EQ(infos[1].desc, "two");
    PlantData::instance();
    // The preset of slot 5 has to land in the slot in use, here 4.
    LocalTools::SetSlot(4);
    EXPECT_TRUE(QvTool::ApplyPreset(infos[0]));
    EXPECT_EQ(PlantData::instance().GetInt(Key::Score), 50);
    EXPECT_EQ(store.GetText("PlantData_4"), R"({"Score":"50"})");
    // The text of slot 7 is cut short, so the preset is refused and the progress stays as it was.
    EXPECT_FALSE(QvTool::ApplyPreset(infos[2]));
    EXPECT_EQ(PlantData::instance().GetInt(Key::Score), 50);
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
}

TEST(Records, AreFoundByTheirClass) {
    Stage stage;
    EXPECT_EQ(QvTool::LocalDataBase::GetLocalData("Garden::PlantData"), &PlantData::instance());
    EXPECT_EQ(QvTool::LocalDataBase::GetLocalData("Garden::Weeds"), nullptr);
}

TEST(Presets, AreTakenFromThePresentProgress) {
    Stage stage(R"([{"name": "Presets", "parts": ["QvTool.LocalDataLoader"]}])");
    store.SetText("TreeData", R"({"Name":"Willow"})");  // of an earlier run; nobody has asked for it in this one
    LocalTools::SetLocalData("TreeData_3", R"({"Name":"of another slot"})");
    std::string pack;
    // The third preset has the description of the first and replaces it in its place, so two
    // remain and the first has the score 4.
    for (auto [score, desc] : {std::pair("3", "sown"), {"5", "grown"}, {"4", "sown"}}) {
        PlantData::instance().SetData(Key::Score, score);
        pack = QvTool::AddPreset(pack, desc);
    }
    auto& loader = stage.Get<QvTool::LocalDataLoader>("Presets");
    loader.gzipAssets = std::make_shared<engine::TextAsset>();
    loader.gzipAssets->text = pack;
    auto& presets = loader.SlotInfo();
    ASSERT_EQ(presets.size(), 2u);
    EXPECT_EQ(presets[1].desc, "grown");
    // With the stored text gone, Willow can come only from the pack.
    store.Delete("TreeData");
    EXPECT_TRUE(QvTool::ApplyPreset(presets[0]));
    EXPECT_EQ(PlantData::instance().GetInt(Key::Score), 4);
    EXPECT_EQ(TreeData::instance().GetData(Key::Name), "Willow");
}
