#pragma once
#include "game/state/catalogue/consumables/ConsumableInfo.h"

/// The consumables of the options' "TanksData".
struct ConsumableCatalog {
    /// The objects that bots and battles know by their template's name.
    NAMED_ENUM_MEMBER(MiscGameItem, std::int32_t, Grenade, Landmine, Turret, TurretDrone, ExplosiveDrone,
                      DroneExplosiveAnomaly, DroneAnomaly, Medkit)

    /// Reads the catalogue, on any thread. A missing list is logged and gives none; a duplicate id or object throws.
    static std::optional<ConsumableCatalog> LoadConsumableInfos(const engine::Json& tanksData);

    engine::OrderedMap<int, ConsumableInfo> consumableInfos;
    /// The consumable that brings each object.
    std::map<MiscGameItem, int> MiscBattleItemID;
    /// The effects of the consumables that have exactly one.
    engine::OrderedMap<int, VehicleEffect> BotBonusEffects;

private:
    void Add(const ConsumableInfo& consumable);
};
