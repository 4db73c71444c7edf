#pragma once
#include <set>

#include "game/common/exchange/Services.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/social/session/SocialService.h"

class GameData;
class ProfileInfo;
namespace Novaru::Core::Network {
class AppInitial;
namespace ServerSystem {
class INetworkProcessor;
}
}  // namespace Novaru::Core::Network

/// Creates the services of the social networks and follows their logins and logouts, for the whole run.
class SocialSession : public SocialSettings {
public:
    /// Adds a network to the end of the list that is offered to the player.
    void AddService(ISocialService& service);

    bool IsBonusForInviteAvailable() const override;
    void ReportSocialActivity(Novaru::Social::SocialAction action) override;
    void ReportSocialActivity(std::string_view actionName) override;
    void SetPlatform(SocialPlatform platform) override;
    void SetPlatform(std::string_view platformName) override;
    void SendAfterWebPlatformDefined() override;

protected:
    void OnInjected() override;
    void OnStart() override;

private:
    void CreateServices();
    /// Lets a hosting web page, if there is one, choose the platform and answer the game.
    void ListenToPage();
    /// None for a platform without a web service.
    ISocialService* CreateWebService(SocialPlatform platform);
    void Follow(ISocialService& service);
    void OnSocialInitialized(ISocialService& service, Novaru::Social::SocialInitializationState state);
    void CheckInitialization();
    void OnSocialLogin(ISocialService& service);
    void OnSocialLogout();
    engine::Flow SaveIdentity();
    void OnFinishCallback();
    void OnActiveSceneChanged();
    engine::Flow SendActivity(Novaru::Social::SocialAction action);
    void UpdateSocialActivityIfRewarded();
    void PublishPlatformDefined();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<Novaru::Core::Network::AppInitial> _appInitial;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;

    SocialService _noNetwork;
    /// The actions of this account since its login that have been reported to the game server.
    std::set<Novaru::Social::SocialAction> _reportedActions;
    engine::Subscription _startUpFlags;
};
