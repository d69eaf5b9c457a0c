#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/dev/null", 1);  // tests leave the developer's desktop alone
    setenv("ALSOFT_DRIVERS", "null", 1);                           // and make no noise
    testing::InitGoogleTest(&argc, argv);
    int result = RUN_ALL_TESTS();
    auto& all = *testing::UnitTest::GetInstance();
    std::printf("%d passed, %d failed\n", all.successful_test_count(), all.failed_test_count());
    return result;
}
