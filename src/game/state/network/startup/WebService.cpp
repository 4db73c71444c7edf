#include "game/state/network/startup/WebService.h"

#include "engine/network/PercentEncoding.h"
#include "game/state/config/GameData.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/project/IAlerts.h"
#include "platform/Browser.h"

namespace Novaru::Core::Web {

using namespace Network;
using engine::PercentEncode;

namespace {
/// The parameters as they follow the token.
std::string Encoded(const WebService::Query& query) {
    std::string text;
    for (const auto& [name, value] : query)
        text += engine::Format("&{0}={1}", PercentEncode(name), PercentEncode(value));
    return text;
}
}  // namespace

void WebService::Initialize() {
    _gameData->OnOptionsLoad.Add(engine::On(this, [this](const engine::Json& options) {
        _pagesTakeKeys = options["GameData"]["pagesTakeKeys"].BoolOr(false);
    }));
}

std::optional<std::string> WebService::BaseUrl() const {
    if (!_serversList->Current()) return {};
    return _serversList->Current()->EndPoint();
}

const std::string& WebService::SessionToken() const { return _networkData->SessionToken(); }

void WebService::OpenDirectURL(const std::string& url) { _browser->Open(url); }

void WebService::OpenURL(std::string_view path, const Query& query) { OpenPage(AddressOf(path), Encoded(query)); }

void WebService::OpenUrlWithFragment(std::string_view path, std::string_view fragment, const Query& query) {
    OpenPage(AddressOf(path), Encoded(query) + "#" + PercentEncode(fragment));
}

std::string WebService::CreateURL(std::string_view path, const Query& query) const {
    return AddressOf(path) + "?token=" + PercentEncode(SessionToken()) + Encoded(query);
}

std::string WebService::AddressOf(std::string_view path) const {
    const auto& server = _serversList->Current();
    if (!server) throw std::logic_error("no game server is chosen");
    std::string url = NetworkEx::ExTryGetReverseProxyUrl(*_networkProxy, server->Short()).value_or(server->EndPoint());
    url += path;
    Log::Debug(this, "uri: " + url + "; ", NETWORK);
    return url;
}

engine::Flow WebService::OpenPage(std::string address, std::string parameters) {
    std::string token = SessionToken();
    if (_pagesTakeKeys) {
        if (std::exchange(_isPageOnItsWay, true)) co_return;  // else each impatient click would open one more
        IAlerts::Current().ShowWaitingIndicator(true);
        const engine::Finally isOver([this] {
            _isPageOnItsWay = false;
            if (IAlerts::IsAvailable()) IAlerts::Current().ShowWaitingIndicator(false);
        });
        const auto answer = co_await _networkProcessor->Ask(
            ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/pageKey"));
        if (!answer) co_return NetworkEx::ExNetworkErrorShow(int(answer.error().ServerError()));
        token = answer->Data()["key"].StringOr("");
    }
    OpenDirectURL(address + "?token=" + PercentEncode(token) + parameters);
}

}  // namespace Novaru::Core::Web
