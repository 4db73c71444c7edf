/*
 * Sends one GET for the options path to a game server and turns whatever comes back into a
 * TestServerResult. TestServerInternal picks one of two transports by the options and turns
 * cancellation and exceptions into results. Each transport works out the address, sends the
 * request, measures the time and reports failed requests itself; the remaining responses go to
 * ProcessResponse. That step looks for signs of a deployment before it reads the regions and
 * settings.
 */
#include "game/state/network/selection/ServerTester.h"

#include "engine/network/Http.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/selection/PhotonOptions.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/network/startup/NetworkOptions.h"

namespace Novaru::Core::Network {

using Result = TestServerResult;

namespace {
// Starts with a slash because ServerInfo strips trailing ones from its end point.
constexpr const char* PROBE_PATH = "/options/photon";
constexpr std::string_view SERVER_DEPLOYING_HEADER = "X-Deploying";
constexpr std::string_view SERVER_ERROR_RESPONSE_FIELD = "error";
constexpr int SERVER_ERROR_CODE_IS_DEPLOYING = 1015;
// Applies to the engine's transport; the HttpClient one takes its timeout from the options.
constexpr double ENGINE_WEB_TIMEOUT_SECONDS = 30;
constexpr double MILLISECONDS = 1000;

// Both transports build their request here, so they share the path and the limit on the answer's
// size.
engine::HttpRequest ProbeOf(const std::string& address) {
    auto request = engine::HttpRequest::Get(address + PROBE_PATH);
    request.maxAnswerSize = engine::MAX_UNSIGNED_ANSWER_SIZE;
    return request;
}
}  // namespace

engine::Task<Result> ServerTester::TestServerInternal(std::shared_ptr<ServerInfo> server, engine::CancelToken token) {
    try {
        // Awaiting inside the try is what lets the catches below see a transport's exceptions. The
        // general catch stands last, so it takes only what the two before it leave.
        if (_options->UsesEngineWebRequests()) co_return co_await TestServerEngineWebInternal(server, token);
        co_return co_await TestServerHTTPClientInternal(server, token);
    } catch (const engine::Cancelled&) {
        co_return Result::TestCancelled();
    } catch (const engine::HttpRequestError& failure) {
        Log::Warning(this, failure.what(), NETWORK);
        co_return Result::TestFailedResultWithNetError(failure.what());
    } catch (const std::exception& failure) {
        Log::Warning(this, failure.what(), NETWORK);
        co_return Result::TestFailedResultWithServerError(failure.what());
    }
}

engine::Task<Result> ServerTester::TestServerHTTPClientInternal(std::shared_ptr<ServerInfo> server,
                                                                engine::CancelToken token) {
    engine::HttpClient client{.timeout = _options->RequestTimeout};
    std::string address = server->EndPoint();
    // Either the address changes to the reverse proxy's or a proxy is set on the client, not both.
    if (_networkProxy->IsUseReverseProxies()) address = AddressThroughReverseProxy(*server);
    else NetworkEx::ExTryApplyProxy(*_networkProxy, client.proxy);

    const auto response = co_await client.Send(ProbeOf(address), token);
    // A response without a success status ends here, so its body and headers are not examined.
    if (!response.HasSuccessStatus()) co_return Result::TestFailedResultWithNetError(response.reason);
    co_return ProcessResponse(*server, address, response.secondsToHeaders, response);
}

engine::Task<Result> ServerTester::TestServerEngineWebInternal(std::shared_ptr<ServerInfo> server,
                                                               engine::CancelToken token) {
    const std::string address = AddressThroughReverseProxy(*server);
    auto request = ProbeOf(address);
    request.timeout = ENGINE_WEB_TIMEOUT_SECONDS;

    // The clock runs until the response is returned, whereas the HttpClient transport reports the
    // time to the headers.
    const double sentAt = engine::Time().real;
    const auto response = co_await engine::SendWebRequest(request, token);
    if (response.IsConnectionFailure()) co_return Result::TestFailedResultWithNetError(response.error);
    if (!response.IsSuccess()) co_return Result::TestFailedResultWithServerError(response.error);
    co_return ProcessResponse(*server, address, engine::Time().real - sentAt, response);
}

std::string ServerTester::AddressThroughReverseProxy(const ServerInfo& server) const {
    // A server for which no reverse proxy address is found keeps its own end point.
    return NetworkEx::ExTryGetReverseProxyUrl(*_networkProxy, server.Short()).value_or(server.EndPoint());
}

Result ServerTester::ProcessResponse(const ServerInfo& server, const std::string& address, double elapsedSeconds,
                                     const engine::HttpResponse& response) const {
    if (response.body.empty()) return Result::TestFailedResultWithServerError("No data received from server.");
    // Tested before parsing, so a deploying server's body need not be JSON, though it must not be
    // empty.
    if (response.headers.Contains(SERVER_DEPLOYING_HEADER)) {
        Log::Debug(this, server.Name() + " SERVER_DEPLOYING_HEADER", NETWORK);
        return Result::TestFailedCauseDeploying();
    }

    // Text that cannot be parsed becomes a null value. Its error field then reads as 0, which is
    // no deployment, and the null test below reports it. A body of {"error": 1015} counts as
    // deploying.
    const auto answer = engine::Json::TryParse(response.body).value_or(engine::Json());
    if (answer[SERVER_ERROR_RESPONSE_FIELD].IntegerOr(0) == SERVER_ERROR_CODE_IS_DEPLOYING) {
        Log::Debug(this, server.Name() + " SERVER_DEPLOYING_HEADER | SERVER_ERROR_RESPONSE_FIELD", NETWORK);
        return Result::TestFailedCauseDeploying();
    }
    if (answer.IsNull()) {
        Log::Debug(this, "'" + address + "/options/photon' Could not parse options from request", NETWORK);
        return Result::TestFailedResultWithServerError("Could not parse options from request");
    }

    const auto options = PhotonOptions::FromJson(answer);
    Log::Debug(this, "'" + address + "/options/photon' regionCode: " + options.Region, NETWORK);
    // Seconds become whole milliseconds: 0.0456 s gives 45.6, rounded to 46.
    return Result::TestSuccess(std::llround(elapsedSeconds * MILLISECONDS), options.ToSettings());
}

}  // namespace Novaru::Core::Network
