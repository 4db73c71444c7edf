#pragma once
#include "realtime/nakama/emulation/MessageProcessor.h"

namespace Nakama::Realtime::Emulation::Game {

/// The game server: it joins the match that the master has named, and tunnels the room's traffic through it.
class GameServerEmulation final : public INakamaEmulationLayer {
public:
    GameServerEmulation(NakamaPeer& peer, NakamaConnectionManager& connectionManager)
        : _peer(peer),
          _connectionManager(connectionManager),
          _pingService(peer),
          _messageProcessor(peer, _pingService) {}

    void OnConnect() override;
    void OnDisconnect() override;
    bool OnSendOperation(const realtime::OperationRequest& request) override;
    void Service() override;
    /// Forgets the match with all that was queued for it.
    void Cleanup();

    std::string NextMatchId;  ///< from the master's answer; the next join uses it up

private:
    void JoinNakamaMatchAsync(realtime::OperationRequest request);
    void OnMatchJoined(const std::string& matchId, const realtime::OperationRequest& request);
    void HandleJoinError(const std::string& failure);
    void LeaveMatch();

    NakamaPeer& _peer;
    NakamaConnectionManager& _connectionManager;
    NakamaPingService _pingService;
    MessageProcessor _messageProcessor;
    std::string _currentMatch;
    /// Numbers the joins, so that the reply to one that was given up is ignored. `_pendingJoin` is 0 for none.
    int _lastJoin = 0, _pendingJoin = 0;
};

}  // namespace Nakama::Realtime::Emulation::Game
