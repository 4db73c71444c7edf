#pragma once

#include "game/features/battle/shells/ShellType.h"

class GameData;
namespace realtime {
class Client;
}

/// Collects the hits that this client has computed, and sends each to its victim's owner at a fixed interval.
class ShellHitDispatcher : public engine::Component {
public:
    /// The victim's id is a unit's player id or a turret's view id.
    static void AccumulateDamage(int victimId, int attackerId, int damage, glm::vec3 hitPosition, ShellType shellType);

protected:
    void OnWake() override;
    void OnStart() override;

private:
    struct VehicleHit {
        int attackerId, victimId;
        ShellType shellType;
        int damage;
        glm::vec3 hitPosition;
        int ShootCount = 1;
    };

    void SendQueuedHits();
    void Send(VehicleHit hit);
    static void Count(const VehicleHit& hit);

    static inline engine::Ref<ShellHitDispatcher> _instance;
    static engine::PerRun<std::vector<VehicleHit>> _vehicleShellHits;
    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;
};
