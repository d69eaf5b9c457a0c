#include "engine/data/store.h"

#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "engine/data/files.h"
#include "tests/stage.h"

using engine::store;

TEST(Store, GivesBackWhatItWasGiven) {
    Stage stage;
    std::string odd = "a\tb\n\\n\"\x01\xFF 春";
    store.SetText("odd\tkey\n", odd);
    store.SetInt("three", 3);
    store.SetFloat("tenth", 0.1f);
    store.Flush();
    store.Forget();
    EXPECT_EQ(store.GetText("odd\tkey\n"), odd);
    EXPECT_EQ(store.GetFloat("tenth"), 0.1f);
    EXPECT_EQ(store.GetText("three", "other kind"), "other kind");
    store.Delete("three");
    EXPECT_FALSE(store.Has("three"));
    EXPECT_EQ(store.GetInt("three", 7), 7);
}

TEST(Store, SurvivesAKillRightAfterTheFrameThatSaved) {
    Stage stage;
    if (auto child = fork(); child == 0) {
        store.SetInt("coins", 5);
        stage.Step();
        kill(getpid(), SIGKILL);
    } else {
        waitpid(child, nullptr, 0);
    }
    EXPECT_EQ(store.GetInt("coins"), 5);
}

TEST(Store, TakesTheLastGoodCopyInPlaceOfADamagedFile) {
    Stage stage;
    store.SetInt("day", 1);
    stage.Step();
    store.SetInt("day", 2);
    stage.Step();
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
