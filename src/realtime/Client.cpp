#include "realtime/Client.h"

#include "engine/network/Uri.h"
#include "engine/storage/Preferences.h"
#include "realtime/NameServerLink.h"
#include "realtime/NameServerProtocol.h"

namespace realtime {

using engine::Json;

namespace {
constexpr std::string_view BEST_REGION_KEY = "RealtimeBestRegion";
/// Real seconds to wait for each attempt: a datagram may be lost, a server may be slow.
constexpr std::array PATIENCE{1., 2., 4., 8.};

std::optional<engine::DatagramAddress> Resolve(const std::string& address) {
    const auto uri = engine::Uri::Parse(address);
    return uri ? engine::DatagramAddress::Resolve(uri->host, uri->port) : std::nullopt;
}
}  // namespace

std::string Client::StoredBestRegion() { return engine::Preferences::Current().GetString(BEST_REGION_KEY); }

void Client::ResetBestRegion() { engine::Preferences::Current().DeleteKey(BEST_REGION_KEY); }

void Client::SetNetworkBackend(Backend backend) {
    _wantedBackend = backend;
    if (backend == _backend) return;
    if (IsConnected()) engine::LogWarning("Can't switch network backend while connected. Please disconnect first.");
    else _backend = backend;
}

bool Client::Connect(bool findsBestRegion) {
    if (IsConnected()) return false;
    _state = ClientState::ConnectingToNameServer;
    RunConnection(findsBestRegion, _connection.Token());
    return true;
}

engine::Flow Client::RunConnection(bool findsBestRegion, engine::CancelToken connection) {
    const RegionsOrFailure outcome = co_await RequestRegions(connection);
    if (const auto* failure = std::get_if<DisconnectCause>(&outcome)) {
        engine::LogWarning("The realtime service gave no regions: {}", engine::NameOf(*failure));
        Close(*failure);
        co_return;
    }

    const auto handler = std::get<std::shared_ptr<RegionHandler>>(outcome);
    _state = ClientState::ConnectedToNameServer;
    onRegionListReceived.Raise(handler);
    if (!findsBestRegion || handler->EnabledRegions().empty()) co_return;

    handler->PingRegions();
    co_await engine::Until([handler] { return !handler->IsPinging(); });
    const Region nearest = std::ranges::min(handler->EnabledRegions(), {}, &Region::ping);
    engine::Preferences::Current().SetString(BEST_REGION_KEY, nearest.code);
}

engine::Task<Client::RegionsOrFailure> Client::RequestRegions(engine::CancelToken connection) {
    const Json question = Json::Object({{protocol::APP_ID, appId}, {protocol::APP_VERSION, appVersion}});
    const std::string address = proxyServerAddress.empty() ? settings.nameServer : proxyServerAddress;
    const auto server = co_await engine::OnWorker([address] { return Resolve(address); });
    if (!server) co_return DisconnectCause::UnknownHost;

    const auto link = std::make_shared<NameServerLink>(*server);
    for (const double seconds : PATIENCE) {
        const double askedAt = engine::Time().real;
        const auto answer = co_await NameServerLink::Ask(link, question, seconds);
        if (!answer) continue;
        roundTripTime = engine::RoundToInt((engine::Time().real - askedAt) * 1000);
        if (answer->Has(protocol::REFUSED)) co_return DisconnectCause::Refused;
        co_return std::make_shared<RegionHandler>(link, WantedRegions((*answer)[protocol::REGIONS]), connection);
    }
    co_return DisconnectCause::Timeout;
}

std::vector<Region> Client::WantedRegions(const Json& codes) const {
    std::vector<Region> regions;
    for (const Json& code : codes.Items()) {
        if (!code.IsString()) continue;
        if (settings.fixedRegion.empty() || settings.fixedRegion == code.AsString())
            regions.push_back({code.AsString()});
    }
    return regions;
}

engine::Flow Client::Close(DisconnectCause cause) {
    if (!IsConnected() || _state == ClientState::Disconnecting) co_return;
    _state = ClientState::Disconnecting;
    _connection.Cancel();
    co_await engine::NextFrame();
    _state = ClientState::Disconnected;
    _backend = _wantedBackend;
    onDisconnected.Raise(cause);
}

}  // namespace realtime
