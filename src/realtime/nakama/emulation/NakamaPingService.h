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
    /// Gives up a ping that gets no answer. It is the socket that gives up a silent server.
    void Service();
    /// The match has ended, and will not answer.
    void Reset() { _isPinging = false; }

private:
    NakamaPeer& _peer;
    std::optional<std::uint32_t> _sentAt;
    bool _isPinging = false;
    const realtime::Bytes _pingBuffer = realtime::SerializeMessage(realtime::OperationRequest{OpCodePing});
};

}  // namespace Nakama::Realtime::Emulation::Game
