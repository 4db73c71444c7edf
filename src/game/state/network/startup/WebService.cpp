#include "game/state/network/startup/WebService.h"

#include "engine/network/PercentEncoding.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/startup/NetworkEx.h"
#include "platform/Browser.h"

namespace Novaru::Core::Web {

using namespace Network;
using engine::PercentEncode;

std::optional<std::string> WebService::BaseUrl() const {
    if (!_serversList->Current()) return {};
    return _serversList->Current()->EndPoint();
}

const std::string& WebService::SessionToken() const { return _networkData->SessionToken(); }

void WebService::OpenDirectURL(const std::string& url) { _browser->Open(url); }

void WebService::OpenURL(std::string_view path, const Query& query) { OpenDirectURL(CreateURL(path, query)); }

void WebService::OpenUrlWithFragment(std::string_view path, std::string_view fragment, const Query& query) {
    OpenDirectURL(CreateURL(path, query) + "#" + PercentEncode(fragment));
}

std::string WebService::CreateURL(std::string_view path, const Query& query) const {
    const auto& server = _serversList->Current();
    if (!server) throw std::logic_error("no game server is chosen");
    std::string url = NetworkEx::ExTryGetReverseProxyUrl(*_networkProxy, server->Short()).value_or(server->EndPoint());
    url += path;
    Log::Debug(this, "uri: " + url + "; ", NETWORK);

    url += "?token=" + PercentEncode(SessionToken());
    for (const auto& [name, value] : query)
        url += engine::Format("&{0}={1}", PercentEncode(name), PercentEncode(value));
    return url;
}

}  // namespace Novaru::Core::Web
