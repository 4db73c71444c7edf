#pragma once
#include "engine/Engine.h"
#include "game/state/network/Services.h"

namespace platform {
class Browser;
}

namespace Novaru::Core::Web {

/// Opens the game server's web pages in the browser, logged in as the player.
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

private:
    engine::Inject<Network::Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Network::ServersList> _serversList;
    engine::Inject<Network::NetworkData> _networkData;
    engine::Inject<platform::Browser> _browser;
};

}  // namespace Novaru::Core::Web
