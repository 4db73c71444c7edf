#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Network {

/// The player's country as two capitals, found once per run from what the device knows. No server is asked.
class CountryProvider : public engine::Service {
public:
    CountryProvider() { InitializeCountryDetection(); }

    /// None if the device does not say.
    engine::Task<std::optional<std::string>> GetCountryCodeAsync(engine::CancelToken token = {});

private:
    void InitializeCountryDetection();

    engine::Completion<std::optional<std::string>> _countryCodeCompletionSource;
};

}  // namespace Novaru::Core::Network
