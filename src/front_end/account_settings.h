#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/names/describe.h"

namespace GameFlow {

/// What only the player and his store platform know: the file account.json in the player's data folder. Nothing of it
/// may stand in the program, in the log or in progress.
///     {"ClientId": "...", "ClientToken": "...", "ApiUrl": "https://...",     what the platform has given to the game
///      "StorePage": "https://...", "MakerPage": "https://...",               pages that buttons open in the browser
///
///      "user": {"id": "...", "nickname": "...", "avatar": "face.png"},       the rest is for a game without a
///      platform: "isLoggedIn": false, "logins": ["Nobody is at the door.", "none"],    local_platform.cpp plays one by
///      it "age": 12, "answers": [[500, 2.5]]}
struct AccountSettings {
    std::string ClientId, ClientToken, ApiUrl;
    std::string StorePage, MakerPage;

    struct User {
        std::string id, nickname;
        std::string avatar;  ///< A picture beside the file.
        DESCRIBE(User, (), (id, nickname, avatar))
    };
    struct Answer {
        int code = 0;
        float after = 0;  ///< Seconds since the check began, or since the answer before it.
        DESCRIBE(Answer, (), (code, after))
    };
    User user;
    bool isLoggedIn = true;  ///< At the first start; from then on as the player has left it.
    std::vector<std::string>
        logins;                   ///< How the next ones end: "user", "none", or what went wrong. All others: "user".
    int age = -1;                 ///< Unknown; without answers, he is grown up.
    std::vector<Answer> answers;  ///< Of the protection of minors, one after the other.

    bool isDamaged = false;
    bool HasPlatform() const;  ///< There is something to play a platform by.

    static const AccountSettings& Get();  ///< Reads the file at the first use.
    DESCRIBE(AccountSettings, (),
             (ClientId, ClientToken, ApiUrl, StorePage, MakerPage, user, isLoggedIn, logins, age, answers))
};

}  // namespace GameFlow
