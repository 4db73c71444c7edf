/*
 * Offers VK to the rest of the game through ISocialService and keeps what a login has loaded. The
 * getters answer from that stored state without a request, while the actions start coroutines
 * whose results arrive later as events or callbacks. The state is filled by Init, step by step, so
 * a getter may find the friends present while _player is still missing. The invite page works with
 * the two static members instead of an instance.
 */
#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"
#include "game/features/social/vk/VKRecords.h"

class GameData;
class Localizer;
class ProfileInfo;

/// VK on the phone. A login that fails or is cancelled counts as a logout.
class VkMobile : public engine::Component, public ISocialService {
public:
    /// The friends that the invite page offers.
    static inline engine::PerRun<std::vector<VKUser>> FriendsToInvite;
    /// Raised just before the invite page opens, for it to fill its list.
    static inline engine::PerRun<engine::Event<>> OnInviteListRequested;

    bool IsLoggedIn() const override;
    bool IsInitialized() const override;
    Novaru::Social::SocialPlatform Platform() const override { return Novaru::Social::SocialPlatform::Vkontakte; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override;

    void Login() override;
    void Logout() override;
    // Empty until a first login has run to its end.
    std::optional<NV::Models::Player> Player() const override { return _player; }
    // An empty string stands for a user who is not known yet, here and in AvatarUrl.
    std::string Uid() const override { return _player && _player->Social ? _player->Social->Uid : ""; }
    std::string AvatarUrl() const override { return _player && _player->Social ? _player->Social->AvatarURL : ""; }
    AuthParams GetAuthParams() const override { return {{"vkontakte", Uid()}}; }

    void InviteFriend() override;
    /// The user's own id is the last.
    std::optional<std::vector<std::string>> GetFriendsAppUsersIds() const override;
    std::optional<Groups> AllSocialGroups() const override { return _allSocialGroups; }
    void JoinGroup(const std::string& groupId) override { Join(groupId); }
    void UpdateSocialActivity() override { CheckMembership(); }

    // Payments are not offered here: this does nothing, and GetPriceById returns no price.
    void ShowPayment(const std::string& /*itemId*/) override {}
    std::optional<SocialPrice> GetPriceById(const std::string& /*itemId*/) const override { return {}; }
    std::string GetPriceStringById(const std::string& itemId) const override;

    void Post(std::string text, std::shared_ptr<const ui::Image> picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    void OnStart() override;

private:
    void SubscribeToSdkEvents();
    void OnLogin();
    void OnLogout();
    void OnTokenExpired();
    void OpenInvitePage();

    // Holds its own copy of the user, since it goes on after OnLogin has returned.
    engine::Routine Init(VKUser me);
    // This and the next two are awaited by Init in turn, and stop along with it.
    engine::Task<> GetFriendsAppUsers(VKUser me, engine::PartOfWait = {});
    engine::Task<> GetFriendForInviteList(engine::PartOfWait = {});
    engine::Task<> GetGroupsInfo(engine::PartOfWait = {});

    engine::Flow Join(std::string groupId);
    engine::Flow CheckMembership();
    engine::Flow PostToWall(std::string text, VKPhoto photo, engine::Callback<bool> onResult);
    engine::Flow PostStoredPicture(std::string text, engine::Json reference);

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Localizer> _localizer;

    std::optional<NV::Models::Player> _player;
    std::optional<Groups> _allSocialGroups;
    std::vector<VKUser> _friendsAppUsers;
    // 0 until the first login, so that login finds a different owner and starts with cleared
    // lists.
    int _ownerOfLists = 0;  // the user whose friends the two lists hold
    // Kept so that OnLogin and OnLogout can stop a login in progress.
    engine::Routine _login;
};
