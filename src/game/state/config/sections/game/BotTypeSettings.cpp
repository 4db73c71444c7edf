/*
 * Reads what the bots of one behaviour may carry. The switches come first, because each decides
 * whether its list is parsed at all.
 */
#include "game/state/config/sections/game/BotTypeSettings.h"

namespace Novaru::Core::BotData::Common {

BotTypeSettings::Chances::Chances(const engine::Json& element)
    : id(JsonPrefs(element).ValueInt("id")), chance(JsonPrefs(element).ValueInt("chance")) {
    // The exception leaves the constructor, so one bad element abandons the whole BotTypeSettings.
    if (!element.IsObject()) throw std::invalid_argument("BotSettings: an item's chance is no object");
}

BotTypeSettings::CrewChances::CrewChances(const engine::Json& element)
    : Chances(element),
      minLevel(std::max(1, JsonPrefs(element).ValueInt("minLevel"))),
      maxLevel(JsonPrefs(element).ValueInt("maxLevel")) {}

// The reader passed in covers the whole section; the behaviour's name picks the object inside it.
BotTypeSettings::BotTypeSettings(std::string_view behaviour, const JsonPrefs& botSettings) {
    const JsonPrefs prefs(botSettings.Value(behaviour));
    UseCamouflages = prefs.ValueBool("useCamouflages");
    UseDecals = prefs.ValueBool("useDecals");
    UseConsumables = prefs.ValueBool("useConsumables");
    UseCrews = prefs.ValueBool("useCrews");
    UseDecorations = prefs.ValueBool("useDecorations");

    // A list whose switch is off stays without a value, and its elements are never checked. A list
    // that is switched on but empty gives an empty vector instead.
    if (UseCamouflages) Camouflages = GetChancesArray(prefs.ValueObjectList("camouflages"));
    if (UseDecals) Decals = GetChancesArray(prefs.ValueObjectList("decals"));
    if (UseConsumables) Consumables = GetChancesArray(prefs.ValueObjectList("consumables"));
    // Crews also need their levels, so the element type is named; the default is plain Chances.
    if (UseCrews) Crews = GetChancesArray<CrewChances>(prefs.ValueObjectList("crews"));
    if (UseDecorations) Decorations = GetChancesArray(prefs.ValueObjectList("decorations"));

    RespawnDelay = prefs.ValueInt("respawnDelay");
    MaxTurretRotation = prefs.ValueInt("maxTurretRotation");
    PeriodOfUse = prefs.ValueInt("periodOfUse");
    upgrades = {prefs.ValueInt("upgrades/minPercent"), prefs.ValueInt("upgrades/maxPercent")};
}

}  // namespace Novaru::Core::BotData::Common
