#pragma once
#include "engine/interface/Ui.h"
#include "game/state/network/Services.h"
#include "game/state/network/servers/ServerInfo.h"

namespace Novaru::Loading {

class PingIndicator;

/// A game server's button in the chooser. It is disabled until the servers have been pinged.
class ProfileServer : public engine::Component {
public:
    using ServerInfo = Core::Network::ServerInfo;

    static ProfileServer& Create(const engine::Template& model, engine::SceneObject& container,
                                 std::shared_ptr<ServerInfo> server);

    const std::string& ServerName() const { return _server->Name(); }
    void SetPing(int ping);

    engine::Event<const ServerInfo&> OnClicked;

private:
    void SetUp();
    void OnPingsUpdated();
    void OnClick() { OnClicked.Raise(*_server); }

    engine::Inject<Core::Network::AppInitial> _appInitial;
    engine::Inject<Core::Network::Proxy::NetworkProxy> _networkProxy;
    engine::Ref<ui::TextMesh> _serverName;
    engine::Ref<ui::Button> _button;
    engine::Ref<PingIndicator> _pingIndicator;
    std::shared_ptr<ServerInfo> _server;
};

}  // namespace Novaru::Loading
