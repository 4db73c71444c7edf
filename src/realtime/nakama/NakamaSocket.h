#pragma once
#include <expected>

#include "engine/async/RealTimeHold.h"
#include "realtime/NakamaSettings.h"
#include "realtime/socket/WebSocket.h"
#include "realtime/wire/Envelope.h"

namespace Nakama::Realtime {

/// Why a request has no answer.
struct RequestFailure {
    std::string message;
    bool isCancelled = false;  ///< the socket was closed first
};
using Reply = std::expected<std::string, RequestFailure>;

/// A session's socket to the room server: requests with their replies, match data, and what the server sends unasked.
/// Handlers run inside `Poll`, in the order of arrival. They may send, but must not destroy the socket.
class NakamaSocket {
public:
    using OnReply = std::function<void(const Reply&)>;

    /// Connects to the server's IP address during the calls of `Poll` that follow.
    NakamaSocket(NakamaServer server, std::string address, std::string token);

    bool IsConnected() const { return _socket && _socket->IsOpen(); }
    /// The seconds since the server was last heard, which is pinged every two.
    double Silence() const;
    /// The connection ends after so many seconds without a byte from the server.
    double longestSilence = 30;
    /// Connects, reads, writes and keeps the connection alive. Throws engine::ConnectionEnded.
    void Poll();
    /// Closes the socket. Requests without a reply get a RequestFailure that is marked as cancelled.
    void Close();

    void Rpc(std::string_view procedure, std::string_view payload, OnReply onReply);
    /// The reply is the match's id. A socket is in one match at most.
    void JoinMatch(std::string_view matchId, OnReply onReply);
    void LeaveMatch();
    /// Throws std::length_error for more than a message holds.
    void SendMatchData(std::uint32_t opCode, realtime::ByteView data);

    std::function<void(std::uint32_t code, std::string_view content)> onNotification;
    std::function<void(std::string_view state)> onStreamState;
    std::function<void(std::uint32_t opCode, realtime::ByteView data)> onMatchData;

private:
    bool Dial();
    void KeepAlive(bool hasHeard);
    void Request(realtime::Envelope request, OnReply onReply);
    void Send(const realtime::Envelope& envelope);
    void Take(realtime::ByteView message);
    void Route(const realtime::Envelope& envelope);

    NakamaServer _server;
    std::string _address, _token;
    engine::TcpStream _dialling;
    std::optional<realtime::WebSocket> _socket;
    realtime::Bytes _message;  // the last one sent, kept for its memory
    std::optional<engine::RealTimeHold> _realTime;
    std::map<std::uint32_t, OnReply> _requests;
    std::uint32_t _lastRequest = 0;
    double _lastHeard = 0, _nextPing = 0;
    double _lastPoll = engine::Time().real;  // unlike the others, it counts while the computer sleeps
};

}  // namespace Nakama::Realtime
