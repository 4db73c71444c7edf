/*
 * Logs in over HTTP, opens a socket with the token received, and then carries RPCs and
 * notifications over it. ConnectAsync starts this as a flow, Poll drives the socket once it is
 * stored, and Cleanup ends both the flow and the socket. The outcome of a connection and incoming
 * events are queued at the peer, whereas RPC results go to the callback of their caller. Attempts
 * share one cancellation source, so a new one ends its predecessor.
 */
#include "realtime/nakama/NakamaConnectionManager.h"

#include "engine/async/Polled.h"
#include "engine/network/Http.h"
#include "engine/runtime/Runtime.h"
#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime {

using namespace realtime;
using namespace engine;

namespace {
constexpr int ATTEMPTS = 3;
constexpr double TIMEOUT_SECONDS = 30;
constexpr const char* NO_RESPONSE =
    "NakamaConnectionManager: Failed to deserialize OperationResponse from 'photon_master' RPC.";

bool IsClientError(int status) { return status >= 400 && status <= 499; }

/// Empty if the answer holds none that can stand in a header.
std::string TokenOf(const HttpResponse& response) {
    if (!response.IsSuccess()) return {};
    // A body that is not JSON becomes an empty Json and so yields an empty token, just like a
    // missing member. Authenticate counts both as a failed attempt.
    const std::string token = Json::TryParse(response.body).value_or(Json())[login::TOKEN].StringOr("");
    // The letters are taken as unsigned because std::isgraph is undefined for negative values.
    return std::ranges::all_of(token, [](unsigned char letter) { return std::isgraph(letter); }) ? token : "";
}
}  // namespace

NakamaConnectionManager::NakamaConnectionManager(NakamaPeer& peer) : _peer(peer) {
    Runtime::Current().onPause.Add(On<&NakamaConnectionManager::AnnouncePause>(this));
}

/// A phone may stop the program right after this.
void NakamaConnectionManager::AnnouncePause(bool isPaused) {
    // The reply is ignored. Without a socket Rpc just hands a failure to this empty callback, so a
    // pause while disconnected has no effect.
    Rpc(isPaused ? procedure::PAUSE : procedure::RESUME, "", [](const Reply&) {});
}

void NakamaConnectionManager::ConnectAsync(NakamaServer server, const std::string& deviceId,
                                           const std::string& appVersion, const std::string& appId) {
    // The previous attempt is cancelled before the new token is taken, or the new flow would be
    // ended along with the old one.
    _cancellationTokenSource.Cancel();
    _peer.SetState(PeerState::Connecting);
    Connect({std::move(server), deviceId, appVersion, appId}, _cancellationTokenSource.Token());
}

Flow NakamaConnectionManager::Connect(Login login, CancelToken attempt) {
    // Failures of the login and of the socket both end here, since no caller awaits this flow.
    try {
        co_await OpenSocket(login, attempt);
    } catch (const std::exception& failure) {
        LogError("NakamaConnectionManager: Connection failed: {}", failure.what());
        _peer.EnqueueStatus(StatusCode::ExceptionOnConnect);
        // This comes last because it cancels the token under which this very flow runs.
        Cleanup(StatusCode::Disconnect);
    }
}

