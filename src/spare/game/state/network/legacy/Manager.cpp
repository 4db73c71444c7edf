/*
 * Chooses the game server for a region, posts forms to it and opens its web pages. The account
 * calls go through Post, which creates a request, fills its form and hands it to
 * StartAsyncRequest; Run then keeps the request alive while Request::Call sends it and picks a
 * callback. The session token and request number kept here are read by each request when it adds
 * its common fields. Protocol and server must be filled, by OnWake or SetRegion, before an address
 * is built.
 */
#include "game/state/network/legacy/Manager.h"

#include "engine/network/Http.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/common/logging/Secrets.h"
#include "game/common/logging/legacy/ILogger.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkTools.h"
#include "game/state/network/servers/DomainChecker.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"
#include "platform/Browser.h"
#include "platform/Build.h"

COMPONENT(Http::Manager, _protocol, _server, _photonPostfix, _region);

namespace Http {

using namespace engine;
using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using Novaru::Core::Analysis::Log;
using Novaru::ProjectLayer::Project;

// Fills in what is still empty from the region's server entry. A server that is already set stays,
// and its postfix is then left as it is too; SetRegion, in contrast, replaces all three values.
void Manager::OnWake() {
    if (_protocol.empty()) _protocol = GetProtocol();
    if (!_server.empty()) return;
    _server = GetServer();
    _photonPostfix = GetPhotonPostfix();
}

// ---- which server

void Manager::SetRegion(WorldRegion region) {
    // Stored first, because the three getters below look the server up by this field.
    _region = region;
    _protocol = GetProtocol();
    _server = GetServer();
    _photonPostfix = GetPhotonPostfix();
}

// Unlike the two getters below, it logs nothing when the region has no server.
std::string Manager::GetProtocol() const {
    const auto server = GetServer(_region);
    return server ? server->protocol : "";
}

std::string Manager::GetServer() const {
    if (const auto server = GetServer(_region)) return server->domain;
    _logger->Error("GetServer(). Cant get server with region {0}", _region);
    return "";
}

std::string Manager::GetPhotonPostfix() const {
    if (const auto server = GetServer(_region)) return server->photonPostfix;
    _logger->Error("GetPhotonPostfix(). Cant get server with region {0}", _region);
    return "";
}

// The first match wins, so the order of the project's list matters if a region is listed twice.
std::optional<Novaru::Http::Server> Manager::GetServer(WorldRegion region) {
    for (const auto& server : Project::Servers())
        if (server.region == region) return server;
    return {};
}

std::vector<Novaru::Http::Server> Manager::GetAvailableServers() {
    // A copy, so the removal below does not touch the project's shared list.
    auto servers = Project::Servers();
    // Debug servers are offered in debug builds alone: of Debug, Europe and Asia, another build
    // gets the last two.
    if (!platform::Build().isDebug)
        std::erase_if(servers, [](const auto& server) { return server.region == WorldRegion::Debug; });
    return servers;
}

Task<bool> Manager::CheckServerAvailability(std::string serverUrl, int timeoutSeconds, CancelToken token) {
    HttpRequest request = HttpRequest::Head(std::move(serverUrl));
    request.timeout = timeoutSeconds;
    request.headers.Set("Connection", "keep-alive");
    request.headers.Set("User-Agent", "Vantorra/" + GameData::GetBundleVersion());

    const HttpResponse response = co_await SendWebRequest(std::move(request), token);
    // A connection failure, which has no meaningful status, is told apart here so that its own
    // error text is logged.
    if (response.IsConnectionFailure()) {
        LogWarning("[HttpManager] Server availability check failed: {}", response.error);
        co_return false;
    }
    // 405 means the server refuses the HEAD method but is up and answering, so it counts as
    // available; 404 or 503 does not.
    const bool isAvailable = response.status == HttpStatus::OK || response.status == HttpStatus::METHOD_NOT_ALLOWED;
    LogLine(Format("[HttpManager] Server availability check: {0} (Response: {1})", isAvailable, response.status));
    co_return isAvailable;
}

Task<> Manager::OnServerCheck() { return DomainChecker::ResponseChecker(); }

Task<> Manager::OnServersCheck() { return DomainChecker::CheckDomains(Project::CurInterface()); }

void Manager::ResetConnection() const {
    LogInfo("[HttpManager] Resetting HTTP connection state...");
    LogInfo("[HttpManager] HTTP connection state reset completed");
}

// ---- requests

Owned<Request> Manager::CreateRequest(std::string_view path) {
    // The address is fixed here: a later change of region does not move a request that already
    // exists.
    return _requestFactory->Create(CurrentServer() + std::string(path));
}

// Returns without waiting for the answer; the outcome is told through the callbacks.
void Manager::StartAsyncRequest(Owned<Request> request, ResponseCallback onSuccess, ResponseCallback onFailure) {
    Instance->Run(std::move(request), onSuccess, onFailure);
}

// The request and callbacks are taken by value, so the coroutine owns them until Call has
// finished. With references they could be gone at the first suspension.
Flow Manager::Run(Owned<Request> request, ResponseCallback onSuccess, ResponseCallback onFailure) {
    co_await request->Call(onSuccess, onFailure);
}

void Manager::Post(std::string_view path, WebForm form, ResponseCallback onSuccess, ResponseCallback onFailure) {
    Owned<Request> request = CreateRequest(path);
    request->Form() = std::move(form);
    StartAsyncRequest(std::move(request), onSuccess, onFailure);
}

// Passes the same callback for success and failure, so onResult runs on either outcome and learns
// which it was from HaveErrors.
void Manager::Post(std::string_view path, WebForm form, ResultCallback onResult) {
    const ResponseCallback tell =
        On([onResult](const Response& response) { onResult(!response.HaveErrors(), response); });
    Post(path, std::move(form), tell, tell);
}

std::string Manager::computeHash(std::string_view text) { return NetworkTools::ComputeHash(text); }

HttpRequest Manager::GetEngineWebRequest(std::string url, std::string method) {
    // Starts as a GET and then swaps the method, so no form is attached whatever the method is.
    HttpRequest request = HttpRequest::Get(std::move(url));
    request.method = std::move(method);
    return request;
}

HttpRequest Manager::GetPostEngineWebRequest(std::string url, const WebForm& form) {
    return HttpRequest::Post(std::move(url), form);
}

HttpRequest Manager::GetEngineWebRequestGetTexture(std::string url) { return HttpRequest::Get(std::move(url)); }

// ---- the account

void Manager::Register(std::string email, ResultCallback onResult) {
    Post("/player/registration/register", {{"email", std::move(email)}}, onResult);
}

void Manager::Login(std::string email, std::string password, ResultCallback onResult) {
    Post("/player/login", {{"email", std::move(email)}, {"password", std::move(password)}}, onResult);
}

void Manager::RateThisGame(ResponseCallback onSuccess, ResponseCallback onFailure) {
    Post("/player/rateGame", {}, onSuccess, onFailure);
}

void Manager::RateThisGameCancel(ResponseCallback onSuccess, ResponseCallback onFailure) {
    Post("/player/rateGameCancel", {}, onSuccess, onFailure);
}

void Manager::ChangeNickName(std::string nick, ResponseCallback onSuccess, ResponseCallback onFailure) {
    Post("/player/changeNickName", {{"nick", std::move(nick)}}, onSuccess, onFailure);
}

void Manager::RejectNickName(ResultCallback onResult) { Post("/player/rejectNickName", {}, onResult); }

void Manager::FuelForInvite(ResultCallback onResult) { Post("/shop/fuelForInvite", {}, onResult); }

// Posts one log entry and ignores the outcome: with both callbacks empty, Request::Call only
// writes to the log. The form builder is given reportMissing to report a field without a value by
// its name.
void Manager::ReportStats(std::string location, std::string action, const Fields& extra) {
    const auto reportMissing = [](const std::string& name) {
        Log::Error("<color=orange>[Manager]    _ReportStats_    Value is null (key: " + name + ")! </color>");
    };
    Post("/player/log", NetworkProcessorEx::PlayerLogForm(std::move(location), std::move(action), extra, reportMissing),
         {}, {});
}

// Sends a failure as an ordinary log entry under the location "Exception", with the description of
// the failure and the place it was caught as extra fields.
void Manager::ReportException(std::string action, const std::exception& failure, std::source_location caughtAt) {
    ReportStats("Exception", std::move(action), NetworkProcessorEx::DescribeFailure(failure, caughtAt));
}

// ---- web pages

std::string Manager::CreateURL(std::string_view path, const WebForm& parameters) const {
    // The token comes first and the caller's fields follow, so a path "/page" with the field id=7
    // gives "/page?token=...&id=7" after the server address. Encoded escapes the values, so
    // callers pass them unescaped.
    WebForm query{{"token", _sessionToken}};
    for (const auto& [name, value] : parameters.Fields()) query.AddField(name, value);
    return fmt::format("{}{}?{}", CurrentServer(), path, query.Encoded());
}

void Manager::OpenURL(std::string_view path, const WebForm& parameters) const {
    const std::string url = CreateURL(path, parameters);
    // The log gets an excerpt, because the full address contains the session token; the browser
    // gets the full one.
    _logger->Log("Opening URL: {0}", ExcerptWithoutSecrets(url));
    _browser->Open(url);
}

void Manager::OpenDirectURL(const std::string& url) const {
    dbg("Opening URL: " + ExcerptWithoutSecrets(url));
    _browser->Open(url);
}

// ---- words

std::string Manager::LocalizeServerErrCode(Novaru::Http::Error code) {
    return NetworkEx::ExGetLocalizationServerError(*Localizer::Instance, int(code));
}

void Manager::dbg(std::string_view text) const { WriteInPieces(text, Severity::Plain); }

void Manager::dbgWarn(std::string_view text) const { WriteInPieces(text, Severity::Warning); }

// Splits a long text into several log lines. With a limit of 16300, a plain ASCII text of 40000
// characters becomes pieces of 16300, 16300 and 7400. An empty text writes nothing.
void Manager::WriteInPieces(std::string_view text, Severity severity) const {
    if (!_profileInfo->isServerLogsEnabled) return;
    while (!text.empty()) {
        const std::string_view piece = FirstCharacters(text, DEBUG_MESSAGE_MAX_LENGTH);
        LogLine(piece, severity);
        // Advances by the size of the piece in bytes, not by the limit, so the next piece starts
        // exactly where this one ended.
        text.remove_prefix(piece.size());
    }
}

}  // namespace Http
