#pragma once
#include "engine/Engine.h"
#include "game/common/identity/ISocialService.h"
#include "game/common/identity/SocialPlatform.h"
#include "platform/Build.h"

namespace Novaru::Social {
enum class SocialAction : int;
}

/// The player's social network identity, as all floors see it. `SocialSession` keeps it up to date.
class SocialSettings : public engine::Component {
public:
    using SocialPlatform = Novaru::Social::SocialPlatform;

    static inline engine::Ref<SocialSettings> Instance;
    /// Raised when the fuel reward for inviting a friend becomes available or unavailable.
    static inline engine::PerRun<engine::Event<>> OnLastInviteChanged;
    /// Raised after a login or a logout has changed the current service.
    static inline engine::PerRun<engine::Event<>> LoginSucceed, LogoutSucceed;
    /// Set when the player logs in or out, to make the next hangar open on its main menu.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    static bool IsWebPlatform() { return platform::Build().target == platform::Target::Web; }
    static SocialPlatform Platform() { return Instance ? Instance->_platform : SocialPlatform::Undefined; }
    static bool IsLoggedIn() { return !PlatformUndefined(); }
    static bool PlatformUndefined() { return Platform() == SocialPlatform::Undefined; }
    static bool PlatformFacebook() { return Platform() == SocialPlatform::Facebook; }
    static bool PlatformMoimir() { return Platform() == SocialPlatform::Mail; }
    static bool PlatformOdnoklassniki() { return Platform() == SocialPlatform::Odnoklassniki; }
    static bool PlatformVkontakte() { return Platform() == SocialPlatform::Vkontakte; }

    /// The service that logged in last, or a placeholder without a network while the player is logged out.
    static ISocialService& GetSocialService() { return *Instance->_service; }
    /// The networks that can be used, in the order of their creation.
    static const std::vector<engine::Ref<ISocialService>>& AvailableSocialServices() { return Instance->_services; }
    /// Changes the identity without raising an event.
    void MakeCurrent(ISocialService& service, SocialPlatform platform) { _service = &service, _platform = platform; }

    /// Whether inviting a friend would be rewarded with fuel now.
    virtual bool IsBonusForInviteAvailable() const = 0;
    /// Tells the game server what the player has done on the network.
    virtual void ReportSocialActivity(Novaru::Social::SocialAction action) = 0;
    /// A name that is no `SocialAction` is logged and dropped.
    virtual void ReportSocialActivity(std::string_view actionName) = 0;
    /// For a hosting web page: creates the platform's web service and makes it current.
    virtual void SetPlatform(SocialPlatform platform) = 0;
    virtual void SetPlatform(std::string_view platformName) = 0;
    /// Lets the start-up know, once for the run, that the social platform is settled.
    virtual void SendAfterWebPlatformDefined() = 0;

    bool AfterWebPlatformDefinedSent = false;

protected:
    engine::Ref<ISocialService> _service;
    std::vector<engine::Ref<ISocialService>> _services;
    SocialPlatform _platform{};
};
