/*
 * Checks the backups that copy stored records into files and bring them back. An index file names
 * the classes and gives each slot's time; saving and loading compare that time with the store's to
 * decide which side wins, unless they are forced. The fixture lays out both sides by hand: Store
 * writes the store's text and time, BinarySaveTo the files. The tests of saving and loading then
 * look at what is left on either side.
 */
#include "engine/data/files.h"
#include "engine/data/store.h"
#include "tests/stage.h"
#include "tool_core/records/binary_files.h"
#include "tool_core/records/saved_record.h"
#include "tool_core/tools.h"

using engine::store, engine::ticksPerSecond, QvTool::LocalTools;
using Index = QvTool::LocalDataMainLocalSpaceInfo;

namespace Shed {
enum class ED_ToolData { Rakes };
BOOST_DESCRIBE_ENUM(ED_ToolData, Rakes)
struct ToolData : QvTool::LocalData<ToolData, ED_ToolData> {};
struct BarrowData : QvTool::LocalData<BarrowData, ED_ToolData> {};  // not used by every run
}  // namespace Shed
using Shed::ToolData;

struct Backups : testing::Test {
    // Comes before folder, since members are built in this order and the path is asked for once
    // the stage stands.
    Stage stage;
    std::string folder = LocalTools::SaveLocalPath();

    Backups() {
        QvTools::CreateDir(folder);
        // Asking for the record makes it one that this run uses, unlike BarrowData.
        ToolData::instance();
    }
    std::string File(const std::string& name) { return folder + name + ".sav"; }
    static std::string Rakes(int count) { return fmt::format(R"({{"Rakes":"{}"}})", count); }
    /// What the store knows of a slot; nothing for a time of 0.
    static void Store(int slot, int seconds, int rakes) {
        store.SetText(LocalTools::GetKey("ToolData", slot), Rakes(rakes));
        store.SetText(LocalTools::TimeKey, fmt::format("{}:{}", slot, seconds * ticksPerSecond));
        // The time was written straight to the store, so LocalTools has to read it anew.
        LocalTools::ReloadTime();
    }
};

TEST_F(Backups, AreFilesThatOthersCanRead) {
    auto hex = [&] {
        std::string text;
        auto file = *engine::ReadFile(File("text"));
        for (unsigned char byte : file) text += fmt::format("{:02x}", byte);
        return text;
    };
    QvTools::BinarySaveTo("abc", File("text"));
    EXPECT_EQ(hex(), "0001000000ffffffff01000000000000000601000000036162630b");
    QvTools::BinarySaveTo(std::string(200, 'x'), File("text"));
    // Byte 22 begins the length, in groups of seven bits with the lowest first: 200 is 128 + 72,
    // so c8 (72 with the high bit set), then 01. The first two x follow as 78 78.
    EXPECT_EQ(hex().substr(44, 8), "c8017878");
    EXPECT_EQ(QvTools::BinaryReadOf<std::string>(File("text")), std::string(200, 'x'));
    // A missing file reads as an empty value, not as an error.
    EXPECT_EQ(QvTools::BinaryReadOf<std::string>(File("none")), "");
    QvTools::BinarySaveTo(Index{{{3, 7}, {0, 5}}, {"ToolData"}}, File("index"));
    auto index = QvTools::BinaryReadOf<Index>(File("index"));
    EXPECT_EQ(index.dictTick, (std::vector<std::pair<int, engine::Ticks>>{{3, 7}, {0, 5}}));
    EXPECT_EQ(index.classNames, std::vector<std::string>{"ToolData"});
}

/// Cut off anywhere, longer than it says, or of the other kind: never more than an error.
TEST_F(Backups, RefuseWhatIsNotTheirs) {
    QvTools::BinarySaveTo("abc", File("text"));
    QvTools::BinarySaveTo(Index{{{3, 7}}, {"ToolData"}}, File("index"));
    EXPECT_ANY_THROW(QvTools::BinaryReadOf<Index>(File("text")));
    EXPECT_ANY_THROW(QvTools::BinaryReadOf<std::string>(File("index")));
    auto whole = *engine::ReadFile(File("index"));
    for (std::size_t length = 0; length < whole.size(); length++) {
        engine::WriteFile(File("cut"), std::string_view(whole).substr(0, length));
        EXPECT_ANY_THROW(QvTools::BinaryReadOf<Index>(File("cut"))) << length;
    }
    for (std::size_t place = 0; place < whole.size(); place++) {
        auto wrong = whole;
        wrong[place] = '\xff';
        engine::WriteFile(File("wrong"), wrong);
        // A changed byte can still leave a readable file, so a normal return passes too. An
        // exception of another type would fail the test.
        try {
            QvTools::BinaryReadOf<Index>(File("wrong"));
        } catch (const std::runtime_error&) {
        }
    }
    engine::WriteFile(File("long"), whole + "x");
    EXPECT_ANY_THROW(QvTools::BinaryReadOf<Index>(File("long")));
}

