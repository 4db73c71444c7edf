#pragma once
#include "game/state/catalogue/consumables/ConsumableInfo.h"

/// The consumables of the options' "TanksData".
struct ConsumableCatalog {
    /// The objects that bots and battles identify by the name of their template.
    NAMED_ENUM_MEMBER(MiscGameItem, std::int32_t, Grenade, Landmine, Turret, TurretDrone, ExplosiveDrone,
                      DroneExplosiveAnomaly, DroneAnomaly, Medkit)

    /// Reads the catalogue, on any thread. Logs a missing list and returns none; throws for a duplicate id or object.
    static std::optional<ConsumableCatalog> LoadConsumableInfos(const engine::Json& tanksData);

    engine::OrderedMap<int, ConsumableInfo> consumableInfos;
    /// The consumable that throws or places each object.
    std::map<MiscGameItem, int> MiscBattleItemID;
    /// The effects of the consumables that have exactly one.
    engine::OrderedMap<int, VehicleEffect> BotBonusEffects;

private:
    void Add(const ConsumableInfo& consumable);
};
