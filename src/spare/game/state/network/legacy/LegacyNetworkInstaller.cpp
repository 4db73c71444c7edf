#include "game/state/network/legacy/LegacyNetworkProcessor.h"
#include "game/state/network/legacy/Manager.h"

namespace Novaru::Core::Network {

/// The legacy request layer, and the request processor that sends through it.
class LegacyNetworkInstaller : public engine::Installer {
protected:
    void InstallBindings(engine::Container& container) override {
        container.Bind<::Http::Request::Factory>();
        container.Bind<::Http::Response::Factory>();
        container.BindComponent<::Http::Manager>();
        container.Bind<ServerSystem::LegacyNetworkProcessor, ServerSystem::INetworkProcessor>();
    }
};

}  // namespace Novaru::Core::Network

COMPONENT(Novaru::Core::Network::LegacyNetworkInstaller);
