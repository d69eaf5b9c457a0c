#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include <cstdlib>

extern "C" {
/// A test that hangs is aborted, and then tells where.
const char* __asan_default_options() { return "handle_abort=1"; }
/// On newer systems, SDL 2 stands on SDL 3, which leaves a little behind at times.
const char* __lsan_default_suppressions() { return "leak:libSDL3"; }
}

int main(int argc, char** argv) {
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null", 1);  // tests leave the developer's desktop alone
    setenv("ALSOFT_DRIVERS", "null", 1);                           // and make no noise
    testing::InitGoogleTest(&argc, argv);
    int result = RUN_ALL_TESTS();
    FcFini();  // or the leak check takes what it keeps for lost
    return result;
}
