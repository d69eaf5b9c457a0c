/*
 * Follows a game through its end and its pause, and checks which web addresses it opens. The Clerk
 * and the Archive write what happens to them into the store, and the tests call Forget before
 * reading, so that only saved values count. When the game ends, the Clerk's OnDestroy makes both
 * services, and the order in which they then end is part of the check.
 */
#include "engine/application/application.h"

#include "engine/application/quit.h"
#include "engine/data/store.h"
#include "engine/names/register.h"
#include "tests/stage.h"
#include "tool_core/scene/singleton.h"

using namespace engine;

namespace Office {

struct Mail : Singleton_Dynamic<Mail> {
    bool IsDontDestroy() override { return true; }
    DESCRIBE(Mail, (Singleton_Dynamic<Mail>), ())
};

/// Survives scenes; when it ends, no other service can be made any more.
struct Archive : Singleton_Dynamic<Archive> {
    bool IsDontDestroy() override { return true; }
    // Mail has already ended by now, and asking for it must not make a new one, so the text
    // becomes "gone".
    void OnDestroy() override { store.SetText("mail at the very end", Mail::instance() ? "there" : "gone"); }
    DESCRIBE(Archive, (Singleton_Dynamic<Archive>), ())
};

/// A part of the scene that saves with its last breath and asks for services that nobody has needed before.
struct Clerk : Component {
    void OnPause() override { store.SetInt("paused", 1); }
    void OnQuit() override { store.SetText("order", store.GetText("order") + "quit "); }
    void OnDestroy() override {
        store.SetText("order", store.GetText("order") + (Archive::instance() ? "destroy" : "no archive"));
        Mail::instance();  // newer than the archive, so it ends before it
    }
    DESCRIBE(Clerk, (Component), ())
};

REGISTER(Office::Mail)
REGISTER(Office::Archive)
REGISTER(Office::Clerk)

}  // namespace Office

TEST(Application, QuitsWithServicesUntilTheSceneIsGoneAndThenSaves) {
    Stage stage(R"([{"name": "Clerk", "parts": ["Office.Clerk"]}])");
    stage.Step();
    EndGame();
    store.Forget();
    EXPECT_EQ(store.GetText("order"), "quit destroy");
    EXPECT_EQ(store.GetText("mail at the very end"), "gone");
}

TEST(Application, SavesInsideThePauseBecauseNoFrameFollows) {
    Stage stage(R"([{"name": "Clerk", "parts": ["Office.Clerk"]}])");
    // No step comes between the pause and the check, so the saving has to happen within this call.
    application->SetPaused(true);
    application->SetPaused(false);
    store.Forget();
    EXPECT_EQ(store.GetInt("paused"), 1);
}

TEST(Application, OpensOnlyPlainWebAddresses) {
    struct Browser : Application {
        std::string opened;
        // The comma keeps the address and then returns true, so the test can see what got through.
        bool Open(const std::string& address) override { return opened = address, true; }
    } browser;
    Stage stage;
    EXPECT_TRUE(browser.OpenAddress("https://example.org/a?b=c&d=e"));
    // Another scheme, a word like a command's option, and a space, a quote or a line break inside
    // an address are all refused.
    for (auto* address : {"file:///etc/passwd", "--help", "https://a b", "http://a\"b", "https://a\nb"}) {
        EXPECT_FALSE(browser.OpenAddress(address)) << address;
    }
    EXPECT_EQ(browser.opened, "https://example.org/a?b=c&d=e");
}
