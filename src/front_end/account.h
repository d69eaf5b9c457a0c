#pragma once
#include "front_end/store_platform.h"
#include "tool_core/scene/singleton.h"

namespace engine {
class Texture;
}

namespace GameFlow {

/// Tells all menus who is there. Somebody logs in, then he enters the game, if need be after the protection of minors
/// has had its say; only then may he play. An adult enters at once, without onUserLogin.
class GameUserManager {
public:
    static inline std::vector<std::string> listUserId;
    static inline StaticEvent<> onUserLogin, onUserEnter, onUserLogout;
    static inline bool isEnter = false;

    static void DoUserEvent(bool isLogin, const std::string& id);
    static void DoUserEnterGame();
    static void DoLogoutUser() {}
    static bool HasUser() { return !listUserId.empty(); }
    static std::string CurUserId() { return HasUser() ? listUserId.back() : ""; }
    static void AddUserId(const std::string& id);
};

/// Logs the player in and out. The first scene makes it; from then on it is there until the game closes.
class StoreSDKManager : public Singleton_Dynamic<StoreSDKManager> {
public:
    using Action = std::function<void()>;

    std::shared_ptr<engine::Texture> Avatar;
    static inline StaticEvent<> onAvatar;  ///< It has come.

    /// Looks for somebody who has logged in earlier. Whoever asks meanwhile gets the same answer.
    void AsyncLogin(Action noLogin, Action logined);
    void CheckLoginState(Action noLogin, Action logined) { AsyncLogin(std::move(noLogin), std::move(logined)); }
    void LoginToStorePlatform(Action success, std::function<void(const std::string& why)> failed);
    void InitWithOther(const std::string& userId);  ///< For somebody whom another service has logged in.
    void Logout();
    void LogoutAllUser() { Logout(); }
    void StopAnit();  ///< Ends the protection of minors for the present player.
    void OpenUserInfo() {}

    const std::optional<PlatformUser>& currentUser() const { return mUser; }
    bool HasUser() const { return mUser.has_value(); }
    bool UseStorage() const { return HasUser(); }
    std::string PlayerObjectId() const { return mUser ? mUser->objectId : ""; }
    std::string NickName() const { return mUser ? mUser->nickname : ""; }
    std::string AvatarUrl() const { return mUser ? mUser->avatar : ""; }
    static bool IsRealName();  ///< His age is known.

    static bool HasLoginData();  ///< Somebody was logged in when the game ended.
    static void SetLoginData(bool has);

    void Init() override { InitSDK(); }
    bool IsDontDestroy() override { return true; }
    void OnFirstFrame() override;

private:
    void InitSDK();
    void InitAnti();
    void TakeUser(const std::optional<PlatformUser>&);
    void OnLoginSuccess();
    void CheckAnti(const std::string& userId);
    void AntiCallBack(int code);
    void AskAvatar();

    struct Asking {
        Action noLogin, logined;
    };
    std::vector<Asking> asking;
    std::optional<PlatformUser> mUser;
    std::string otherUserId;
    bool isInitSdk = false, isInitAnti = false;
    DESCRIBE(StoreSDKManager, (Singleton_Dynamic<StoreSDKManager>), ())
};

}  // namespace GameFlow
