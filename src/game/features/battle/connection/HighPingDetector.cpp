/*
 * Samples the round trip time at a fixed interval once the main tank has appeared, and counts the
 * slow samples that come in a row. The timed check only updates the count and the state of the
 * ping; the physics step reads them, sends the alarm event and disconnects once the count passes
 * its limit.
 */
#include "game/features/battle/connection/HighPingDetector.h"

#include "game/features/battle/connection/BattleConnectManager.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "realtime/Client.h"

COMPONENT(HighPingDetector);

namespace {
// The floor of 0.1 keeps the divisions below away from zero and the timer from running without a
// pause.
float CheckInterval(const GameRules& rules) { return std::max(rules.pingDetectionInterval, 0.1f); }
}  // namespace

void HighPingDetector::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, engine::On<&HighPingDetector::OnMainTankAppeared>(this));
}

void HighPingDetector::OnMainTankAppeared() {
    const float interval = CheckInterval(_gameData->rules);
    engine::CallRepeatedly(engine::On<&HighPingDetector::CheckPing>(this), interval, interval);
}

/// How many slow checks in a row are tolerated: a little under half of those in the detection period.
int HighPingDetector::MaxFailureCount() const {
    // With a period of 10 and an interval of 1 there are 10 checks, so 10 / 2 - 1 = 4 are
    // tolerated and the fifth disconnects. At least one is tolerated, however short the period.
    const int detectionCount =
        engine::RoundToInt(_gameData->rules.pingDetectionPeriod / CheckInterval(_gameData->rules));
    return std::max(detectionCount / 2 - 1, 1);
}

/// While the line is silent, the last ping is an old one and counts no further.
void HighPingDetector::CheckPing() {
    _lastPing = _client->roundTripTime;
    _isPingHigh = _client->IsConnected() && _lastPing >= _gameData->rules.maxPing;
    // One good ping or an interruption starts the count anew; a silent line leaves it as it is.
    if (!_isPingHigh || _client->IsInterrupted()) _failureCount = 0;
    else if (_client->Silence() < CheckInterval(_gameData->rules)) ++_failureCount;
    if (IsTooSlow() || !_client->IsConnected()) engine::StopCalling(engine::On<&HighPingDetector::CheckPing>(this));
}

void HighPingDetector::OnPhysicsStep() {
    if (IsTooSlow()) return DisconnectForHighPing();
    const bool isAlarm = _isPingHigh || _client->IsInterrupted();
    // The exchange stores the new state and compares the old one, so the event goes out only on a
    // change and not on each step.
    if (std::exchange(_isAlarmOn, isAlarm) != isAlarm)
        Dispatcher::Send(EventId::HighPingAlarm, EventInfo_B(_isAlarmOn));
}

void HighPingDetector::DisconnectForHighPing() {
    engine::LogWarning(
        "<color=orange>[HighPingDetector] Disconnect due to high ping! Max ping={0}; Last ping={1}</color>",
        _gameData->rules.maxPing, _lastPing);
    // A master has no other master to tell and wait for, so he leaves directly.
    if (_client->IsMasterClient()) _client->Disconnect();
    else Disconnect::BattleConnectManager::Instance->ForcedDisconnect("Disconnect due to high ping");
    SetEnabled(false);
}
