#include "game/state/network/country/CountryDetectionService.h"

#include "game/state/network/NetworkLog.h"
#include "game/state/network/country/CountryProvider.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/startup/AppInitial.h"

namespace Novaru::Core::Network {

using enum AppInitialFlags;

void CountryDetectionService::OnInjected() {
    _appInitial->ChangeFlagsRX(CountryCodeDetectionState)
        .Subscribe(engine::On<&CountryDetectionService::DetectCountry>(this));
}

engine::Flow CountryDetectionService::DetectCountry() {
    const bool isFound = co_await TryDetectCountry();
    _appInitial->AddFlags(isFound ? CountryCodeDetectionSuccess : CountryCodeDetectionError);
}

engine::Task<bool> CountryDetectionService::TryDetectCountry() {
    try {
        const auto code = co_await _countryProvider->GetCountryCodeAsync();
        if (code) _networkProxy->Update({.detectedCountryCode = code});
        co_return code.has_value();
    } catch (const engine::Cancelled&) {
        Log::Error("Определение страны было отменено.");
    } catch (const std::exception& failure) {
        Log::Exception(failure, "Ошибка при определении страны.");
    }
    co_return false;
}

}  // namespace Novaru::Core::Network
