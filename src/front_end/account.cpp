/*
 * Logs players in through the platform's account service and lets them into the game through its
 * protection of minors. A restored and a fresh log-in both end in TakeUser, which stores the user
 * and, if there is one, starts the age check, asks for the picture and tells GameUserManager. The
 * player has entered only when DoUserEnterGame runs: at once for a known adult, otherwise when the
 * protection reports it to AntiCallBack. Answers may arrive after the manager has gone, so the
 * callbacks hold a Ref and test it before they use it.
 */
#include "front_end/account.h"

#include "engine/application/application.h"
#include "engine/data/log.h"
#include "engine/data/store.h"
#include "engine/names/register.h"
#include "engine/render/sprite.h"
#include "engine/reset.h"
#include "progress/flow_data.h"
#include "tool_core/platform.h"

namespace GameFlow {

static void Call(const StoreSDKManager::Action& action) {
    if (action) action();
}

// ---- who is there ---------------------------------------------------------------------------------------------------

static const bool UNNAMED = engine::AtReset([] {
    GameUserManager::listUserId.clear();
    GameUserManager::isEnter = false;
});

void GameUserManager::DoUserEvent(bool isLogin, const std::string& id) {
    if (isLogin) {
        // For an adult CheckAnti has already set `isEnter`, so only his id is added.
        if (!isEnter) onUserLogin.Raise();
        if (!id.empty()) AddUserId(id);
    } else {
        // Raised before the list and flag are cleared, so handlers can still read who is leaving.
        onUserLogout.Raise();
        listUserId.clear();
        isEnter = false;
    }
}
void GameUserManager::DoUserEnterGame() {
    isEnter = true;  // first: menus ask for it when they hear
    onUserEnter.Raise();
}
void GameUserManager::AddUserId(const std::string& id) {
    if (std::ranges::find(listUserId, id) == listUserId.end()) listUserId.push_back(id);
}

// ---- in -------------------------------------------------------------------------------------------------------------

void StoreSDKManager::InitSDK() {
    if (std::exchange(isInitSdk, true)) return;
    Platform().account->Configure(AccountSettings::Get());
    InitAnti();
    engine::application->orientation = engine::Orientation::Landscape;
}
void StoreSDKManager::OnFirstFrame() {
    // No actions are needed here: a restored player is announced by the events that TakeUser sets
    // off.
    if (isInitSdk && !HasUser()) AsyncLogin({}, {});
}

void StoreSDKManager::AsyncLogin(Action noLogin, Action logined) {
    if (!isInitSdk) return Call(noLogin);
    asking.push_back({std::move(noLogin), std::move(logined)});
    // Only the first asker sends a request; if two more come before the answer, all three are
    // served by it.
    if (asking.size() > 1) return;
    Platform().account->AskUser([self = Ref(*this)](const LoginAnswer& answer) {
        if (!self) return;
        if (answer.error) engine::LogWarning(fmt::format("the log-in can't be restored: error {}", answer.error->code));
        self->TakeUser(answer.user);
        // The queue is emptied before the calls, so that an action which asks again starts a new
        // request instead of joining one already answered.
        for (auto& [noLogin, logined] : std::exchange(self->asking, {})) Call(self->HasUser() ? logined : noLogin);
    });
}

void StoreSDKManager::LoginToStorePlatform(Action success, std::function<void(const std::string&)> failed) {
    Platform().account->Login([self = Ref(*this), success, failed](const LoginAnswer& answer) {
        if (!self) return;
        // An error leaves the present user as he is. An answer with neither error nor user goes on
        // to TakeUser, which clears him, and then counts as failed.
        if (answer.error) {
            engine::LogInfo(fmt::format("encounter exception:{}", answer.error->code));
            if (failed) failed(answer.error->message);
            return;
        }
        self->TakeUser(answer.user);
        if (self->HasUser())
            Call(success);
        else if (failed)
            failed("User Get Failed");
    });
}

void StoreSDKManager::TakeUser(const std::optional<PlatformUser>& user) {
    mUser = user;
    // The picture belonged to the user before; a new one has to be asked for.
    Avatar = nullptr;
    if (mUser) OnLoginSuccess();
}

/// An adult enters the game before the log-in is told: menus hear only of one of them.
void StoreSDKManager::OnLoginSuccess() {
    SetLoginData(true);
    CheckAnti("");
    AskAvatar();
    GameUserManager::DoUserEvent(true, PlayerObjectId());
}

void StoreSDKManager::AskAvatar() {
    if (AvatarUrl().empty()) return;
    Platform().account->AskPicture(AvatarUrl(), [self = Ref(*this), id = PlayerObjectId()](auto* picture) {
        // Compares the id from the time of asking, so a picture that comes after a log-out or a
        // change of player is dropped.
        if (!picture || !self || self->PlayerObjectId() != id) return;
        self->Avatar = std::make_shared<engine::Texture>(picture->width, picture->height);
        engine::gpu->Write(self->Avatar->id, 0, 0, picture->width, picture->height, picture->rgba.data());
        onAvatar.Raise();
    });
}

void StoreSDKManager::InitWithOther(const std::string& userId) {
    SetLoginData(true);
    // Kept because CheckAgain calls CheckAnti without an id, which then falls back on this one. No
    // PlatformUser is made, so HasUser doesn't change.
    otherUserId = userId;
    CheckAnti(userId);
}

bool StoreSDKManager::HasLoginData() {
    // Where the flag was never stored, existing game data counts as a sign of an earlier log-in.
    return engine::store.Has("LoginData") ? engine::store.GetInt("LoginData") != 0 : FlowData::instance().HasGameData();
}
void StoreSDKManager::SetLoginData(bool has) { engine::store.SetInt("LoginData", has); }

// ---- protection of minors -------------------------------------------------------------------------------------------

void StoreSDKManager::InitAnti() {
    // Both InitSDK and CheckAnti come here; the service is configured, and its callback handed
    // over, only once.
    if (std::exchange(isInitAnti, true)) return;
    Platform().protection->Configure(AccountSettings::Get().ClientId, [self = Ref(*this)](int code) {
        if (self) self->AntiCallBack(code);
    });
}

bool StoreSDKManager::IsRealName() { return Platform().protection->AgeRange() >= 0; }
void StoreSDKManager::StopAnit() { Platform().protection->Exit(); }

void StoreSDKManager::CheckAnti(const std::string& userId) {
    auto& protection = *Platform().protection;
    // An unknown age is negative and so goes on to the protection, just like one under 18.
    if (protection.AgeRange() >= 18) return GameUserManager::DoUserEnterGame();
    InitAnti();
    if (auto id = PlayerObjectId(); !id.empty()) {
        // A check begun for another service's id is ended before the platform user's own starts;
        // the exchange also forgets that id.
        if (!std::exchange(otherUserId, "").empty()) protection.Exit();
        protection.Start(id, true);
    } else if (auto& other = userId.empty() ? otherUserId : userId; !other.empty()) {
        protection.Start(other, false);
    } else {
        // Nobody is known by any id, so there is nothing to start.
        return;
    }
    if (QvTool::PlatformBaseMono::IsPc()) protection.SetGameId(AccountSettings::Get().ClientId);
}

void StoreSDKManager::AntiCallBack(int code) {
    switch (code) {
        case MinorProtection::Enter:
            Platform().protection->EnterGame();
            return GameUserManager::DoUserEnterGame();
        case MinorProtection::CheckAgain:
            return CheckAnti("");
        case MinorProtection::LogOut:
            return LogoutAllUser();
    }
}

// ---- and out --------------------------------------------------------------------------------------------------------

void StoreSDKManager::Logout() {
    if (!HasUser()) return;
    Platform().account->Logout([self = Ref(*this)] {
        if (!self || !self->HasUser()) return;  // asked twice
        // Handlers of onUserLogout run while `mUser` is still set and can ask for his id; only
        // then is he dropped, and his picture with him.
        GameUserManager::DoUserEvent(false, "");
        self->TakeUser({});
        self->StopAnit();
        self->otherUserId.clear();
        SetLoginData(false);
    });
}

REGISTER(GameFlow::StoreSDKManager)

}  // namespace GameFlow
