#pragma once
#include "game/features/social/web/OdnoklassnikiWebplayerAPI.h"

/// The player's identity, payments, invitations and posts when the game runs in OK's page.
class Odnoklassniki : public OdnoklassnikiWebplayerAPI {
public:
    Novaru::Social::SocialPlatform Platform() const override { return Novaru::Social::SocialPlatform::Odnoklassniki; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override;
    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override { return TextOf(_profile["pic_1"]); }
    AuthParams GetAuthParams() const override;
    /// The callback gets the users' records and true; after a failure it is not called.
    engine::Flow GetUserInfo(std::vector<std::string> uids, std::vector<std::string> fields,
                             engine::Callback<const engine::Json&, bool> finishCallback);

    void InviteFriend() override;
    void UpdateSocialActivity() override { CheckActivity(); }
    void ShowPayment(const std::string& itemId) override;
    /// An unknown item is logged, and costs nothing.
    std::optional<SocialPrice> GetPriceById(const std::string& itemId) const override;
    /// The post is finished in OK's own dialog, so `onResult` gets false at once.
    void Post(std::string text, Picture picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    void OnWake() override;
    void OnStart() override { Init(); }
    SocialGoods ReadGoods(const std::string& key, const engine::Json& entry) const override;
    void APIMethodCallback(const std::string& param) override { LogToConsole("OKAPIExample APICALLBACK: " + param); }
    void JSMethodCallback(const std::string& param) override;

private:
    std::string UserId() const { return TextOf(_appParams["logged_user_id"]); }
    std::string SessionKey() const { return TextOf(_appParams["session_key"]); }
    std::string AuthSig() const { return TextOf(_appParams["auth_sig"]); }
    std::string WithGameLink(const std::string& text) const;

    /// Calls a method of OK's API. The answer has a "status", and "data" or an "error".
    static engine::Task<engine::Json> callByCallbackAndParams(Parameters parameters);
    engine::Flow Init();
    void GetAppParametersCallback(const std::string& parameters);
    void GetProfileInfoCallback(const std::string& param);
    void FriendInviteCallback(const std::string& parameters);

    engine::Flow CheckActivity();
    engine::Task<bool> CheckGroupMembership();
    engine::Flow CheckPhotoPermission();
    engine::Flow PostWithPicture(std::string text, Picture picture);
    /// The photo's token; empty if a step has failed.
    engine::Task<std::string> UploadImage(Picture picture);

    engine::Json _appParams, _profile;
    bool _areAppParametersLoaded = false, _isProfileLoaded = false;
};
