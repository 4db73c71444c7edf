/*
 * Prepares the run and then fills the container that lasts through all scenes. Flags that are not
 * stored yet get their presets first and the temporary folder is trimmed, then the loggers are
 * installed, and the services follow. Ads and the store have functions of their own, which add to
 * the same container. Classes that have an interface are bound with it as the second type, so that
 * their users need not know the class.
 */
#include "engine/Engine.h"
#include "game/common/async/CoroutineHelper.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/localization/Localizer.h"
#include "game/common/storage/PrefsExtensions.h"
#include "game/composition/UseCasesConductorGlobal.h"
#include "game/features/ads/AdsServiceFactory.h"
#include "game/features/ads/AppTrackingTransparency.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/playerwon/PlayerWonBridge.h"
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"
#include "game/features/battle/bots/settings/BotConsumableSettings.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/bank/purchases/ExternalRedirectService.h"
#include "game/features/hangar/bank/purchases/StandInAccount.h"
#include "game/features/loading/AdviceManager.h"
#include "game/features/matchmaking/MatchMaker.h"
#include "game/features/matchmaking/RealtimeConnector.h"
#include "game/features/matchmaking/RoomInfoManager.h"
#include "game/features/push/PushNotifications.h"
#include "game/features/report/BattleServer.h"
#include "game/features/social/MailRuUserData.h"
#include "game/features/social/avatars/Registry.h"
#include "game/features/social/friends/FriendsManager.h"
#include "game/features/social/session/SocialSession.h"
#include "game/features/sound/AudioDispatcher.h"
#include "game/features/wire/RealtimeTypes.h"
#include "game/state/catalogue/products/BankData.h"
#include "game/state/config/CustomGameDataContainer.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/players/PlayerActivity.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/ProjectPresets.h"
#include "game/state/project/ServiceSettings.h"
#include "game/state/project/quality/MaterialManager.h"
#include "game/state/project/quality/QualityManager.h"
#include "game/state/project/screen/ScreenExtensionData.h"
#include "game/state/project/sound/MusicBox.h"
#include "game/state/project/web/WebPageManager.h"
#include "game/ui/buttons/RuntimeTools.h"
#include "platform/Browser.h"
#include "platform/TemporaryFolder.h"
#include "platform/ads/StandInAdMediation.h"
#include "platform/analytics/StandInAnalyticsKit.h"
#include "platform/apps/UrlOpener.h"
#include "platform/networks/StandInOkKit.h"
#include "platform/networks/StandInVkPlugin.h"

/// This game's services that live for the whole run.
class ProjectCustomInstallers : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

COMPONENT(ProjectCustomInstallers);

/// Sets the flags of the settings' "preferences" that the game has not stored yet.
static void PresetFlags() {
    // HasKey looks for the flag itself, not for its value, so a stored false is kept. With a
    // setting of true, the first start stores 1; if the game later stores 0, the next start finds
    // the key and leaves the 0. A setting that is not a boolean is stored as false.
    for (const auto& [key, value] : engine::Settings::Current()["preferences"].Members())
        if (!PrefsExtensions::HasKey(key)) PrefsExtensions::SetBool(key, value.BoolOr(false));
}

// Binds what purchases need: the products, the account, the billing client, the service above it,
// the kits and the purchase manager.
static void InstallStore(engine::Container& container) {
    container.Bind<BankData>();
    container.Bind<StandInAccount, platform::IStandInAccount>();
    // The store is bound as the billing client, so code written against that interface stays the
    // same if another class is bound here.
    container.Bind<platform::StandInStore, platform::BillingClient>();
    container.Bind<platform::PurchasingService>();
    container.BindComponent<BankKits::BaseKit::KitsManager>();
    container.Bind<ExternalRedirectService>();
    container.BindTemplate<IapManager>("Common/IapManager");
}

