#pragma once
#include "engine/network/WebForm.h"
#include "game/features/social/web/WebSocialService.h"

/// The player as VK describes them.
struct VKData {
    /// Both names, cut to 20 characters.
    std::string FormatName() const;

    std::string ViewerId, FirstName, LastName, Photo;
};

/// Marks the scene object of the edition that runs in VK's page.
class VKWebGLPlayerAPI : public engine::Component {};

/// The player's identity, payments, invitations and posts when the game runs in VK's page.
class VKManager : public WebSocialService {
public:
    static inline engine::Ref<VKManager> Instance;
    static inline engine::PerRun<VKData> MyData;

    Novaru::Social::SocialPlatform Platform() const override { return Novaru::Social::SocialPlatform::Vkontakte; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override { return {{Platform(), "ВКонтакте", ""}}; }
    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override;
    AuthParams GetAuthParams() const override;

    void InviteFriend() override;
    void UpdateSocialActivity() override { CheckActivity(); }
    void ShowPayment(const std::string& itemId) override;
    /// The post is finished in VK's own dialog, so `onResult` gets false at once.
    void Post(std::string text, Picture picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    void OnWake() override;
    void OnStart() override { Init(); }
    SocialGoods ReadGoods(const std::string& key, const engine::Json& entry) const override;

private:
    std::string UserId() const { return UrlVar("viewer_id"); }
    std::string API_id() const { return UrlVar("api_id"); }
    std::string AuthKey() const { return UrlVar("auth_key"); }
    std::string AccessToken() const { return UrlVar("access_token"); }
    std::string UrlVar(std::string_view name) const;

    static engine::Task<engine::Json> VKApiCall(std::string functionName, engine::Json::Map parameters);
    engine::Flow Init();
    engine::Task<bool> GetAppInfo();
    engine::Task<std::optional<VKData>> GetUserInfo();
    engine::Task<> GetFriendsList();
    engine::Flow OnSceneChanged();

    engine::Flow CheckActivity();
    engine::Task<bool> CheckGroupMembership();
    static engine::Task<bool> CheckPermissions(int mask);
    static engine::Task<std::size_t> GetFriendsAppUsersCount();

    engine::Flow PostToWall(std::string text, Picture picture);
    /// VK's record of the saved photo; null if a step has failed.
    engine::Task<engine::Json> UploadImage(Picture picture);

    void GiveMoney();
    void OnOrderCancelFail();
    void FriendInviteCallback();

    engine::WebForm _urlVars;
    engine::Json _appInfo;
};
