#pragma once

#include "engine/Engine.h"

class GameData;
namespace realtime {
class Client;
class Player;
}  // namespace realtime

/// Publishes the player's ping. On the master it hands the role to the player with the best connection when the own
/// one is too slow, when his is clearly better, or when the window is put away.
class MasterSwitcher : public engine::Component {
public:
    NAMED_ENUM_MEMBER(ReasonForSwitching, int, AveragePing = 1, MaxPing, Pause)

    struct Candidate {
        engine::Ref<realtime::Player> player;
        int ping;
    };

    /// Assumed for a player who has not published his ping yet.
    static constexpr int UNKNOWN_PING = 10'000;

    bool CanSwitchMaster() const;
    /// The other player with the best ping; players of the web build only if there are no others.
    std::optional<Candidate> FindPlayerWithMinPing() const;
    void ForceSwitchMasterFromMe() { SwitchMaster(ReasonForSwitching::Pause); }

protected:
    void OnWake() override;
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    void OnMainTankAppeared();
    void OnImMaster();
    void OnPause(bool isPaused);
    engine::Flow HandOverNextFrame();
    void CheckHandOver();
    void CheckOwnLimit(int ping);
    void CheckAverage(int ping);
    bool IsSomebodyBetterThan(int ping) const;
    void SwitchMaster(ReasonForSwitching reason);
    void Publish(const char* key, int ping);
    int CheckInterval() const;
    int CountPingsForAverage() const;

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;

    std::vector<int> _pingValues, _maxPingExcessList;
    int _stepMp = 0;  // slow checks in a row; below 0 while it pauses after a hand-over
    std::optional<ReasonForSwitching> _pendingSwitch;
};
