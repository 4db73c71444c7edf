/*
 * Binds what the game needs to talk to its server. The options come first, because they decide
 * which of two request processors is bound.
 */
#include "game/network/proxies/NetworkCompatibilityVM.h"
#include "game/network/requests/EngineWebNetworkProcessor.h"
#include "game/network/requests/HttpNetworkProcessor.h"
#include "game/network/requests/OptionsLoadRequestWrapper.h"
#include "game/network/startup/NetworkOptions.h"
#include "game/network/startup/WebService.h"

namespace Novaru::Core::Network {

/// The ways to the game server: its request processor, its options and its web pages.
class NetworkInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override;
};

void NetworkInstaller::InstallBindings(engine::Container& container) {
    using namespace ServerSystem;
    const auto& options = container.Bind<NetworkOptions>(engine::Settings::Current()["requests"]);
    // Either processor is bound as INetworkProcessor, so code that asks for the interface need not
    // know which one runs. Exactly one of them is bound.
    if (options.UsesEngineWebRequests()) container.Bind<EngineWebNetworkProcessor, INetworkProcessor>();
    else container.Bind<HttpNetworkProcessor, INetworkProcessor>();
    container.Bind<OptionsLoadRequestWrapper>();
    container.Bind<Web::WebService>();
    container.Bind<UI::NetworkCompatibilityVM>();
}

}  // namespace Novaru::Core::Network

// Stands outside the namespace and therefore spells out the full name.
COMPONENT(Novaru::Core::Network::NetworkInstaller);
