/*
 * Starts the real game as a child process and checks it from outside, by its exit code and a file
 * it writes. The fixture gives it a data folder of its own and a script that takes a picture once
 * the scene is up and then waits, so the picture tells the test that the game is ready for
 * signals.
 */
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/data/files.h"
#include "tests/stage.h"

/// The real program beside this one, playing without a display.
struct Program : testing::Test {
    // The process id keeps runs at the same time out of each other's folder.
    std::filesystem::path folder = testing::TempDir() + "program" + std::to_string(getpid());
    std::string script = folder / "long.script";

    Program() {
        setenv("ASAN_OPTIONS", "detect_leaks=0", 1);  // the graphics driver's
        signal(SIGHUP, SIG_DFL);                      // who outlives the terminal doesn't hear of its end
        std::filesystem::create_directories(folder);
        std::ofstream(script) << "--scene Start\nuntil Rooms here\nshot open.png\nwait 1000000\n";
    }
    ~Program() override { std::filesystem::remove_all(folder); }

    pid_t Start() {
        // Linux names the running test here, so the game is found beside it whatever the working
        // directory.
        auto game = std::filesystem::read_symlink("/proc/self/exe").replace_filename("game").string();
        std::string data = folder;
        // setpriv replaces itself with the game, so the id returned is the game's own and signals
        // reach it directly. The list must end with a null pointer.
        const char* words[] = {"setpriv", "--pdeathsig", "KILL",     game.c_str(),   "--offscreen",  // ends with this test
                               "--data",  data.c_str(),  "--script", script.c_str(), nullptr};
        pid_t id = 0;
        posix_spawnp(&id, words[0], nullptr, nullptr, const_cast<char**>(words), environ);
        return id;
    }
    static int Result(pid_t id) {  // after a minute without an end it is ended
        int state = 0;
        pid_t ended = 0;
        // waitpid with WNOHANG returns 0 while the child still runs; 600 rounds of 100
        // milliseconds make the minute.
        for (int i = 0; i < 600 && (ended = waitpid(id, &state, WNOHANG)) == 0; i++)
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        if (!ended) kill(id, SIGKILL), waitpid(id, &state, 0);
        // An exit code comes back as it is and a deadly signal as its negative number, for
        // instance -9 for SIGKILL, so the two can't be mixed up.
        return WIFEXITED(state) ? WEXITSTATUS(state) : -WTERMSIG(state);
    }
};

TEST_F(Program, IsOpenOnlyOnceAndEndsInGoodOrderWithItsTerminal) {
    auto id = Start();
    // Has to stop the test: kill with an id of 0 would signal the test's own process group.
    ASSERT_GT(id, 0);
    for (int i = 0; i < 600 && !std::filesystem::exists(folder / "open.png"); i++)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    // The second game uses the same data folder while the first is running, and has to give up
    // with 1.
    EXPECT_EQ(Result(Start()), 1);
    // By default either signal would end the process and give a negative result. The game has to
    // live through the first and take the second as a request to quit.
    kill(id, SIGPIPE);
    kill(id, SIGHUP);
    EXPECT_EQ(Result(id), 0);
}
