#pragma once
#include <expected>

#include "game/features/social/web/WebSocialService.h"

namespace NV {
class IMailRuData;
}

/// The player's identity, payments, invitations and posts when the game runs in the page of Mail.ru's portal.
class Moimir : public WebSocialService {
public:
    Novaru::Social::SocialPlatform Platform() const override { return Novaru::Social::SocialPlatform::Mail; }
    std::optional<::SocialNetworkInfo> SocialNetworkInfo() const override { return {{Platform(), "Mail", ""}}; }
    void Login() override { ThrowNotImplemented(); }
    void Logout() override { ThrowNotImplemented(); }
    void JoinGroup(const std::string& /*groupId*/) override { ThrowNotImplemented(); }
    std::string Uid() const override { return UserId(); }
    std::string AvatarUrl() const override { return TextOf(_profile["pic_small"]); }
    AuthParams GetAuthParams() const override;

    void InviteFriend() override;
    void UpdateSocialActivity() override {}
    void ShowPayment(const std::string& itemId) override;
    /// The post is finished in the portal's own dialogs, so `onResult` gets false at once.
    void Post(std::string text, Picture picture, engine::Callback<bool> onResult) override;
    void PostNewLevelToWall() override;
    void PostAchievement(AchievementsIds::Id achievement, const std::string& text) override;

protected:
    void OnWake() override;
    void OnStart() override { Init(); }
    SocialGoods ReadGoods(const std::string& key, const engine::Json& entry) const override;

private:
    [[noreturn]] static void ThrowNotImplemented();
    std::string UserId() const { return TextOf(_appParams["vid"]); }
    std::string AuthSig() const { return TextOf(_appParams["sig"]); }
    std::string WithApplicationLink(const std::string& text) const;

    engine::Flow Init();
    void InstallEventListener(const std::string& method, const std::string& event) const;
    engine::Task<> GetFriendsAppUsers();
    void GetAppParametersCallback(const std::string& result);
    void GetProfileInfoCallback(const std::string& result);
    void PaymentCallback(const std::string& result);
    void PaymentDialogStatus(const std::string& event);
    void FriendInvitationCallback(const std::string& result);

    engine::Flow PostToStream(std::string text, Picture picture);
    /// The photo's address on the portal, or what went wrong.
    engine::Task<std::expected<std::string, std::string>> UploadImage(Picture picture);
    /// Opens a dialog of the portal, and waits for the first of its events whose "status" ends it.
    static engine::Task<engine::Json> callMailruByObjectMailruListenerAndCallback(
        std::string functionName, engine::Json parameters, std::string event,
        std::function<bool(const std::string& status)> isLast);
    static engine::Task<engine::Json> callByCallbackAndParams(std::string functionName, engine::Json::List parameters);

    engine::InjectIfBound<NV::IMailRuData> _mailRuData;

    engine::Json _appParams, _profile;
    bool _areAppParametersLoaded = false, _isProfileLoaded = false;
};
