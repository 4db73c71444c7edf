#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"

/// The current service while no network is logged in. Whatever needs a network opens the page "Socials".
class SocialService : public engine::Service, public ISocialService {
public:
    static void OpenSettingsSocialTab();

    bool IsLoggedIn() const override { return _isLoggedIn; }
    bool IsInitialized() const override { return _isInitialized; }
    Novaru::Social::SocialPlatform Platform() const override { return _platform; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override { return {}; }

    void Login() override {}
    void Logout() override {}
    std::optional<NV::Models::Player> Player() const override { return {}; }
    std::string Uid() const override { return {}; }
    std::string AvatarUrl() const override { return {}; }
    AuthParams GetAuthParams() const override { return {}; }

    void InviteFriend() override { OpenSettingsSocialTab(); }
    std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const override;
    std::optional<Groups> AllSocialGroups() const override { return _allSocialGroups; }
    void JoinGroup(const std::string& /*groupId*/) override {}
    void UpdateSocialActivity() override {}

    void ShowPayment(const std::string& /*itemId*/) override {}
    std::optional<SocialPrice> GetPriceById(const std::string& itemId) const override;
    std::string GetPriceStringById(const std::string& /*itemId*/) const override { return {}; }

    /// Never calls back.
    void Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override { OpenSettingsSocialTab(); }
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    bool _isLoggedIn = false, _isInitialized = false;
    Novaru::Social::SocialPlatform _platform{};
    std::optional<Groups> _allSocialGroups;
};
