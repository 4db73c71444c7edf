#pragma once

#include "game/state/catalogue/consumables/ConsumableInfo.h"

class VehicleController;
namespace Http {
class BattleServer;
}
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// One consumable of the player's own unit, with its amount and its cooldown. It lives no longer than that unit.
class BattleConsumable {
public:
    struct Services {
        realtime::Client& client;
        realtime::NetworkObjects& objects;
        ::Http::BattleServer& battleServer;
    };

    BattleConsumable(VehicleController& owner, ConsumableInfo info, Services services);

    static bool IsDronOrTurret(std::string_view prefabName) {
        return prefabName.contains("Drone") || prefabName.contains("Turret");
    }

    const ConsumableInfo& Info() const { return _consumableInfo; }
    /// Its entry in the battle's inventory.
    int Amount() const;
    void SetAmount(int amount);
    bool ReadyForUse() const;
    /// How much of the running cooldown is over, from 0 to 1.
    float ReloadProgress() const;
    bool CanBeUsed(const VehicleController& user) const;
    /// The key of the text that tells why its use would be wasted now; empty if it would not.
    std::string_view WhyInVain() const;

    /// False if it cannot be used now; then nothing is spent.
    bool Use();
    void RespawnCooldown();

private:
    bool IsThrown() const;
    void ApplyEffects();
    void PutItem();
    void Announce();
    void StartCooldown(bool isFirst);
    float CooldownSeconds() const { return _firstReload ? _consumableInfo.firstDelay : _consumableInfo.reloadTime; }

    VehicleController& _owner;
    ConsumableInfo _consumableInfo;
    Services _services;
    double _readyTime = 0;
    bool _firstReload = true;
};
