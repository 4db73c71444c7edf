#include "game/state/network/proxies/NetworkCompatibilityVM.h"
#include "game/state/network/requests/EngineWebNetworkProcessor.h"
#include "game/state/network/requests/HttpNetworkProcessor.h"
#include "game/state/network/requests/OptionsLoadRequestWrapper.h"
#include "game/state/network/startup/NetworkOptions.h"
#include "game/state/network/startup/WebService.h"

namespace Novaru::Core::Network {

/// The ways to the game server: its request processor, its options and its web pages.
class NetworkInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

void NetworkInstaller::InstallBindings(engine::Container& container) {
    using namespace ServerSystem;
    const auto& options = container.Bind<NetworkOptions>(engine::Settings::Current()["requests"]);
    if (options.UsesEngineWebRequests()) container.Bind<EngineWebNetworkProcessor, INetworkProcessor>();
    else container.Bind<HttpNetworkProcessor, INetworkProcessor>();
    container.Bind<OptionsLoadRequestWrapper>();
    container.Bind<Web::WebService>();
    container.Bind<UI::NetworkCompatibilityVM>();
}

}  // namespace Novaru::Core::Network

COMPONENT(Novaru::Core::Network::NetworkInstaller);
