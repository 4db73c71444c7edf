#pragma once
#include "engine/Engine.h"
#include "game/features/matchmaking/MatchmakerRule.h"

class PeriodicTask;

namespace Bots {

class BotAI;
class BotConsumable;

/// The consumables that a bot carries. `BotAI` reports respawns, pick-ups, reloads and changes of armor to it, at which
/// it tries to use one.
class BotInventory : public engine::Object {
public:
    explicit BotInventory(BotAI& brain);
    ~BotInventory() override;

    /// Only Vantorra's bots carry any.
    void SetupConsumables(Novaru::Core::Enums::BotBehaviours kind);

    // ---- moments of the bot's life, which the consumables listen to
    void OnRespawnSubscribe(const engine::Callback<>& hook) { _respawnHappen.Add(hook); }
    void OnBonusPickupSubscribe(const engine::Callback<>& hook) { _bonusPickUpHappen.Add(hook); }
    void OnReloadCompleteSubscribe(const engine::Callback<>& hook) { _reloadCompleteHappen.Add(hook); }
    void OnRespawned() { _respawnHappen.Raise(); }
    void OnItemTaken();
    void OnReloadComplete();
    void OnArmorChanged();
    /// Removes all subscribers.
    void Unsubscribe();

    /// In every frame: tries a grenade once a second.
    void Update();
    void UseDrone();
    void UseTurretDrone();
    void UseExplosiveDrone();

    bool canUseDrone = false;

private:
    void UseGrenade();

    BotAI& _brain;
    engine::Event<> _respawnHappen, _bonusPickUpHappen, _reloadCompleteHappen;
    std::unique_ptr<PeriodicTask> _useGrenadeTask;
    std::unique_ptr<BotConsumable> _grenadeThrow, _landminePlant, _firstAidBigUsage, _drone, _turretDrone,
        _explosiveDrone;
    /// A reload has ended since the last throw.
    bool _isReloadingThrow = false;
};

}  // namespace Bots
