/*
 * Carries numbered requests, match data and notices over a web socket that is dialled, read and
 * kept alive only by repeated calls of Poll. A request's handler waits in a map under its number
 * until Route finds the answer with the same number, or Close fails it as cancelled. Silence and
 * pings are measured in frame time, a sleeping computer in real time. A connection that is lost
 * shows as ConnectionEnded, thrown from Poll.
 */
#include "realtime/nakama/NakamaSocket.h"

#include "engine/network/SocketAddress.h"

namespace Nakama::Realtime {

using namespace realtime;
using engine::ConnectionEnded;

namespace {
constexpr double PING_SECONDS = 2;
/// Every server has given up a client who slept for so long, but its word may not reach him at a new address.
constexpr double LONGEST_SLEEP = 60;
constexpr std::size_t MAX_BYTES_PER_POLL = 1 << 20, MAX_UNSENT_BYTES = 4 << 20;
constexpr const char* LANGUAGE = "en";

/// Frame time, in which a stall of this process is not taken for the server's silence.
double Now() { return engine::Time().unscaled; }
}  // namespace

NakamaSocket::NakamaSocket(NakamaServer server, std::string address, std::string token)
    : _server(std::move(server)), _address(std::move(address)), _token(std::move(token)) {}

void NakamaSocket::Poll() {
    // Updated before the return below, so that a long dial is not mistaken for sleep.
    const double slept = engine::Time().real - std::exchange(_lastPoll, engine::Time().real);
    if (!_socket && !Dial()) return;
    if (slept > LONGEST_SLEEP && !_socket->IsInProcess()) throw ConnectionEnded("the computer has slept");
    _socket->Flush();
    const bool hasHeard = _socket->Receive([this](ByteView message) { Take(message); }, MAX_BYTES_PER_POLL) > 0;
    // A socket that is not open, be it still opening or closing, only gets its bytes written;
    // silence and pings do not count yet.
    if (!_socket->IsOpen()) return _socket->Flush();
    if (!_realTime && !_socket->IsInProcess()) _realTime.emplace();
    KeepAlive(hasHeard);
}

/// Says whether the TCP connection stands.
bool NakamaSocket::Dial() {
    // An attempt under way is kept from poll to poll, and false is returned until it stands.
    if (!_dialling.IsOpen()) _dialling = engine::TcpStream::Connect(_address, _server.Port);
    if (!_dialling.IsConnected()) return false;

    // The dial goes to the IP address, but TLS needs the host's name, for which the certificate is
    // issued.
    if (_server.Secure) _dialling.BeginTls(engine::TlsContext::ForClient(engine::TrustedCertificates()), _server.Host);
    engine::HttpHeaders headers;
    headers.Set(login::TOKEN_HEADER, _token);
    headers.Set("Accept-Language", LANGUAGE);
    const std::string host = fmt::format("{}:{}", engine::HostInUrl(_server.Host), _server.Port);
    _socket.emplace(std::move(_dialling), MAX_MESSAGE_SIZE, host, endpoint::SOCKET, headers);
    return true;
}

double NakamaSocket::Silence() const { return IsConnected() ? Now() - _lastHeard : 0; }

void NakamaSocket::KeepAlive(bool hasHeard) {
    // Noted before the check, so that bytes just read save a connection that was about to be given
    // up.
    if (hasHeard) _lastHeard = Now();
    if (Now() - _lastHeard > longestSilence) throw ConnectionEnded("the server is silent");
    // More than 4 MiB waiting means that the server takes in less than is sent.
    if (_socket->UnsentBytes() > MAX_UNSENT_BYTES) throw ConnectionEnded("the server does not read");
    if (Now() >= _nextPing) {
        // Counted from now and not from the time that was due, so a stall is not followed by a
        // burst of pings.
        _nextPing = Now() + PING_SECONDS;
        _socket->Ping();
    }
    _socket->Flush();
}

void NakamaSocket::Close() {
    _socket.reset();
    _realTime.reset();
    // The map is emptied first, because a handler may make a new request and so change it during
    // the loop. The socket is gone by then, so such a request is not sent.
    for (const auto& [number, onReply] : std::exchange(_requests, {}))
        onReply(std::unexpected(RequestFailure{"The socket was closed.", true}));
}

void NakamaSocket::Rpc(std::string_view procedure, std::string_view payload, OnReply onReply) {
    Request({.kind = EnvelopeKind::Call, .name = procedure, .payload = AsBytes(payload)}, std::move(onReply));
}

void NakamaSocket::JoinMatch(std::string_view matchId, OnReply onReply) {
    Request({.kind = EnvelopeKind::JoinMatch, .payload = AsBytes(matchId)}, std::move(onReply));
}

void NakamaSocket::LeaveMatch() { Send({.kind = EnvelopeKind::LeaveMatch}); }

void NakamaSocket::SendMatchData(std::uint32_t opCode, ByteView data) {
    Send({.kind = EnvelopeKind::MatchData, .number = opCode, .payload = data});
}

void NakamaSocket::Request(Envelope request, OnReply onReply) {
    request.number = ++_lastRequest;
    try {
        Send(request);
    } catch (const std::length_error& failure) {
        // A request that is too long fails inside this call and never enters the map.
        return onReply(std::unexpected(RequestFailure{failure.what()}));
    }
    // Storing the handler after sending is early enough, since answers are read only in Poll.
    _requests[request.number] = std::move(onReply);
}

void NakamaSocket::Send(const Envelope& envelope) {
    // The old buffer is lent to ToBytes for its memory and comes back with the new message.
    _message = envelope.ToBytes(std::move(_message));
    if (_message.size() > MAX_MESSAGE_SIZE) throw std::length_error("The message is too long");
    // Without an open socket the message is dropped silently; a request's handler then waits for
    // Close.
    if (!IsConnected()) return;
    _socket->Send(_message);
    try {
        _socket->Flush();
    } catch (const ConnectionEnded&) {  // NOLINT(bugprone-empty-catch): the next poll fails alike, and reports it
    }
}

/// A message that cannot be read is lost, but leaves the connection alone.
void NakamaSocket::Take(ByteView message) {
    try {
        // What a handler throws is caught here as well.
        Route(Envelope::Read(message));
    } catch (const std::exception& failure) {
        engine::LogError("NakamaConnectionManager: Socket received error: {}", failure.what());
    }
}

void NakamaSocket::Route(const Envelope& envelope) {
    using enum EnvelopeKind;
    const std::string_view text = AsText(envelope.payload);
    if (envelope.kind == MatchData && onMatchData) onMatchData(envelope.number, envelope.payload);
    if (envelope.kind == StreamState && onStreamState) onStreamState(text);
    if (envelope.kind == Notification && onNotification) onNotification(envelope.number, text);
    if (envelope.kind != Answer && envelope.kind != Failure) return;
    // The handler leaves the map before it runs, so it is called once at most and may make
    // requests itself. An answer with an unknown number is ignored.
    if (const auto request = _requests.extract(envelope.number))
        request.mapped()(envelope.kind == Answer ? Reply(text) : std::unexpected(RequestFailure{std::string(text)}));
}

}  // namespace Nakama::Realtime