/// A backup of the second 20 with 2 rakes meets a store with 1 rake: which of the two is there afterwards, and when is
/// it from?
TEST_F(Backups, GoByWhatIsNewer) {
    struct Case {
        const char* name;
        int slot, storeTime;
        bool isForced, isDamaged;
        int savedRakes, savedTime, loadedRakes, loadedTime;
    };
    // At equal times neither side is overwritten: the save keeps the 2 rakes in the file, the load
    // the 1 in the store. For the damaged backup savedRakes isn't looked at.
    const Case cases[] = {{"the store is newer", 3, 30, false, false, 1, 30, 1, 30},
                          {"the store is older", 3, 10, false, false, 2, 20, 2, 20},
                          {"the store is older, forced", 3, 10, true, false, 1, 10, 2, 20},
                          {"the store is newer, forced", 3, 30, true, false, 1, 30, 2, 20},
                          {"both are of one time", 3, 20, false, false, 2, 20, 1, 20},
                          {"the store doesn't know the slot", 4, 10, false, false, 2, 20, 2, 20},
                          {"the backup is damaged", 3, 10, false, true, 0, 20, 1, 10}};
    auto lay = [&](const Case& one) {
        QvTools::BinarySaveTo(Rakes(2), File("ToolData_3"));
        if (one.isDamaged) engine::WriteFile(File("ToolData_3"), "moths");
        QvTools::BinarySaveTo(Index{{{3, 20 * ticksPerSecond}}, {"ToolData"}}, LocalTools::MainLocalSpaceFileName());
        // Clears what the last round left; in the case with slot 4, Store wouldn't overwrite it.
        store.Delete("ToolData_3");
        Store(one.slot, one.storeTime, 1);
    };
    auto seconds = [](const auto& slots) {
        for (auto& [slot, ticks] : slots)
            if (slot == 3) return int(ticks / ticksPerSecond);
        return 0;
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.name);
        lay(one);
        LocalTools::SaveToLocalSpace(one.isForced);
        if (!one.isDamaged) EXPECT_EQ(QvTools::BinaryReadOf<std::string>(File("ToolData_3")), Rakes(one.savedRakes));
        EXPECT_EQ(seconds(QvTools::BinaryReadOf<Index>(LocalTools::MainLocalSpaceFileName()).dictTick), one.savedTime);

        // Laid out anew, because the save may have changed the file and the index.
        lay(one);
        LocalTools::LoadFromLocalSpace(one.isForced);
        EXPECT_EQ(store.GetText("ToolData_3"), Rakes(one.loadedRakes));
        EXPECT_EQ(seconds(LocalTools::ParseSlotTime(store.GetText(LocalTools::TimeKey))), one.loadedTime);
        EXPECT_EQ(stage.TakeErrors().size(), one.isDamaged ? 1 : 0);
    }
}

/// A later run, which hasn't used the record, saves the slot; then all of the slot comes back.
TEST_F(Backups, HoldOneMomentOfASlot) {
    QvTools::BinarySaveTo(Rakes(1), File("BarrowData"));
    QvTools::BinarySaveTo(Index{{{0, 20 * ticksPerSecond}}, {"BarrowData"}}, LocalTools::MainLocalSpaceFileName());
    store.SetText("BarrowData", Rakes(2));
    Store(0, 30, 2);
    // The store is newer, so slot 0 is saved with its new time. If the old backup of BarrowData
    // stayed behind under that time, the forced load would bring back its 1 rake.
    LocalTools::SaveToLocalSpace(false);
    LocalTools::LoadFromLocalSpace(true);
    EXPECT_EQ(store.GetText("BarrowData"), Rakes(2));
}

/// How old the backups are is unknown then. Who wants it all the same can force it.
TEST_F(Backups, StayWhereTheirIndexIsDamaged) {
    QvTools::BinarySaveTo(Rakes(2), File("ToolData"));
    engine::WriteFile(LocalTools::MainLocalSpaceFileName(), "moths");
    Store(0, 10, 1);
    // Refused with an error, and the file keeps its 2 rakes; the forced save below reports an
    // error as well, but writes.
    LocalTools::SaveToLocalSpace(false);
    EXPECT_EQ(QvTools::BinaryReadOf<std::string>(File("ToolData")), Rakes(2));
    EXPECT_EQ(stage.TakeErrors().size(), 1);
    LocalTools::SaveToLocalSpace(true);
    EXPECT_EQ(QvTools::BinaryReadOf<std::string>(File("ToolData")), Rakes(1));
    EXPECT_EQ(stage.TakeErrors().size(), 1);
}

TEST_F(Backups, AreWrittenOnce) {
    Store(0, 10, 1);
    LocalTools::SaveToLocalSpace(false);
    std::filesystem::remove(File("ToolData"));
    // The times are equal now, so nothing is written and the removed file does not come back.
    LocalTools::SaveToLocalSpace(false);
    EXPECT_FALSE(QvTools::HasFile(File("ToolData")));
}

TEST_F(Backups, TakeNoNameThatIsAPath) {
    // The file really exists at that path, so a missing entry in the store shows that the name was
    // refused, not that there was nothing to read.
    QvTools::BinarySaveTo(Rakes(9), folder + "../x.sav");
    QvTools::BinarySaveTo(Index{{{0, 20 * ticksPerSecond}}, {"../x"}}, LocalTools::MainLocalSpaceFileName());
    LocalTools::LoadFromLocalSpace(true);
    EXPECT_FALSE(store.Has("../x"));
}
