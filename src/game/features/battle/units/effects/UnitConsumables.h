#pragma once

#include "game/features/battle/items/BattleConsumable.h"
#include "game/features/battle/units/UnitPart.h"

/// The consumables that the player's own unit carries. Other units have none.
class UnitConsumables : public UnitPart {
public:
    /// The inventory holds amounts by consumable id.
    void InitConsumables(const engine::OrderedMap<int, int>& inventory);
    /// Null if it carries none of that id.
    BattleConsumable* GetConsumable(int id) const;
    /// False if it is out of the fight, carries none of that id, or the consumable is not ready.
    bool UseConsumable(int id);
    void RespawnCooldownConsumables();

    void OnUnitCreated() override;
    void OnRespawned(bool isFirstTime) override;

private:
    static void RemoveAllItems();

    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _objects;
    engine::Inject<::Http::BattleServer> _battleServer;
    std::map<int, std::unique_ptr<BattleConsumable>> _consumables;
};