Task<NakamaConnectionManager::Admission> NakamaConnectionManager::Authenticate(Login login, CancelToken attempt) {
    HttpRequest request =
        HttpRequest::Post(login.server.ToString() + endpoint::LOGIN, {{login::SERVER_KEY, login.server.ServerKey},
                                                                      {login::DEVICE, login.deviceId},
                                                                      {login::APP_VERSION, login.appVersion},
                                                                      {login::APP_ID, login.appId}});
    request.timeout = TIMEOUT_SECONDS;
    request.maxAnswerSize = MAX_UNSIGNED_ANSWER_SIZE;
    // The loop has no condition: it is left with a token or by an exception.
    for (int number = 1;; ++number) {
        LogInfo("NakamaConnectionManager: Authenticating with AppVersion: '{}' and AppId: '{}'. (Attempt {}/{})",
                login.appVersion, login.appId, number, ATTEMPTS);
        const HttpResponse response = co_await SendWebRequest(request, attempt);
        if (std::string token = TokenOf(response); !token.empty()) {
            LogInfo("NakamaConnectionManager: Auth ok");
            co_return Admission{std::move(token), response.address};
        }

        // A successful answer without a usable token carries no error of its own, so it gets a
        // text here.
        const std::string failure = response.IsSuccess() ? "The answer holds no token." : response.error;
        // A status from 400 to 499 rejects the request itself, so the same request is not
        // repeated. Other failures, including an answer without a token under a success status,
        // are tried again.
        if (IsClientError(response.status)) {
            LogError("NakamaConnectionManager: Authentication failed with a non-retriable error (HTTP {}): {}",
                     response.status, failure);
            throw std::runtime_error(failure);
        }
        LogWarning("NakamaConnectionManager: Auth attempt {}/{} failed: {}", number, ATTEMPTS, failure);
        if (number == ATTEMPTS) throw std::runtime_error(failure);
        // The pause grows from 1 to 2 seconds, and the third failure throws without one. Three
        // timeouts of 30 seconds thus take about 93 seconds in all.
        co_await RealSeconds(number);
    }
}

Task<> NakamaConnectionManager::OpenSocket(Login login, CancelToken attempt) {
    // The login happens once, and its token and address serve all the socket attempts.
    const Admission admission = co_await Authenticate(login, attempt);
    for (int number = 1;; ++number) {
        LogInfo("NakamaConnectionManager: Connecting to socket. (Attempt {}/{})", number, ATTEMPTS);
        try {
            // The await has to be inside the try block, or a failure of the attempt would pass by
            // the handler.
            co_return co_await TrySocket(login.server, admission, attempt);
        } catch (const std::exception& failure) {
            LogWarning("NakamaConnectionManager: Socket connect attempt {}/{} failed: {}", number, ATTEMPTS,
                       failure.what());
            if (number == ATTEMPTS) throw;
        }
        // The wait stands after the handler because C++ does not allow co_await inside a catch
        // block.
        co_await RealSeconds(number);
    }
}

/// The socket is kept only once it is open, so that a failed attempt never looks like a lost connection.
Task<> NakamaConnectionManager::TrySocket(NakamaServer server, Admission admission, CancelToken) {
    const UnderWay underWay;
    const Polled polled;
    const auto socket = std::make_shared<NakamaSocket>(server, admission.address, admission.token);
    // Set before the first Poll, so that no notification can arrive without a receiver.
    socket->onNotification = std::bind_front(&NakamaConnectionManager::OnNotification, this);
    const double end = Time().real + TIMEOUT_SECONDS;
    for (socket->Poll(); !socket->IsConnected(); socket->Poll()) {
        // This ends only the current attempt: OpenSocket catches it and may try again.
        if (Time().real >= end) throw ConnectionEnded("the server did not answer in time");
        co_await NextFrame();
    }
    _socket = socket;
    LogInfo("NakamaConnectionManager: Socket Connected.");
    // Queued after _socket is set, so the peer can send RPCs as soon as it hears of the
    // connection.
    _peer.EnqueueMainThreadAction([&peer = _peer] { peer.OnNakamaConnectionEstablished(); });
}

// Serves both a failed attempt, when there may be no socket, and a lost connection. The peer is
// told of the closing in either case.
void NakamaConnectionManager::Cleanup(StatusCode status) {
    _cancellationTokenSource.Cancel();
    _peer.EnqueueMainThreadAction([&peer = _peer, status] { peer.OnNakamaConnectionClosed(status); });
    // The member is emptied before Close, so that a call back into this class during the closing
    // finds no connection instead of a half-closed socket.
    if (const auto socket = std::exchange(_socket, nullptr)) socket->Close();
}

void NakamaConnectionManager::Poll() {
    try {
        if (_socket) _socket->Poll();
    } catch (const ConnectionEnded& failure) {
        LogWarning("NakamaConnectionManager: Unexpected socket disconnection. Cleaning up. ({})", failure.what());
        Cleanup(StatusCode::Exception);
    }
}