// Binds the ad mediation, the tracking permission, the factory of ad services and the manager of
// ads.
static void InstallAds(engine::Container& container) {
    using namespace Novaru::AppTrackingTransparency;
    container.BindTemplate<PlayerWonBridge>("Common/PlayerWonBridge");
    container.Bind<platform::StandInAdMediation, platform::AdMediation>();
    // This names a type: the directive above brings in the members of the namespace, not the
    // namespace's own name, which is the same.
    container.Bind<AppTrackingTransparency>();
    container.Bind<AdsServiceFactory>();
    container.Bind<ThirdPartyAdsManager, IAdsOptionsReceiver>();
}

void ProjectCustomInstallers::InstallBindings(engine::Container& container) {
    // Comes before the bindings, so that a service which reads a flag as soon as it is created
    // already finds the preset.
    PresetFlags();
    // Done once per run, ahead of the services that are bound below.
    platform::TrimTemporaryFolder();
    // The loggers have an installer of their own in a template. It is copied below the root and
    // run at once with this container, before the other services are bound. The template must hold
    // an installer, since the result is used directly.
    engine::Template("Installers/LoggersInstaller").CopyTo(container.Root()).Get<engine::Installer>()->Run(container);
    container.Bind<Novaru::ProjectLayer::ProjectData>();
    container.Bind<RealtimeTypes, IRealtimeTypes>();
    container.BindTemplate<Dispatcher>("Common/Dispatcher");
    container.Bind<RealtimeConnector>();
    // Like the bot settings below and the ads manager, this service is also bound as a receiver of
    // options, so the code that hands out options can reach it through that interface.
    container.Bind<Matchmaking::MatchMaker, IMatchmakerOptionsReceiver>();
    container.Bind<Bots::BotConsumableSettings, IBotOptionsReceiver>();
    container.BindComponent<Novaru::ProjectLayer::RoomInfoManager::RoomInfoManager>();
    container.Bind<ProjectPresets>();
    container.BindTemplate<MusicBox>("Common/MusicBox");
    container.BindTemplate<AdviceManager>("Common/AdviceManager");
    // Only a copy below the root; unlike the templates around it, it is not bound as a service
    // here.
    engine::Template("Common/InputManager").CopyTo(container.Root());
    container.Bind<UseCasesConductorGlobal>();
    container.Bind<Novaru::Helpers::RuntimeTools::RuntimeTools>();
    container.Bind<platform::StandInAnalyticsKit, platform::AnalyticsKit>();
    container.Bind<FirebaseAnalyticsWrapper>();
    container.BindComponent<Http::BattleServer>();
    // Lives for the whole run, while each scene's installer binds a screen extension of its own.
    container.Bind<ScreenExtensionData>();
    container.Bind<Novaru::Core::Engine::GameDataContainer>();
    container.BindTemplate<ServiceSettings>("Common/ServiceSettings");
    container.BindTemplate<CoroutineHelper>("Common/CoroutineHelper");
    container.BindComponent<AudioDispatcher>();
    container.BindTemplate<MaterialManager>("Common/MaterialManager");
    container.BindTemplate<QualityManager>("Common/QualityManager");
    container.BindTemplate<CustomGameDataContainer>("Common/CustomGameDataContainer");
    // Without its configuration the service is not bound at all, so code that uses it must allow
    // for its absence.
    if (NV::MailRuUserData::IsConfigured()) container.BindComponent<NV::MailRuUserData, NV::IMailRuData>();
    container.BindComponent<Localizer>();
    container.BindComponent<SocialNetworks::Avatars::Registry>("AvatarsRegistry");
    container.BindComponent<WebPageManager, IWebPageManager>();
    container.BindComponent<NV::PlayerActivity>();
    container.Bind<platform::StandInVkPlugin, platform::VkPlugin>();
    container.Bind<platform::StandInOkKit, platform::OkKit>();
    container.BindTemplate<SocialSession, SocialSettings>("Common/SocialSettings");
    container.BindComponent<FriendsManager>();
    container.Bind<platform::Browser>();
    container.Bind<platform::UrlOpener>();
    container.BindTemplate<PushNotifications>("Common/PushNotifications");
    InstallAds(container);
    InstallStore(container);
    // Adds its bindings to this container itself.
    SignalManager::Install(container);
}
