#pragma once
#include "game/common/async/DisposableWithCts.h"
#include "game/state/network/Services.h"

namespace Novaru::Core::Network {

/// The first start-up stage: passes the player's country to the proxy service. The start-up continues if none is found.
class CountryDetectionService : public DisposableWithCts {
protected:
    void OnInjected() override;

private:
    engine::Flow DetectCountry();
    engine::Task<bool> TryDetectCountry();

    engine::Inject<CountryProvider> _countryProvider;
    engine::Inject<AppInitial> _appInitial;
    engine::Inject<Proxy::NetworkProxy> _networkProxy;
};

}  // namespace Novaru::Core::Network