void NakamaConnectionManager::Rpc(std::string_view procedure, std::string_view payload, NakamaSocket::OnReply onReply) {
    // Without a socket the callback runs before Rpc returns, so callers must be ready for a reply
    // within the call itself.
    if (_socket) _socket->Rpc(procedure, payload, std::move(onReply));
    else onReply(std::unexpected(RequestFailure{"There is no connection."}));
}

void NakamaConnectionManager::FetchServerTimestampAsync(OnTimestamp onTimestamp) {
    // The time of asking is noted before the request leaves and is returned with the server's
    // time, so the receiver can allow for the trip.
    Rpc(procedure::SERVER_TIME, "", [onTimestamp, askedAt = _peer.ConnectionTime()](const Reply& reply) {
        if (!reply) return onTimestamp(std::unexpected(reply.error()));
        const Json time = Json::TryParse(*reply).value_or(Json())[procedure::MILLISECONDS];
        // Text that is not JSON and a missing member both end here, because the fallback is an
        // empty Json.
        if (!time.IsInteger()) return onTimestamp(std::unexpected(RequestFailure{"The answer holds no time."}));
        onTimestamp(ServerTimestamp{time.AsInteger(), askedAt});
    });
}

void NakamaConnectionManager::CallMasterRPCAsync(std::uint8_t code, Parameters parameters, OnResponse onResponse) {
    const OperationRequest request{code, std::move(parameters)};
    _peer.Trace("NakamaConnectionManager: Calling 'photon_master' RPC for {}.", code);
    // The message is binary, so it travels as Base64 in the text payload, and the reply is decoded
    // the same way. The callback holds this object, which therefore has to outlive the open
    // requests.
    Rpc(procedure::MASTER, ToBase64(SerializeMessage(request)),
        [this, code, onResponse](const Reply& reply) { onResponse(ResponseOf(code, reply)); });
}

OperationResponse NakamaConnectionManager::ResponseOf(std::uint8_t code, const Reply& reply) const {
    // Cancelling is handled apart from the other failures, so that it is logged as information and
    // not as an error.
    if (!reply && reply.error().isCancelled) {
        LogInfo("NakamaConnectionManager: CallMasterRPCAsync cancelled.");
        return {code, result::CALL_FAILED, "CallMasterRPCAsync cancelled."};
    }
    try {
        // Thrown to reach the handler below, which turns a failed call and an unreadable reply
        // alike into a CALL_FAILED response with the reason as its text.
        if (!reply) throw std::runtime_error(reply.error().message);
        Message message = DeserializeMessage(FromBase64(*reply));
        auto* response = std::get_if<OperationResponse>(&message);
        if (!response) throw UnreadableBytes(NO_RESPONSE);
        _peer.Trace("NakamaConnectionManager: Received response: {}", *response);
        // The response is a part of message and not a local variable itself, so without the move
        // it would be copied.
        return std::move(*response);
    } catch (const std::runtime_error& failure) {
        LogError("NakamaConnectionManager: Calling 'photon_master' RPC failed: {}", failure.what());
        return {code, result::CALL_FAILED, failure.what()};
    }
}

void NakamaConnectionManager::OnNotification(std::uint32_t code, std::string_view content) {
    if (code != notification::MASTER_EVENT) return;
    _peer.Trace("NakamaConnectionManager: Received master server event notification: {:.200}", content);
    const Json encoded = Json::Parse(content)[notification::EVENT_MEMBER];
    // A notification without an event is ignored without a log entry.
    if (encoded.IsNull()) return;
    Message message = DeserializeMessage(FromBase64(encoded.AsString()));
    auto* event = std::get_if<EventData>(&message);
    if (!event) return LogError("NakamaConnectionManager: Failed to deserialize EventData from notification.");
    _peer.Trace("NakamaConnectionManager: Received master server event Notification: {}", *event);
    // Queued because a listener expects its reports inside DispatchIncomingCommands, not in the
    // middle of polling the socket.
    _peer.EnqueueEvent(std::move(*event));
}

}  // namespace Nakama::Realtime
