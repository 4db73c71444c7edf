#pragma once
#include <deque>
#include <random>

#include "backend/rooms/ConnectionFaults.h"
#include "backend/rooms/Household.h"
#include "backend/rooms/ServerLimits.h"
#include "realtime/socket/WebSocket.h"
#include "realtime/wire/Envelope.h"
#include "realtime/wire/Messages.h"

namespace backend {

/// One client's socket at the room server: its batches, its faults, and the ledger of what the client causes. Its
/// methods throw std::runtime_error if the client breaks a limit, and engine::ConnectionEnded if it has disconnected.
class RoomConnection {
public:
    RoomConnection(std::unique_ptr<realtime::WebSocket> socket, const ServerLimits& limits, Household& household);
    RoomConnection(const RoomConnection&) = delete;
    ~RoomConnection() { --household.sockets; }

    const realtime::WebSocket& Socket() const { return *_socket; }

    /// Advances the connection's clock, and passes the messages that have arrived to the receiver, unless they are to
    /// wait.
    void Receive(double seconds, bool isReadable, bool mustWait, const realtime::WebSocketCodec::Receiver& receiver);
    /// The seconds since the client was last heard.
    double Silence() const { return _silence; }

    // The ledger. Only `CheckLedger` throws, so that a charge interrupts no operation.
    void ChargeBytes(std::size_t bytes) { _bytes.Spend(double(bytes)); }
    /// What handling an operation costs beside its bytes. It allows 3,000 a second.
    void ChargeOperation() { ChargeBytes(88); }
    /// A lobby's whole list, which costs half a second's bytes at most: with many rooms it is longer than a client can
    /// pay.
    void ChargeList(std::size_t bytes) { _bytes.Spend(std::min(double(bytes), _limits.bytesPerSecond / 2)); }
    /// A message costs the same for one receiver and for many.
    void ChargeRelayed(const realtime::SharedBytes& message);
    void CheckLedger() const;

    /// Begins to measure the round trip, when the client does so too. The measure spans the same waits as the client's.
    void MeasurePing();
    /// In milliseconds; none before the first measure.
    std::optional<int> Ping() const;

    /// These only queue.
    void Send(const realtime::Envelope& envelope);
    void AddToBatch(const realtime::SharedBytes& message);
    void DropBatch();
    /// Queues what fits into one message; `Flush` does that when the next is due.
    void SendBatch();
    /// Sends the batch if it is due, and writes what the socket takes.
    void Flush();

    Household& household;  ///< where the client is
    TimeTaken time;
    ConnectionFaults faults;
    bool isPaused = false;  ///< the client has said that it may be silent for longer
    std::string userId;     ///< known once the client has asked for a room

private:
    struct Delayed {
        double due;
        realtime::Bytes message;
    };

    bool IsDelayed() const { return faults.delay > 0 || faults.jitter > 0; }
    void TakePong();
    int MillisecondsSincePing() const;
    void Delay(std::deque<Delayed>& queue, realtime::Bytes message);
    bool IsDue(const std::deque<Delayed>& queue) const;

    std::unique_ptr<realtime::WebSocket> _socket;
    const ServerLimits& _limits;
    std::vector<realtime::SharedBytes> _batch;
    std::size_t _batchBytes = 0;
    std::deque<Delayed> _delayedIn, _delayedOut;
    std::minstd_rand _dice;
    double _age = 0, _nextBatch = 0, _silence = 0;
    Allowance _bytes, _relayedBytes;
    realtime::SharedBytes _lastRelayed;
    std::optional<double> _pingBegan;
    std::string _pingText;  ///< that the client must send back; empty until it has been sent
    std::optional<int> _ping;
};

}  // namespace backend
