#pragma once

#include "engine/Engine.h"
#include "game/features/report/PlayerStat.h"

class ProfileInfo;
namespace realtime {
class Client;
}

/// A pot that fills with part of the gold paid for prolonging the battle. The best player carries it, and drops it
/// when he falls or his time is over. While it is not activated, its values read 0 and cannot be set.
class GoldRush : public engine::Component {
public:
    static constexpr int MAX_AWARD = 90;

    /// Starts an empty pot, which lives on the given object.
    static void ActivateForBattle(engine::SceneObject& host);
    static void Disactivate();
    /// Offers gold to the pot, which the master keeps.
    static void PlayerStake(int gold);
    /// The best player but for the local one; 0 if there is none.
    static int FindLeader(const engine::OrderedMap<int, std::shared_ptr<PlayerStat>>& statistics);

    // These follow the room's properties; setting one also shows it.
    static int TotalStake() { return _instance ? _instance->_currentStake : 0; }
    static void SetTotalStake(int gold);
    static int Leader() { return _instance ? _instance->_leader : 0; }
    static void SetLeader(int playerId);
    /// The leader may collect the pot himself when his time is over.
    static bool AwardPermission() { return _instance && _instance->_awardPermission; }
    static void SetAwardPermission(bool isAllowed);

protected:
    void OnWake() override;

private:
    static void SwitchOwnSection();
    void OnJoinedRoom();
    void OnPlayerStakes(int amount);
    void OnVehicleOutOfTime(int playerId);
    void OnVehicleLeft(int playerId);
    void DropDesertedPot();
    void CollectAward();

    static inline engine::Ref<GoldRush> _instance;
    engine::Inject<realtime::Client> _client;
    engine::Inject<ProfileInfo> _profileInfo;
    int _currentStake = 0, _leader = 0;
    bool _awardPermission = false;
    std::optional<glm::vec3> _desertedAt;  ///< where the leader stood when he left with the pot
};
