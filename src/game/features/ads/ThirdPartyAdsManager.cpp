/*
 * Starts the advertising networks named in the options and shows full-screen advertisements
 * through them. Each ApplyLoadedDataMessage leads to a new start, which drops services that failed
 * earlier and adds missing ones to a common list. Show queues the services from that list whose
 * settings allow the moment and tries them in turn: they report back through OnReported, which
 * moves on after a failure. The closing callback ends the chain whether or not anything was shown.
 * Network settings must arrive before the services start, as they are applied right after a
 * service is added.
 */
#include "game/features/ads/ThirdPartyAdsManager.h"

#include "game/common/async/CallbackExtensions.h"
#include "game/common/data/JsonConversion.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/ads/AdsServiceFactory.h"
#include "game/state/config/GameData.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/sections/services/AdsVideoSettingsGroup.h"
#include "game/state/profile/ProfileInfo.h"

using engine::Format;
using engine::On;
using engine::Ref;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::GamePlacementID;

namespace {
constexpr double START_DELAY_SECONDS = 1;
constexpr std::string_view ADS = "[ADS]";
}  // namespace

void ThirdPartyAdsManager::OnInjected() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::ApplyLoadedDataMessage>().Subscribe(
        On<&ThirdPartyAdsManager::StartServices>(this));
}

void ThirdPartyAdsManager::Dispose() {
    // Cancelled first, so that a start still waiting does not add services to the emptied list.
    _ctsInitializeServices.Cancel();
    for (const auto& service : _initializedServices) service->Terminate();
    _initializedServices.clear();
}

void ThirdPartyAdsManager::AddInterstitialAdsSetting(TypeAdsService network, engine::Json settings) {
    _interstitialAdsSettings[network] = std::move(settings);
}

Ref<ThirdPartyAdsService> ThirdPartyAdsManager::GetServiceByGamePlacementID(GamePlacementID) const {
    // The placement plays no part: the service added first is taken, or null if there is none.
    return _initializedServices.empty() ? nullptr : _initializedServices.front().AsRef();
}

Ref<ThirdPartyAdsService> ThirdPartyAdsManager::GetServiceByType(TypeAdsService type) const {
    const auto found =
        std::ranges::find_if(_initializedServices, [type](auto& each) { return each->AdsServiceType() == type; });
    return found == _initializedServices.end() ? nullptr : found->AsRef();
}

// ---- the start of the networks

void ThirdPartyAdsManager::StartServices() {
    // A further load cancels the start in progress before it begins its own.
    InitializeServicesAsync(ThreadsTasksExtensions::CancelWithNew(_ctsInitializeServices));
}

engine::Flow ThirdPartyAdsManager::InitializeServicesAsync(engine::CancelToken token) {
    co_await engine::Seconds(START_DELAY_SECONDS);
    *IsThisDeviceForAppLovin = true;
    std::set<TypeAdsService> types;  // a set, as each load of the options adds the same records again
    std::vector<engine::Task<>> starts;
    // IsServed comes first because it also removes a broken service, which then gets a fresh start
    // here. Of two records with the same type, the second insert fails and the earlier one in the
    // list is used.
    for (const ::AdsVideoSetting& record : _gameDataContainer->AdsVideoSettings().AdsVideoSettingInfos)
        if (!IsServed(record.TypeAdsService) && types.insert(record.TypeAdsService).second)
            starts.push_back(InitializeServiceAsync(record, token));
    co_await engine::AllOf(std::move(starts));
    _hasInitializedServices = !_initializedServices.empty();
    Log::Info(this, Format("HasInitializedServices: {0}; ", _hasInitializedServices), {.color = "lime", .mark = ADS});
}

