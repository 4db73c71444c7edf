#pragma once

#include "game/state/project/GameManager.h"

class GameData;
class ProfileInfo;
namespace realtime {
class Client;
}

/// The player's own time in the battle. It ends the battle when it has run out, and offers to prolong it before.
class BattleClock : public engine::Component {
public:
    /// Seconds; infinite in the battle tutorial.
    float BattleDuration() const { return _battleDuration; }
    /// Whole seconds; the least int when the duration is infinite.
    int TimeRemaining() const;
    /// Seconds, summed up from the frames.
    float TimeInBattleLocal() const { return float(_timeInBattleLocal); }
    /// Seconds by the realtime service's clock, which decides when the battle ends.
    float TimeInBattlePhoton() const { return float(_timeInBattlePhoton); }

    void Begin() { _isRunning = true; }
    /// Stops the time, so that it can no longer end the battle.
    void Stop() { _isRunning = false; }

    int CurrentProlongPrice() const { return _currentProlongPrice; }
    /// Prolongs the battle and doubles `CurrentProlongPrice`, which the caller has already charged.
    void ProlongGameForMoney();
    void ProlongGameForFree(float seconds);
    void HideProlongOffer();

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    double DeltaTimePhoton();
    void UpdateProlongOffer();
    void RearmProlongOffer();
    void AnnounceProlonging();
    void SetOffered(bool isOffered);
    bool CanPayProlonging() const;
    void AddTimeOnline(double seconds);

    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<realtime::Client> _client;
    engine::Inject<engine::Preferences> _preferences;

    float _battleDuration = 0;
    double _timeInBattleLocal = 0, _timeInBattlePhoton = 0;
    double _previousPhotonTime = -1;
    bool _isRunning = false;
    int _currentProlongPrice = GameManager::PROLONG_START_PRICE;
    bool _mayShowCriticalTime = true, _isProlongOffered = false;
};
