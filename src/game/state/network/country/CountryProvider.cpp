#include "game/state/network/country/CountryProvider.h"

#include "game/state/network/NetworkLog.h"
#include "game/state/network/country/CountryDetectionStrategy.h"

namespace Novaru::Core::Network {

engine::Task<std::optional<std::string>> CountryProvider::GetCountryCodeAsync(engine::CancelToken) {
    co_return co_await _countryCodeCompletionSource;
}

void CountryProvider::InitializeCountryDetection() {
    Log::Debug(this, "Launching country detection based on local data...", NETWORK);
    for (const CountryDetectionStrategy& strategy : CountryDetectionStrategy::All()) {
        const auto code = strategy.TryDetect();
        if (!code) continue;
        Log::Debug(this, engine::Format("SUCCESS: Country identified using strategy  {0}: {1}", strategy.Name, *code),
                   NETWORK);
        _countryCodeCompletionSource.Set(code);
        return;
    }
    Log::Error(this, "The country could not be determined using any of the available local methods.", NETWORK);
    _countryCodeCompletionSource.Set(std::nullopt);
}

}  // namespace Novaru::Core::Network
