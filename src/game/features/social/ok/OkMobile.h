#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"
#include "platform/networks/OkKit.h"

class GameData;
class Localizer;
class ProfileInfo;
namespace Novaru::SubCore::Iap {
struct IapPayment;
}
namespace platform {
class Browser;
}

/// OK on the phone. A cancelled login raises nothing; one whose user cannot be loaded raises `LoginFail`.
class OkMobile : public engine::Component, public ISocialService {
public:
    /// Seconds between two checks of the access token.
    static constexpr double REFRESH_INTERVAL = 60;

    bool IsLoggedIn() const override { return _kit->IsLoggedIn() && !_hasLoginFailed; }
    bool IsInitialized() const override { return _kit->IsInitialized(); }
    Novaru::Social::SocialPlatform Platform() const override { return Novaru::Social::SocialPlatform::Odnoklassniki; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override;

    void Login() override { Authorize(); }
    void Logout() override;
    std::optional<NV::Models::Player> Player() const override { return _player; }
    std::string Uid() const override { return _me.uid; }
    std::string AvatarUrl() const override { return _me.pictureAddress; }
    AuthParams GetAuthParams() const override { return {{"odnoklassniki", Uid()}}; }

    void InviteFriend() override;
    std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const override { return _friendsAppUsers; }
    std::optional<Groups> AllSocialGroups() const override { return _allSocialGroups; }
    /// Opens the game's group in the browser, whatever the id.
    void JoinGroup(const std::string& groupId) override;
    void UpdateSocialActivity() override { CheckMembership(); }

    void ShowPayment(const std::string& /*itemId*/) override {}
    std::optional<SocialPrice> GetPriceById(const std::string& /*itemId*/) const override { return {}; }
    std::string GetPriceStringById(const std::string& itemId) const override;

    /// Calls back when OK's dialog is closed, with whether the player has posted; without his permission none opens.
    void Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Flow InitializeKit();
    engine::Flow Authorize();
    void StartLogin();
    engine::Routine LogIn();
    engine::Flow RefreshTokenIfExpired();
    /// The answer's JSON; null if there is none.
    engine::Task<engine::Json> Ask(std::string method, engine::WebForm parameters, engine::PartOfWait = {});
    engine::Task<bool> HasPermission(std::string permission, engine::PartOfWait = {});
    engine::Task<> LoadFriends(engine::PartOfWait = {});
    engine::Task<> LoadGroup(engine::PartOfWait = {});
    engine::Flow CheckMembership();

    /// The result says whether the player has allowed what the dialog asks.
    engine::Flow ShieldGameDuring(engine::Task<bool> dialog, engine::Callback<bool> onResult = {});
    void PostStoredPicture(const std::string& text, const std::string& photoId);

    void FollowPurchases();
    engine::Flow ReportPurchase(Novaru::SubCore::Iap::IapPayment payment);
    engine::Flow ReportLaunch();

    engine::Inject<platform::OkKit> _kit;
    engine::Inject<platform::Browser> _browser;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Localizer> _localizer;

    double _currentTime = 0;
    platform::OkUser _me;
    std::vector<std::string> _friendsAppUsers;
    std::optional<NV::Models::Player> _player;
    Groups _allSocialGroups;
    bool _isTokenRefreshing = false, _hasValuableAccessPermission = false, _hasLoginFailed = false;
    bool _followsPurchases = false;
    bool _isRenewalRefused = false;  // the player has closed the dialog that renews his login: it does not come again
    engine::Routine _login;
};
