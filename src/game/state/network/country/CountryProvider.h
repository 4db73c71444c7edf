#pragma once
#include "engine/Engine.h"

namespace Novaru::Core::Network {

/// The player's country as two capitals, determined once per run from the device's settings, without a server.
class CountryProvider : public engine::Service {
public:
    CountryProvider() { InitializeCountryDetection(); }

    /// None if no source on the device names it.
    engine::Task<std::optional<std::string>> GetCountryCodeAsync(engine::CancelToken token = {});

private:
    void InitializeCountryDetection();

    engine::Completion<std::optional<std::string>> _countryCodeCompletionSource;
};

}  // namespace Novaru::Core::Network
