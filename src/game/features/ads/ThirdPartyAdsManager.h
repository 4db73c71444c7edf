#pragma once
#include "engine/Engine.h"
#include "game/common/ads/GamePlacementID.h"
#include "game/common/exchange/Services.h"
#include "game/features/ads/AdsShowingMode.h"
#include "game/state/catalogue/ads/AdsVideoSetting.h"
#include "game/state/config/loading/OptionsReceivers.h"

class AdsServiceFactory;
class GameData;
class ProfileInfo;
class ThirdPartyAdsService;
namespace Novaru::Core::Engine {
class GameDataContainer;
}

/// The game's advertising networks. Each load of the profile starts those that the options name and that do not work
/// yet. The hangar asks here for full-screen advertisements, and the offers of rewarded videos for a network.
class ThirdPartyAdsManager : public engine::Service, public IAdsOptionsReceiver {
public:
    using TypeAdsService = Novaru::Core::Enums::TypeAdsService;

    /// Whether the mediation may start on this device.
    static inline engine::PerRun<bool> IsThisDeviceForAppLovin;

    /// Sets when the network may show full-screen advertisements, from its next start on.
    void AddInterstitialAdsSetting(TypeAdsService network, engine::Json settings) override;

    /// Whether the last start of the networks has left any.
    bool HasInitializedServices() const { return _hasInitializedServices; }
    /// The network that serves the placement, which may still be starting; none while there is no network.
    engine::Ref<ThirdPartyAdsService> GetServiceByGamePlacementID(Novaru::Core::Enums::GamePlacementID) const;
    engine::Ref<ThirdPartyAdsService> GetServiceByType(TypeAdsService type) const;
    /// Raised when a network was added or removed.
    engine::Event<> OnServicesChanged;

    /// Asks the networks for a full-screen advertisement, one after another until one shows it. Calls back once that is
    /// settled, or at once if none may show here.
    void Show(AdsShowingMode targetPlace, engine::Callback<> closingCallback);
    /// Also after the call back, if the network lets the game go on behind its advertisement.
    bool IsInterstitialOnScreen() const;

protected:
    void OnInjected() override;
    void Dispose() override;

private:
    void StartServices();
    engine::Flow InitializeServicesAsync(engine::CancelToken token);
    engine::Task<> InitializeServiceAsync(::AdsVideoSetting record, engine::CancelToken token);
    bool IsServed(TypeAdsService type);
    void ApplySettings(ThirdPartyAdsService& service);

    void ShowNext();
    void OnReported(bool adShowed);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Engine::GameDataContainer> _gameDataContainer;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<AdsServiceFactory> _adsServiceFactory;

    std::map<TypeAdsService, engine::Json> _interstitialAdsSettings;
    std::vector<engine::Owned<ThirdPartyAdsService>> _initializedServices;
    engine::CancelSource _ctsInitializeServices;
    bool _hasInitializedServices = false;

    std::deque<engine::Ref<ThirdPartyAdsService>> _showingServices;  // still to ask; the first is asked now
    engine::Callback<> _closing;
};
