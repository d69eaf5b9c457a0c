#pragma once
// What the game asks of the store platform that it came from. Only the platform's own file knows what stands behind
// these interfaces. It derives from them and joins:
//     static const bool joined = GameFlow::JoinPlatform([] {
//         return GameFlow::StorePlatform{std::make_unique<Account>(), std::make_unique<Protection>(),
//                                        std::make_unique<Sheet>()};
//     });
// Where no platform has joined, local_platform.cpp plays one by the player's settings.
//
// Every answer comes on the main thread, and never in the frame of its question: engine::Post does both. What a
// platform knows of the player stays out of the log.
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "front_end/account_settings.h"

namespace engine {
struct Picture;
}

namespace GameFlow {

struct PlatformUser {
    std::string objectId, nickname, avatar;  ///< The last one is an address.
};

/// How a log-in has ended.
struct LoginAnswer {
    std::optional<PlatformUser> user;
    struct Error {
        int code = 0;
        std::string message;  ///< For the player; it may name him.
    };
    std::optional<Error> error = {};
};

class AccountService {
public:
    using Answer = std::function<void(const LoginAnswer&)>;
    using PictureAnswer = std::function<void(const engine::Picture*)>;

    virtual ~AccountService() = default;
    virtual bool IsOffered() const { return true; }    ///< False: players needn't know that there are accounts.
    virtual void Configure(const AccountSettings&) {}  ///< Once, first of all. The region is China.
    virtual void AskUser(Answer) = 0;                  ///< Who has logged in at an earlier time, without asking him.
    virtual void Login(Answer) = 0;                    ///< By the platform's own windows.
    virtual void Logout(std::function<void()> done) = 0;
    /// None if there is no picture to be had. From the web: by http or https only, at most 4 MB, for at most 10
    /// seconds.
    virtual void AskPicture(const std::string& address, PictureAnswer) = 0;
};

/// Decides when somebody may play, and tells him so in its own windows.
class MinorProtection {
public:
    enum Code { Enter = 500, CheckAgain = 1001, LogOut = 9002 };  ///< All others mean nothing to the game.

    virtual ~MinorProtection() = default;
    /// Once. It may use the platform's log-in and offer another account.
    virtual void Configure(const std::string& gameId, std::function<void(int code)> answer) = 0;
    virtual void SetGameId(const std::string&) {}
    virtual int AgeRange() = 0;  ///< The least age; below 0 where it isn't known.
    virtual void Start(const std::string& userId,
                       bool isPlatformUser) = 0;  ///< Also while it runs: from the beginning.
    virtual void EnterGame() = 0;                 ///< The player plays from now on.
    virtual void Exit() = 0;                      ///< No more answers. Also where nothing runs.
};

BOOST_DEFINE_ENUM_CLASS(ShareResult, Unknown, Shared, NotShared)

/// The system's own sheet, on which a player chooses whom he sends something.
class ShareSheet {
public:
    struct Content {
        std::string text;
        std::filesystem::path picture;  ///< None: only the text.
        std::string target;             ///< An app by its package name. None: the player chooses.
    };
    using Answer = std::function<void(ShareResult, const std::string& target)>;

    virtual ~ShareSheet() = default;
    virtual bool IsInstalled(const std::string& packageName) = 0;
    virtual void Send(const Content&, Answer) = 0;
};

struct StorePlatform {
    std::unique_ptr<AccountService> account;
    std::unique_ptr<MinorProtection> protection;
    std::unique_ptr<ShareSheet> shareSheet;
};

bool JoinPlatform(std::function<StorePlatform()> make);
StorePlatform& Platform();  ///< Made at its first use.
StorePlatform MakeLocalPlatform();

}  // namespace GameFlow
