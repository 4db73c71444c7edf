#pragma once
#include <deque>
#include <random>

#include "backend/rooms/ConnectionFaults.h"
#include "backend/rooms/ServerLimits.h"
#include "realtime/socket/WebSocket.h"
#include "realtime/wire/Envelope.h"
#include "realtime/wire/Messages.h"

namespace backend {

/// One client's socket at the room server: its batches, its limits and its faults. Its methods throw std::runtime_error
/// if the client breaks a limit, and engine::ConnectionEnded if it has disconnected.
class RoomConnection {
public:
    RoomConnection(std::unique_ptr<realtime::WebSocket> socket, const ServerLimits& limits);

    const realtime::WebSocket& Socket() const { return *_socket; }

    /// Advances the connection's clock, and passes the messages that have arrived to the receiver.
    void Receive(double seconds, bool isReadable, const realtime::WebSocketCodec::Receiver& receiver);
    /// These two count against the client's rate limits.
    void ChargeOperations(std::size_t count);
    void ChargeBytes(std::size_t count);

    /// These only queue.
    void Send(const realtime::Envelope& envelope);
    void AddToBatch(const realtime::SharedBytes& message) { _batch.push_back(message); }
    void DropBatch() { _batch.clear(); }
    /// Sends the batch if it is due, and writes what the socket takes.
    void Flush();

    ConnectionFaults faults;
    std::string userId;  ///< known once the client has asked for a room

private:
    struct Delayed {
        double due;
        realtime::Bytes message;
    };

    bool IsDelayed() const { return faults.delay > 0 || faults.jitter > 0; }
    void Delay(std::deque<Delayed>& queue, realtime::Bytes message);
    void SendBatch();
    void Release(std::deque<Delayed>& queue, const realtime::WebSocketCodec::Receiver& receiver) const;

    std::unique_ptr<realtime::WebSocket> _socket;
    const ServerLimits& _limits;
    std::vector<realtime::SharedBytes> _batch;
    std::deque<Delayed> _delayedIn, _delayedOut;
    std::minstd_rand _dice;
    double _age = 0, _nextBatch = 0, _silence = 0;
    double _operationAllowance, _byteAllowance;
};

}  // namespace backend
