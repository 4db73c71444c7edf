/*
 * Declares the component that holds the server address, session token and request number shared by
 * the legacy requests. Static members reach this state through Instance, which is set on
 * injection, so they must not be used earlier. Requests come from the injected factory and belong
 * to the caller until they are handed over for sending. Results arrive through callbacks, while
 * the availability check is awaited.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "game/state/network/legacy/Request.h"
#include "game/state/network/legacy/Server.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

namespace platform {
class Browser;
}

namespace Http {

/// The legacy client of the game server, for code without a request processor; it also opens the server's web pages.
class Manager : public engine::Component {
public:
    /// Receives whether the request succeeded, and its response.
    using ResultCallback = engine::Callback<bool, const Response&>;
    using Fields = Novaru::Core::Network::ServerSystem::PlayerLogFields;

    // These paths begin with a slash because CreateURL puts a path directly after the server
    // address, which has none at its end.
    static constexpr std::string_view ROUTE_PROFILE = "/public/profile/";
    static constexpr std::string_view ROUTE_RESETPASSWORD = "/public/resetPassword/";
    static constexpr std::string_view ROUTE_SUPPORT = "/public/profile/feedback";
    static constexpr std::string_view ROUTE_PAYMENT = "/public/profile/paymentMethods";
    // Carries the hash that Request computes over the authentication key and the encoded form.
    static constexpr const char* SIGNATURE_HEADER = "X-SIGNATURE";
    // The longest piece that dbg and dbgWarn write as one log line.
    static constexpr std::size_t DEBUG_MESSAGE_MAX_LENGTH = 16300;

    // The component injected last; the static members below read and change its fields.
    static inline engine::Ref<Manager> Instance;

    // ---- which server
    WorldRegion Region() const { return _region; }
    // Replaces protocol, server and postfix together, so that they belong to the same region.
    // Without a listed server all three become empty.
    void SetRegion(WorldRegion region);
    static const std::string& Protocol() { return Instance->_protocol; }
    static const std::string& Server() { return Instance->_server; }
    static const std::string& PhotonPostfix() { return Instance->_photonPostfix; }
    static std::string CurrentServer() { return Protocol() + "://" + Server(); }
    /// Of the first listed server of the region; empty without one.
    std::string GetProtocol() const;
    std::string GetServer() const;
    std::string GetPhotonPostfix() const;
    // Empty when no listed server has the region.
    static std::optional<Novaru::Http::Server> GetServer(WorldRegion region);
    static std::vector<Novaru::Http::Server> GetAvailableServers();
    /// Whether a HEAD request is answered with 200 or 405 in time.
    static engine::Task<bool> CheckServerAvailability(std::string serverUrl, int timeoutSeconds,
                                                      engine::CancelToken token = {});
    engine::Task<> OnServerCheck();
    engine::Task<> OnServersCheck();
    void ResetConnection() const;

    // ---- requests
    static const std::string& SessionToken() { return Instance->_sessionToken; }
    // Later requests send a token that is not empty as a form field; an empty one is left out of
    // the form.
    static void SetSessionToken(std::string token) { Instance->_sessionToken = std::move(token); }
    // The number of the last request prepared; Request raises it before use, so from 0 the first
    // request sends 1.
    static int RequestNum() { return Instance->_requestNum; }
    static void SetRequestNum(int number) { Instance->_requestNum = number; }
    // The caller owns the result and may fill its form until it is sent.
    engine::Owned<Request> CreateRequest(std::string_view path);
    // Takes over the request. Either callback may be empty; the outcome is then logged instead.
    static void StartAsyncRequest(engine::Owned<Request> request, ResponseCallback onSuccess = {},
                                  ResponseCallback onFailure = {});
    static std::string computeHash(std::string_view text);

    /// Plain web requests, without the common settings.
    static engine::HttpRequest GetEngineWebRequest(std::string url, std::string method);
    static engine::HttpRequest GetPostEngineWebRequest(std::string url, const engine::WebForm& form);
    static engine::HttpRequest GetEngineWebRequestGetTexture(std::string url);

    // ---- the account
    void Register(std::string email, ResultCallback onResult);
    void Login(std::string email, std::string password, ResultCallback onResult);
    void RateThisGame(ResponseCallback onSuccess, ResponseCallback onFailure);
    void RateThisGameCancel(ResponseCallback onSuccess, ResponseCallback onFailure);
    void ChangeNickName(std::string nick, ResponseCallback onSuccess, ResponseCallback onFailure);
    void RejectNickName(ResultCallback onResult);
    void FuelForInvite(ResultCallback onResult);
    void ReportStats(std::string location, std::string action, const Fields& extra = {});
    // The default argument is evaluated at the call, so caughtAt names the caller's line and not
    // this one.
    void ReportException(std::string action, const std::exception& failure,
                         std::source_location caughtAt = std::source_location::current());

    // ---- web pages
    std::string CreateURL(std::string_view path, const engine::WebForm& parameters = {}) const;
    // Adds the server and session token to the path, unlike OpenDirectURL, which opens the address
    // as given.
    void OpenURL(std::string_view path, const engine::WebForm& parameters = {}) const;
    void OpenDirectURL(const std::string& url) const;

    static std::string LocalizeServerErrCode(Novaru::Http::Error code);
    /// Lines that are written only while the profile has server logs enabled.
    void dbg(std::string_view text) const;
    void dbgWarn(std::string_view text) const;

protected:
    // Set on injection, before the static members can be used.
    void OnInjected() override { Instance = this; }
    void OnWake() override;

private:
    // Both overloads send to the current server; this one tells success and failure apart by
    // callback, the next by a flag.
    void Post(std::string_view path, engine::WebForm form, ResponseCallback onSuccess, ResponseCallback onFailure);
    void Post(std::string_view path, engine::WebForm form, ResultCallback onResult);
    engine::Flow Run(engine::Owned<Request> request, ResponseCallback onSuccess, ResponseCallback onFailure);
    void WriteInPieces(std::string_view text, engine::Severity severity) const;

    engine::Inject<platform::Browser> _browser;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Request::Factory> _requestFactory;
    engine::Inject<NV::ILogger, "http"> _logger;

    // Listed in the COMPONENT registration with the region; OnWake keeps a protocol or server that
    // already has a value.
    std::string _protocol;
    std::string _server;
    std::string _photonPostfix;
    // The region OnWake uses unless another was set before it.
    WorldRegion _region = WorldRegion::Europe;
    std::string _sessionToken;
    int _requestNum = 0;
};

}  // namespace Http
