/*
 * Puts the store of saved values through a round trip, a sudden kill, a pause, damaged files and a
 * full disk. Values are set in memory and written by Flush, at a frame or on a pause, to
 * progress.txt, with the former good state kept in progress.last.txt. Forget drops what is in
 * memory, so the next read has to come from the disk.
 */
#include "engine/data/store.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <future>

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/worker.h"
#include "tests/stage.h"

using engine::store;

TEST(Store, GivesBackWhatItWasGiven) {
    Stage stage;
    // Tabs and line ends separate the entries in the file, so they must be escaped, and a
    // backslash followed by n must not come back as a line end. The \xFF shows that the text need
    // not be valid UTF-8.
    std::string odd = "a\tb\n\\n\"\x01\xFF 春";
    store.SetText("odd\tkey\n", odd);
    store.SetInt("three", 3);
    store.SetFloat("tenth", 0.1f);
    store.Flush();
    store.Forget();
    EXPECT_EQ(store.GetText("odd\tkey\n"), odd);
    EXPECT_EQ(store.GetFloat("tenth"), 0.1f);
    // A value of another kind counts as absent, so the fallback is returned.
    EXPECT_EQ(store.GetText("three", "other kind"), "other kind");
    store.Delete("three");
    EXPECT_FALSE(store.Has("three"));
    EXPECT_EQ(store.GetInt("three", 7), 7);
}

TEST(Store, SurvivesAKillRightAfterTheFrameThatSaved) {
    Stage stage;
    // The child has its own memory, so the 5 can reach the parent by way of the disk alone.
    // SIGKILL leaves the child no chance to tidy up or write later.
    if (auto child = fork(); child == 0) {
        store.SetInt("coins", 5);
        stage.Step();
        kill(getpid(), SIGKILL);
    } else {
        waitpid(child, nullptr, 0);
    }
    EXPECT_EQ(store.GetInt("coins"), 5);
}

/// As it is played: a worker writes beside the game, while another reads the next scene.
TEST(Store, IsOnTheDiskWhenThePlayerHasLookedAway) {
    Stage stage;
    // Work now runs on real threads. The switch is shared with the other tests, so it is set back
    // at the end.
    engine::workInsideCall = false;
    std::promise<void> saved;
    // Keeps the reading worker busy until the pause has returned. If the pause waited for this
    // work, the five seconds would run out and the check would fail.
    auto scene = [&] { EXPECT_NE(saved.get_future().wait_for(std::chrono::seconds(5)), std::future_status::timeout); };
    engine::OnWorker(scene, [] {});
    for (int coins = 1; coins <= 5; coins++) {
        store.SetInt("coins", coins);
        stage.Step();
    }
    store.SetInt("coins", 6);
    engine::application->SetPaused(true);
    saved.set_value();
    engine::FinishWork();
    auto written = engine::ReadFile(engine::dataFolder / "progress.txt");
    ASSERT_TRUE(written);
    EXPECT_TRUE(written->starts_with("int\tcoins\t6\n")) << *written;
    engine::application->SetPaused(false);
    stage.Step();
    engine::workInsideCall = true;
}

TEST(Store, KeepsWhatItCantRead) {
    Stage stage;
    std::filesystem::create_directories(engine::dataFolder);
    std::ofstream(engine::dataFolder / "progress.txt") << "int\tday\t9";
    std::ofstream(engine::dataFolder / "progress.last.txt") << "int\tday\t8";
    store.SetInt("day", 1);
    stage.Step();
    // Neither file can be read, so both are put aside under numbered names before day 1 is
    // written.
    EXPECT_EQ(engine::ReadFile(engine::dataFolder / "progress.damaged-1.txt"), "int\tday\t9");
    EXPECT_EQ(engine::ReadFile(engine::dataFolder / "progress.damaged-2.txt"), "int\tday\t8");
    store.Forget();
    EXPECT_EQ(store.GetInt("day"), 1);
}

TEST(Store, LeavesAloneWhatItMayNotRead) {
    Stage stage;
    // A folder in the file's place makes reading fail although something is there. Beginning anew
    // would risk overwriting it, so the store throws.
    std::filesystem::create_directories(engine::dataFolder / "progress.txt");  // no user can read that
    EXPECT_THROW(store.GetInt("day"), std::runtime_error);
    EXPECT_THROW(store.SetInt("day", 1), std::runtime_error);
    EXPECT_TRUE(std::filesystem::is_directory(engine::dataFolder / "progress.txt"));
}

TEST(Store, KeepsTheFileAndItsCopyWholeOnAFullDisk) {
    Stage stage;
    std::vector<bool> told;
    store.onTrouble.Add({}, [&](bool cantSave) { told.push_back(cantSave); });
    for (int day : {1, 2}) store.SetInt("day", day), stage.Step();
    auto files = [] {
        return std::pair(engine::ReadFile(engine::dataFolder / "progress.txt"),
                         engine::ReadFile(engine::dataFolder / "progress.last.txt"));
    };
    auto before = files();
    // Without this, writing past the limit would kill the process by signal; now the write fails
    // with an error, much as on a full disk.
    signal(SIGXFSZ, SIG_IGN);
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // "int\tday\t3\n" alone has 10 bytes, so 8 are too few. The hard limit is left as it was, or
    // the soft one could not be raised again.
    rlimit full{8, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    store.SetInt("day", 3);
    stage.Step(0.25f, 3);
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(files(), before);
    EXPECT_EQ(told, std::vector{true});
    EXPECT_EQ(stage.TakeErrors().size(), 1u);
    stage.Step();
    EXPECT_EQ(told, std::vector{true}) << "it is tried once a second";
    stage.Step(0.25f, 3);
    EXPECT_EQ(told, (std::vector{true, false}));
    store.Forget();
    EXPECT_EQ(store.GetInt("day"), 3);
}

TEST(Store, TakesTheLastGoodCopyInPlaceOfADamagedFile) {
    Stage stage;
    store.SetInt("day", 1);
    stage.Step();
    store.SetInt("day", 2);
    stage.Step();
    // std::ios::in keeps the file from being emptied: just the first nine bytes are overwritten,
    // which turns day 2 into 9 and leaves the rest.
    std::ofstream(engine::dataFolder / "progress.txt", std::ios::in) << "int\tday\t9";
    store.Forget();
    EXPECT_EQ(store.GetInt("day"), 1);
    store.SetInt("day", 3);  // the damaged file must not take the copy's place
    store.Flush();
    std::ofstream(engine::dataFolder / "progress.txt", std::ios::in) << "int\tday\t9";
    store.Forget();
    EXPECT_EQ(store.GetInt("day"), 1);
    EXPECT_EQ(stage.TakeLog().size(), 2u);
}
