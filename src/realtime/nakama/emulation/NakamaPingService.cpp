/*
 * Allows one open ping at a time: handing out the ping's bytes opens it, and a pong, a timeout or
 * a reset closes it.
 */
#include "realtime/nakama/emulation/NakamaPingService.h"

#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime::Emulation::Game {

namespace {
constexpr int INTERVAL_MS = 1000, TIMEOUT_MS = 10'000;
}

const realtime::Bytes* NakamaPingService::GetPingOperationBytesIfNecessary() {
    if (_isPinging || _peer.State() != realtime::PeerState::Connected) return nullptr;
    // The interval runs from the last sending, not from the pong. A ping sent at 5000 and answered
    // at 5080 is followed by the next at 6000 or later.
    if (_sentAt && _peer.MillisecondsSince(*_sentAt) < INTERVAL_MS) return nullptr;
    _isPinging = true;
    _sentAt = _peer.ConnectionTime();
    _peer.Trace("NakamaPeer: Sending ping operation...");
    return &_pingBuffer;
}

void NakamaPingService::OnPongReceived() {
    // A pong that comes after a timeout or reset finds no open ping, and is not measured.
    if (!std::exchange(_isPinging, false)) return;
    const int roundTrip = _peer.RoundTripSince(_sentAt.value());
    _peer.Trace("NakamaPeer: Pong received. RTT: {}ms", roundTrip);
    _peer.NoteRoundTrip(roundTrip);
}

void NakamaPingService::Service() {
    if (!_isPinging) return;
    const int elapsed = _peer.MillisecondsSince(_sentAt.value());
    if (elapsed <= TIMEOUT_MS) return;
    engine::LogWarning("NakamaPeer: Ping timeout. No response for {}ms.", elapsed);
    _isPinging = false;
}

}  // namespace Nakama::Realtime::Emulation::Game
