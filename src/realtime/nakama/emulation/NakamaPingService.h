#pragma once
#include "realtime/nakama/emulation/INakamaEmulationLayer.h"

namespace Nakama::Realtime::Emulation::Game {

/// Measures the round trip to the match once a second, with a ping that rides in the batches.
class NakamaPingService {
public:
    static constexpr std::uint8_t OpCodePing = realtime::operation::PING;

    explicit NakamaPingService(NakamaPeer& peer) : _peer(peer) {}

    /// None unless a ping is due.
    const realtime::Bytes* GetPingOperationBytesIfNecessary();
    void OnPongReceived();
    /// Drops a ping that gets no answer. Whether the server is still there is for the socket to decide.
    void Service();
    /// Called when the match has ended: a ping that is still open gets no answer.
    void Reset() { _isPinging = false; }

private:
    NakamaPeer& _peer;
    std::optional<std::int64_t> _sentAt;
    bool _isPinging = false;
    const realtime::Bytes _pingBuffer = realtime::SerializeMessage(realtime::OperationRequest{OpCodePing});
};

}  // namespace Nakama::Realtime::Emulation::Game
