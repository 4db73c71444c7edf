#pragma once
#include "realtime/nakama/NakamaSocket.h"
#include "realtime/wire/Messages.h"

namespace Nakama::Realtime {

class NakamaPeer;

/// The one real connection to the room server: a login by device id, then a socket, each with three attempts.
class NakamaConnectionManager : public engine::Object {
public:
    /// What the server's clock read, and when it was asked by the peer's, both in milliseconds.
    struct ServerTimestamp {
        std::int64_t serverTime, askedAt;
    };
    using OnTimestamp = std::function<void(const std::expected<ServerTimestamp, RequestFailure>&)>;
    using OnResponse = std::function<void(realtime::OperationResponse)>;

    explicit NakamaConnectionManager(NakamaPeer& peer);

    bool IsConnected() const { return _socket != nullptr; }
    /// None unless it is connected.
    NakamaSocket* Socket() const { return _socket.get(); }

    /// Ends in the peer's OnNakamaConnectionEstablished, or in the statuses ExceptionOnConnect and Disconnect.
    void ConnectAsync(NakamaServer server, const std::string& deviceId, const std::string& appVersion,
                      const std::string& appId);
    /// Ends the attempt or the connection at once, and has the peer report the status.
    void Cleanup(realtime::StatusCode status);
    /// Lets the socket's handlers run, and notices a lost connection.
    void Poll();

    /// These use callbacks and not tasks, so that an answer keeps its place among the socket's other messages.
    void FetchServerTimestampAsync(OnTimestamp onTimestamp);
    /// A call that fails gets a response, too.
    void CallMasterRPCAsync(std::uint8_t code, realtime::Parameters parameters, OnResponse onResponse);

private:
    struct Login {
        NakamaServer server;
        std::string deviceId, appVersion, appId;
    };
    /// What a login has brought: the token for a socket, and the IP address at which the server can be reached.
    struct Admission {
        std::string token, address;
    };

    engine::Flow Connect(Login login, engine::CancelToken attempt);
    engine::Task<Admission> Authenticate(Login login, engine::CancelToken attempt);
    engine::Task<> OpenSocket(Login login, engine::CancelToken attempt);
    engine::Task<> TrySocket(NakamaServer server, Admission admission, engine::CancelToken attempt);
    void Rpc(std::string_view procedure, std::string_view payload, NakamaSocket::OnReply onReply);
    realtime::OperationResponse ResponseOf(std::uint8_t code, const Reply& reply) const;
    void AnnouncePause(bool isPaused);
    void OnNotification(std::uint32_t code, std::string_view content);

    NakamaPeer& _peer;
    std::shared_ptr<NakamaSocket> _socket;
    engine::CancelSource _cancellationTokenSource;
};

}  // namespace Nakama::Realtime
