#pragma once
#include <deque>
#include <random>

#include "backend/rooms/ConnectionFaults.h"
#include "backend/rooms/ServerLimits.h"
#include "realtime/socket/WebSocket.h"
#include "realtime/wire/Envelope.h"
#include "realtime/wire/Messages.h"

namespace backend {

/// One client's socket at the room server: its batches, its faults, and the ledger of what the client causes. Its
/// methods throw std::runtime_error if the client breaks a limit, and engine::ConnectionEnded if it has disconnected.
class RoomConnection {
public:
    RoomConnection(std::unique_ptr<realtime::WebSocket> socket, const ServerLimits& limits);

    const realtime::WebSocket& Socket() const { return *_socket; }

    /// Advances the connection's clock, and passes the messages that have arrived to the receiver.
    void Receive(double seconds, bool isReadable, const realtime::WebSocketCodec::Receiver& receiver);
    /// The seconds since the client was last heard.
    double Silence() const { return _silence; }

    // The ledger. Only `CheckLedger` throws, so that a charge interrupts no operation.
    void ChargeOperation() { _operations.Spend(1); }
    void ChargeBytes(std::size_t bytes) { _bytes.Spend(double(bytes)); }
    /// A lobby's whole list, which costs half a second's bytes at most: with many rooms it is longer than a client can
    /// pay.
    void ChargeList(std::size_t bytes) { _bytes.Spend(std::min(double(bytes), _limits.bytesPerSecond / 2)); }
    /// A message costs the same for one receiver and for many.
    void ChargeRelayed(const realtime::SharedBytes& message);
    void CheckLedger() const;

    /// These only queue.
    void Send(const realtime::Envelope& envelope);
    void AddToBatch(const realtime::SharedBytes& message);
    void DropBatch();
    /// Queues what fits into one message; `Flush` does that when the next is due.
    void SendBatch();
    /// Sends the batch if it is due, and writes what the socket takes.
    void Flush();

    const std::string address;  ///< where the client is, as NetworkOf gives it
    ConnectionFaults faults;
    bool isPaused = false;  ///< the client has said that it may be silent for longer
    std::string userId;     ///< known once the client has asked for a room

private:
    /// What a client may cause in a second. The unused part adds up, to a limit.
    class Allowance {
    public:
        Allowance(double rate, double most, double atFirst) : _rate(rate), _most(most), _left(atFirst) {}
        void Refill(double seconds) { _left = std::min(_left + _rate * seconds, _most); }
        void Spend(double amount) { _left -= amount; }
        double Left() const { return _left; }
        bool IsHalfSpent() const { return _left < _most / 2; }

    private:
        double _rate, _most, _left;
    };
    struct Delayed {
        double due;
        realtime::Bytes message;
    };

    bool IsDelayed() const { return faults.delay > 0 || faults.jitter > 0; }
    void Delay(std::deque<Delayed>& queue, realtime::Bytes message);
    bool IsDue(const std::deque<Delayed>& queue) const;

    std::unique_ptr<realtime::WebSocket> _socket;
    const ServerLimits& _limits;
    std::vector<realtime::SharedBytes> _batch;
    std::size_t _batchBytes = 0;
    std::deque<Delayed> _delayedIn, _delayedOut;
    std::minstd_rand _dice;
    double _age = 0, _nextBatch = 0, _silence = 0;
    Allowance _operations, _bytes, _relayedBytes;
    realtime::SharedBytes _lastRelayed;
};

}  // namespace backend
