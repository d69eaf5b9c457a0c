// Plays a store platform by the player's settings. Where he has none, there is one adult, who is always logged in.
#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/data/worker.h"
#include "engine/render/sprite.h"
#include "engine/time/launch.h"
#include "engine/time/posted.h"
#include "front_end/store_platform.h"

namespace GameFlow {

static const AccountSettings& Settings() { return AccountSettings::Get(); }

// Plays the account service from the settings. Answers are posted, so a caller never gets one
// before its own call has returned.
class LocalAccount : public AccountService {
public:
    bool IsOffered() const override { return Settings().HasPlatform(); }

    void AskUser(Answer answer) override {
        // The setting counts only until a login or logout has been stored; from then on the stored
        // value wins.
        bool isLoggedIn = engine::store.GetInt(stays, Settings().isLoggedIn);
        Tell(std::move(answer), {!Settings().HasPlatform() ? PlatformUser{"player", "", ""}
                                 : isLoggedIn              ? User()
                                                           : std::nullopt});
    }
    void Login(Answer answer) override {
        auto& ends = Settings().logins;
        // Each login uses up one entry, and after the last one every login succeeds as "user".
        // With "none", "busy", the first call answers with neither user nor error, the second with
        // an error carrying "busy", and the third with the user.
        auto end = next < ends.size() ? ends[next++] : "user";
        if (end == "none") return Tell(std::move(answer), {});
        if (end != "user") return Tell(std::move(answer), {{}, LoginAnswer::Error{1, end}});
        // Without an id in the settings there is no user, and nothing is stored.
        if (User()) engine::store.SetInt(stays, 1);
        Tell(std::move(answer), {User()});
    }
    void Logout(std::function<void()> done) override {
        engine::store.SetInt(stays, 0);
        engine::Post(std::move(done));
    }

    /// There is no way into the web from here.
    void AskPicture(const std::string& address, PictureAnswer answer) override {
        auto file = std::filesystem::absolute(engine::dataFolder) / address;
        engine::Post([file, answer] {
            auto picture = std::make_shared<std::optional<engine::Picture>>();
            // The worker fills the shared optional and the second function reads it; their copies
            // of the pointer keep it alive in between. The receiver gets a pointer into it, or
            // null if no picture was read, and must not keep it beyond the call.
            engine::OnWorker([=] { *picture = engine::ReadPicture(file.string()); },
                             [=] { answer(*picture ? &**picture : nullptr); });
        });
    }

private:
    static constexpr const char* stays = "LocalAccountIsLoggedIn";

    static std::optional<PlatformUser> User() {
        auto& [id, nickname, avatar] = Settings().user;
        if (id.empty()) return {};
        return PlatformUser{id, nickname, avatar};
    }
    static void Tell(Answer answer, LoginAnswer how) {
        engine::Post([answer = std::move(answer), how = std::move(how)] { answer(how); });
    }
    std::size_t next = 0;
};

// Plays a list of timed answers. Configure has to come before Start if there are any, since
// calling an empty std::function throws.
class LocalProtection : public MinorProtection {
public:
    void Configure(const std::string&, std::function<void(int)> told) override { answer = std::move(told); }
    // A negative age stands for 18 only while no answers are listed; otherwise it is passed on as
    // it is.
    int AgeRange() override { return Settings().age < 0 && Settings().answers.empty() ? 18 : Settings().age; }
    // The new number makes a check that is still waiting give up when it wakes; Exit does the same
    // without starting another.
    void Start(const std::string&, bool) override { engine::Launch(Check(++check)); }
    void EnterGame() override {}
    void Exit() override { check++; }

private:
    // The place in the list outlives a check. If Exit comes during the wait for the second answer,
    // the next Start waits the full time for that same answer again.
    Routine Check(int number) {
        for (auto& answers = Settings().answers; next < answers.size();) {
            co_await engine::RealSeconds(answers[next].after);
            if (number != check) co_return;
            // next moves on before the receiver runs, so a Start from within it begins with the
            // following answer.
            answer(answers[next++].code);
        }
    }
    std::function<void(int)> answer;
    std::size_t next = 0;
    int check = 0;  // the latest; all others are over
};

/// The text waits on the clipboard, the picture in the data folder.
class LocalShareSheet : public ShareSheet {
public:
    bool IsInstalled(const std::string&) override { return false; }
    void Send(const Content& content, Answer answer) override {
        engine::application->SetClipboard(content.text);
        engine::Post([answer = std::move(answer)] { answer(ShareResult::Shared, ""); });
    }
};

StorePlatform MakeLocalPlatform() {
    return {std::make_unique<LocalAccount>(), std::make_unique<LocalProtection>(), std::make_unique<LocalShareSheet>()};
}

}  // namespace GameFlow
