#pragma once

#include "engine/Engine.h"

class GameData;
namespace realtime {
class Client;
}

/// Raises the alarm while the round trip to the realtime service is too slow or the line is interrupted. Disconnects
/// the player if it stays slow.
class HighPingDetector : public engine::Component {
protected:
    void OnWake() override;
    void OnPhysicsStep() override;

private:
    void OnMainTankAppeared();
    void CheckPing();
    void DisconnectForHighPing();
    int MaxFailureCount() const;
    bool IsTooSlow() const { return _failureCount > MaxFailureCount(); }

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;

    int _failureCount = 0, _lastPing = 0;
    bool _isPingHigh = false, _isAlarmOn = false;
};
