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

/// The game's advertising networks. Each load of the profile starts the networks that the options name, except those
/// that already work. The hangar shows full-screen advertisements through this class, and offers of rewarded videos get
/// their network from it.
class ThirdPartyAdsManager : public engine::Service, public IAdsOptionsReceiver {
public:
    using TypeAdsService = Novaru::Core::Enums::TypeAdsService;

    /// Whether the mediation may start on this device.
    static inline engine::PerRun<bool> IsThisDeviceForAppLovin;

    /// Sets when the network may show full-screen advertisements, from its next start on.
    void AddInterstitialAdsSetting(TypeAdsService network, engine::Json settings) override;

    /// Whether there was any network after the last start of the networks.
    bool HasInitializedServices() const { return _hasInitializedServices; }
    /// The network that serves the placement, which may still be starting; none while there is no network.
    engine::Ref<ThirdPartyAdsService> GetServiceByGamePlacementID(Novaru::Core::Enums::GamePlacementID) const;
    engine::Ref<ThirdPartyAdsService> GetServiceByType(TypeAdsService type) const;
    /// Raised when a network was added or removed.
    engine::Event<> OnServicesChanged;

    /// Tries the networks in turn until one shows a full-screen advertisement. Calls back when a network reports that
    /// it was shown, or when all have failed; at once if no network may show one at this place.
    void Show(AdsShowingMode targetPlace, engine::Callback<> closingCallback);
    /// May still be true after `Show` has called back: some networks let the game run behind their advertisement.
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

    std::deque<engine::Ref<ThirdPartyAdsService>> _showingServices;  // left to try; the first is being tried now
    engine::Callback<> _closing;
};
