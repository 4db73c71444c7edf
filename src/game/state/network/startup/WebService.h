#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

class GameData;
namespace platform {
class Browser;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::Core::Web {

/// Opens the game server's web pages in the browser, logged in as the player. His session's token would then stand in
/// the list of the machine's processes, so a server that offers keys for its pages is asked for one first.
class WebService : public engine::Service {
public:
    using Query = std::vector<std::pair<std::string, std::string>>;

    /// None while no server is chosen.
    std::optional<std::string> BaseUrl() const;
    const std::string& SessionToken() const;

    void OpenDirectURL(const std::string& url);
    void OpenURL(std::string_view path, const Query& query = {});
    void OpenUrlWithFragment(std::string_view path, std::string_view fragment, const Query& query = {});
    /// Throws while no server is chosen.
    std::string CreateURL(std::string_view path, const Query& query = {}) const;

protected:
    void Initialize() override;

private:
    std::string AddressOf(std::string_view path) const;
    engine::Flow OpenPage(std::string address, std::string parameters);

    engine::Inject<Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<GameData> _gameData;
    engine::Inject<Network::Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Network::ServersList> _serversList;
    engine::Inject<Network::NetworkData> _networkData;
    engine::Inject<platform::Browser> _browser;
    bool _pagesTakeKeys = false;  // the server's option
    bool _isPageOnItsWay = false;
};

}  // namespace Novaru::Core::Web
