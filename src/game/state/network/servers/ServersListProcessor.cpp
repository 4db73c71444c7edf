#include "game/state/network/servers/ServersListProcessor.h"

#include "engine/async/UnixTime.h"
#include "engine/network/Http.h"
#include "engine/network/HttpDate.h"
#include "engine/text/Strings.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/servers/SignatureVerifier.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/network/sync/NetworkNakamaService.h"

namespace Novaru::Core::Network {

using enum AppInitialFlags;
using engine::Format;

namespace {
constexpr const char* SIGNATURE_HEADER = "X-SIGNATURE";
constexpr const char* LAST_MODIFIED_HEADER = "Last-Modified";
constexpr const char* IF_MODIFIED_SINCE_HEADER = "If-Modified-Since";
constexpr double TIMEOUT_SECONDS = 30;
constexpr std::int64_t SECONDS_PER_HOUR = 3600;

/// The date is not signed: one in the future would keep the list fresh for ever.
std::int64_t Believable(std::int64_t lastModified) {
    return lastModified < 0 || lastModified > engine::UnixTime() ? 0 : lastModified;
}
std::string TextOf(const PublicKey& key) { return key.X + "." + key.Y; }

/// False for the embedded server: its port changes with every start, and another program may listen on the old one.
bool UsesCache() { return engine::Settings::Current()["serversList"]["usesCache"].BoolOr(true); }

}  // namespace

void ServersListProcessor::OnInjected() {
    _appInitial->ChangeFlagsRX(ServersListUpdateState).Subscribe(engine::On<&ServersListProcessor::RunStage>(this));
}

void ServersListProcessor::RunStage() {
    GetPersistedData();
    if (!IsFresh()) return UpdateServerList();
    _appInitial->AddFlags(ServersListUpdateCancel);
    Log::Warning(this, Format("Last modified was early than {0} hours", _serversList->ListCacheDurationHours()),
                 NETWORK);
}

void ServersListProcessor::GetPersistedData() {
    if (!UsesCache() || IsCacheOfAnotherKey()) return;
    const auto storedTime = engine::ParseInteger<std::int64_t>(_preferences->GetString(PREFS_LAST_MODIFIED, "0"));
    _lastModifiedTimestamp = Believable(storedTime.value_or(0));
    const std::string json = _preferences->GetString(PREFS_SERVERS_LIST);
    if (json.empty()) return;

    try {
        const ServersListDocument document = Parse(json);
        ServersListUpdate(document.Servers);
        _appInitial->AddFlags(ServersListUpdatedFromCache);
        ProxyUpdate(document);
        NakamaUpdate(document);
    } catch (const engine::JsonError& failure) {
        Log::Error(this, Format("The cached servers list is damaged: {0}", failure), NETWORK);
        _lastModifiedTimestamp = 0;
    }
}

/// Whether the client now uses other servers. The old list would add its own and delay the new list.
bool ServersListProcessor::IsCacheOfAnotherKey() const {
    const std::string key = TextOf(_serversList->PublicKey());
    return _preferences->GetString(PREFS_PUBLIC_KEY, key) != key;
}

bool ServersListProcessor::IsFresh() const {
    return engine::UnixTime() - _lastModifiedTimestamp < _serversList->ListCacheDurationHours() * SECONDS_PER_HOUR;
}

void ServersListProcessor::UpdateServerList() {
    if (_serversList->CommandServerListUris().empty()) {
        Log::Warning(this, "Command server list is empty!", NETWORK);
        if (_serversList->Servers().empty())
            Log::Warning(this, "Command server list is empty and servers list is empty!", NETWORK);
        _appInitial->AddFlags(ServersListUpdateCancel);
        return;
    }
    _cts.Cancel();
    _cts.CancelWith(Token());
    DoRequestsAsync(_cts.Token());
}

engine::Flow ServersListProcessor::DoRequestsAsync(engine::CancelToken token) {
    const auto race = std::make_shared<Race>(_serversList->CommandServerListUris().size());
    for (const std::string& uri : _serversList->CommandServerListUris()) RunInRace(uri, race, token);

    const Result winner = co_await race->winner;
    if (winner) Accept(*winner);
    _appInitial->AddFlags(winner ? ServersListUpdateSuccess : ServersListUpdateCancel);
    _cts.Cancel();
}

engine::Flow ServersListProcessor::RunInRace(std::string uri, std::shared_ptr<Race> race, engine::CancelToken token) {
    const Result result = co_await DoRequest(uri, token);
    if (--race->running == 0 || result) race->winner.Set(result);
}

engine::Task<ServersListProcessor::Result> ServersListProcessor::DoRequest(std::string uri, engine::CancelToken token) {
    auto request = engine::HttpRequest::Get(uri);
    request.timeout = TIMEOUT_SECONDS;
    if (_lastModifiedTimestamp > 0)
        request.headers.Set(IF_MODIFIED_SINCE_HEADER, engine::FormatHttpDate(_lastModifiedTimestamp));
    try {
        co_return ProcessResponse(uri, co_await engine::SendWebRequest(request, token));
    } catch (const engine::Cancelled&) {
        Log::Warning(typeid(ServersListProcessor), uri + " Operation canceled, stop!", NETWORK);
    } catch (const std::exception& failure) {
        Log::Error(this, Format("{0} Exception on get servers list, {1}", uri, failure), NETWORK);
    }
    co_return std::nullopt;
}

ServersListProcessor::Result ServersListProcessor::ProcessResponse(const std::string& uri,
                                                                   const engine::HttpResponse& response) const {
    if (response.IsConnectionFailure()) throw std::runtime_error(response.error);
    if (response.status == engine::HttpStatus::NOT_MODIFIED) {
        Log::Warning(this, Format("{0} Not modified: {1}", uri, response.status), NETWORK);
        return {};
    }
    if (response.status == engine::HttpStatus::OK)
        Log::Warning(this, Format("{0} Get response code: {1}, continue process.", uri, response.status), NETWORK);
    if (!IsResponseValid(uri, response)) return {};

    const auto lastModified = engine::ParseHttpDate(response.headers.Find(LAST_MODIFIED_HEADER).value_or(""));
    if (!lastModified) throw std::runtime_error("the answer has no readable date");
    SuccessResponseResult result{Parse(response.body), response.body, *lastModified};
    if (result.Document.Servers.empty()) Log::Error(this, uri + " Servers list is empty!!!", NETWORK);
    return result;
}

bool ServersListProcessor::IsResponseValid(const std::string& uri, const engine::HttpResponse& response) const {
    const std::string signature = response.headers.Find(SIGNATURE_HEADER).value_or("");
    if (signature.empty()) {
        Log::Error(this, "[ServerList] " + uri + " X-SIGNATURE is NULL", NETWORK);
        return false;
    }
    const bool isValid = SignatureVerifier(_serversList->PublicKey()).VerifySignature(response.body, signature);
    if (!isValid) Log::Error(this, uri + " Certificate signature is not valid!", NETWORK);
    return isValid;
}

void ServersListProcessor::Accept(const SuccessResponseResult& result) {
    ServersListUpdate(result.Document.Servers);
    ProxyUpdate(result.Document);
    NakamaUpdate(result.Document);
    _lastModifiedTimestamp = result.LastModified;
    _preferences->SetString(PREFS_SERVERS_LIST, result.Json);
    _preferences->SetString(PREFS_LAST_MODIFIED, std::to_string(_lastModifiedTimestamp));
    _preferences->SetString(PREFS_PUBLIC_KEY, TextOf(_serversList->PublicKey()));
}

ServersListDocument ServersListProcessor::Parse(std::string_view json) const {
    return ServersListParser::ParseJson(json, _networkProxy->IsAutoTunnelAllowed(),
                                        _networkProxy->IsUseReverseProxies());
}

/// A known server is replaced in its place and never removed; an unknown test server is left out.
void ServersListProcessor::ServersListUpdate(const ServerInfos& newServers) {
    ServerInfos merged;
    for (const auto& known : _serversList->Servers()) {
        const auto newer = FindServer(newServers, known->Short());
        merged.push_back(newer ? newer : known);
    }
    for (const auto& server : newServers)
        if (!server->IsDebug() && !FindServer(merged, server->Short())) merged.push_back(server);
    _serversList->SetServers(std::move(merged));
}

void ServersListProcessor::ProxyUpdate(const ServersListDocument& document) {
    Proxy::ProxyConfigs merged = _networkProxy->AllProxyConfigs();
    for (const auto& [country, config] : document.ProxyConfig) merged.Set(country, config);
    _networkProxy->Update({.allProxyConfigs = std::move(merged)});
    _appInitial->AddFlags(ProxyConfigsUpdated);
    _networkProxy->Update(
        {.isAutoTunnelAllowed = document.IsAutoTunnelAllowed, .isUseReverseProxies = document.IsUseReverseProxies});
}

void ServersListProcessor::NakamaUpdate(const ServersListDocument& document) {
    if (document.NetworkBackend) _networkNakamaService->SetNetworkBackend(*document.NetworkBackend);
    if (document.NakamaRegions) _networkNakamaService->SetNakamaRegions(*document.NakamaRegions);
}

}  // namespace Novaru::Core::Network
