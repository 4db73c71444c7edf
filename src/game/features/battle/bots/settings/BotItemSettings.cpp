/*
 * Builds the settings object of one consumable from a JSON entry. Read() picks the class by the
 * kind named in the entry, and the constructors shown here let the base read the common values
 * before their own. The class matters later, since the consumables ask for their settings by type.
 */
#include "game/features/battle/bots/settings/BotItemSettings.h"

#include "game/common/data/JsonPrefs.h"

std::unique_ptr<BaseBotConsumableSettings> BaseBotConsumableSettings::Read(const JsonPrefs& entry) {
    const std::string kind = entry.ValueString("kind");
    if (kind == "Grenade") return std::make_unique<BotGrenadeSettings>(entry);
    if (kind == "Landmine") return std::make_unique<BotLandmineSettings>(entry);
    if (kind == "Medkit") return std::make_unique<BotMedkitSettings>(entry);
    if (kind == "Drone") return std::make_unique<BotDroneSettings>(entry);
    if (kind == "ExplosiveDrone") return std::make_unique<BotExplosiveDroneSettings>(entry);
    if (kind == "TurretDrone") return std::make_unique<BotTurretDroneSettings>(entry);
    // The names must match exactly, so even a kind in the wrong case ends here.
    throw std::invalid_argument(fmt::format(R"(bots have no consumable of the kind "{}")", kind));
}

BaseBotConsumableSettings::BaseBotConsumableSettings(const JsonPrefs& entry)
    : _chanceOfActivation(entry.ValueFloat("chanceOfActivation")),
      _maxUsageCount(entry.ValueInt("maxUsageCount")),
      _consumableID(entry.ValueInt("consumableID")) {}

// BotGrenade compares both limits with a squared distance, so they count as squares.
BotGrenadeSettings::BotGrenadeSettings(const JsonPrefs& entry)
    : BaseBotConsumableSettings(entry),
      _minDistanceToThrow(entry.ValueFloat("minDistanceToThrow")),
      _maxDistanceToThrow(entry.ValueFloat("maxDistanceToThrow")) {}

// The value is a share of the full armor: .25 with a maximum of 200 makes the kit due below 50.
BotMedkitSettings::BotMedkitSettings(const JsonPrefs& entry)
    : BaseBotConsumableSettings(entry), _partOfHpRemainToActvite(entry.ValueFloat("partOfHpRemainToActvite")) {}

BotDroneSettings::BotDroneSettings(const JsonPrefs& entry)
    : BaseBotConsumableSettings(entry), _nameOfDrone(entry.ValueString("nameOfDrone")) {}