/// Whether the type has a working service. One that has failed to initialize since the last start is removed.
bool ThirdPartyAdsManager::IsServed(TypeAdsService type) {
    const Ref<ThirdPartyAdsService> service = GetServiceByType(type);
    if (!service) return false;
    if (service->IsInitialized()) return true;
    Log::Warning(this, Format("ThirdPartyAdsManager: service {0} was not initialized correctly. Try again.", type),
                 {.mark = ADS});
    // Terminated while still owned: the erase destroys the service and leaves the Ref empty.
    service->Terminate();
    std::erase_if(_initializedServices, [&](auto& each) { return each.AsRef() == service; });
    OnServicesChanged.Raise();
    return false;
}

// Takes the record by value, since it is read after a wait. Exceptions are logged here, so one
// network does not stop the others from starting.
engine::Task<> ThirdPartyAdsManager::InitializeServiceAsync(::AdsVideoSetting record, engine::CancelToken token) {
    try {
        co_await engine::NextFrame();
        engine::Owned<ThirdPartyAdsService> service = _adsServiceFactory->Create(record.TypeAdsService);
        if (!service->Initialize(record, token)) co_return;
        ThirdPartyAdsService& added = *_initializedServices.emplace_back(std::move(service));
        OnServicesChanged.Raise();
        // The service is already in the list, so a throw over bad settings leaves it there without
        // them.
        ApplySettings(added);
    } catch (const std::exception& failure) {
        Log::Error(this, Format("Failed to initialize ads service {0}: {1}", record.TypeAdsService, failure.what()),
                   {.mark = ADS});
    }
}

void ThirdPartyAdsManager::ApplySettings(ThirdPartyAdsService& service) {
    const TypeAdsService type = service.AdsServiceType();
    const auto settings = _interstitialAdsSettings.find(type);
    if (settings == _interstitialAdsSettings.end())
        return Log::Warning(this,
                            Format("All referenced AdsServices doesn't match received settings key \"{0}\"!", type),
                            {.mark = ADS});
    const engine::Json& freeDays = settings->second["freeAdsDays"];
    // The number goes to the game data, not to the service, so the last network that brings one
    // decides it; null leaves it as it was.
    if (!freeDays.IsNull() && !ConvertJson(freeDays, _gameData->adsFreeDaysQuantity))
        throw std::runtime_error("\"freeAdsDays\" is no whole number");
    service.Setup(ThirdPartyAdsService::AdsSettings::Parse(settings->second));
}

// ---- full-screen advertisements

void ThirdPartyAdsManager::Show(AdsShowingMode targetPlace, engine::Callback<> closingCallback) {
    _closing = closingCallback;
    _showingServices.clear();
    // In the battle tutorial the queue stays empty, so ShowNext calls the closing callback at
    // once.
    if (!_profileInfo->IsBattleTutorial())
        for (const auto& service : _initializedServices)
            if (Overlap(service->Settings().ShowingMode, targetPlace)) _showingServices.push_back(service.AsRef());
    ShowNext();
}

bool ThirdPartyAdsManager::IsInterstitialOnScreen() const {
    return std::ranges::any_of(_initializedServices, [](auto& service) { return service->IsInterstitialOnScreen(); });
}

void ThirdPartyAdsManager::ShowNext() {
    std::erase_if(_showingServices, std::not_fn(&Ref<ThirdPartyAdsService>::operator bool));
    // Emptied before the call, so the callback may itself call Show and set a new one.
    if (_showingServices.empty()) return std::exchange(_closing, {})();
    const Ref<ThirdPartyAdsService> service = _showingServices.front();
    // Set before showing, because a service without content can report within ShowInterstitial.
    service->SetClosingCallback(On<&ThirdPartyAdsManager::OnReported>(this));
    service->ShowInterstitial();
}

void ThirdPartyAdsManager::OnReported(bool adShowed) {
    // With A and B queued, a false from A brings B; a true from B empties the queue, and ShowNext
    // then closes.
    if (adShowed) _showingServices.clear();
    else if (!_showingServices.empty()) _showingServices.pop_front();
    ShowNext();
}
