/*
 * Copies the server's battle and reward settings into GameRules and MasterHandOver. The reading is
 * split into steps that fill separate fields, so a failure in one leaves the results of the others
 * in place. Most reads pass the current value as the fallback, so on a repeated load a missing key
 * keeps what the last load set.
 */
#include "game/state/config/rules/GameRules.h"

#include "game/common/logging/Log.h"
#include "game/state/project/GameIdentity.h"

using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::GameMode;

namespace {

// Reads the switch twice with opposite fallbacks. A readable value gives the same answer both
// times; a value that yields only the fallback gives false and then true, and that mismatch is
// what throws.
bool ReadSwitch(const JsonPrefs& modes, const std::string& name) {
    const bool isOn = modes.ValueBool(name, false);
    if (isOn != modes.ValueBool(name, true))
        throw std::invalid_argument("the game mode " + name + " is neither on nor off");
    return isOn;
}

}  // namespace

bool GameRules::ReportMissing() {
    Log::Error("ProfileInfo.LoadServerOptions: 'GameData' key not found", true);
    return false;
}

void GameRules::ReadEssentials(const JsonPrefs& section) {
    accountManagementMinLevel = section.ValueInt("accountManagementMinLevel", accountManagementMinLevel);
    isFreeSandboxRespawn = section.ValueBool("isFreeSandboxRespawn", false);
    maxPlayers = section.ValueInt("maxPlayers", maxPlayers);
    respawnTime = section.ValueInt("respawnTime", respawnTime);
    minPlayersForBattleStart = section.ValueInt("minPlayersForBattleStart", minPlayersForBattleStart);
    maxInactivityTime = section.ValueFloat("maxInactivityTime", maxInactivityTime);
    battleDuration = section.ValueFloat("battleDuration", battleDuration);
    minPercentageDamageForAssist = section.ValueFloat("minPercentageDamageForAssist", minPercentageDamageForAssist);
    percentageExpForAssist = section.ValueFloat("percentageExpForAssist", percentageExpForAssist);
    maxPing = section.ValueInt("maxPing", maxPing);
    maxMasterPing = section.ValueInt("maxMasterPing", maxMasterPing);
    pingDetectionPeriod = section.ValueFloat("pingDetectionPeriod", pingDetectionPeriod);
    pingDetectionInterval = section.ValueFloat("pingDetectionInterval", pingDetectionInterval);
}

void GameRules::ReadImmortality(const JsonPrefs& section) {
    immortalityTime = section.ValueFloat("immortalityTime", immortalityTime);
    immortalityBotTime = section.ValueFloat("immortalityTime", immortalityBotTime);
}

void GameRules::ReadBattleDetails(const JsonPrefs& section) {
    deltaAp = section.ValueInt("deltaAp", deltaAp);
    BattleRoomLifetime = section.ValueFloat("battleRoomLifetime", BattleRoomLifetime);
    prolongTimeAddition = section.ValueFloat("prolongTimeAddition", prolongTimeAddition);
    goldRushMinTime = section.ValueFloat("goldRushMinTime", goldRushMinTime);
    IsProlongTimeEnabled = section.ValueBool("isProlongTimeEnabled", IsProlongTimeEnabled);
    // Without its own key, gold rush takes the prolong switch that has just been read, so the
    // order of these two reads matters.
    IsGoldRushEnabled = section.ValueBool("isGoldRushEnabled", IsProlongTimeEnabled);
    ProlongTimeShow = section.ValueFloat("prolongTimeShow", ProlongTimeShow);
    hastenPrice = section.ValueInt("hastenPrice", hastenPrice);
    shellHitSyncInterval = section.ValueFloat("shellHitSyncInterval", shellHitSyncInterval);
    countryFlagsIsOn = section.ValueBool("countryFlagsIsOn", true);
    // A fixed fallback, not the current value: if one load sets 8 and the next lacks the key, the
    // level returns to 6.
    playerSandboxLevel = section.ValueInt("playerSandboxLevel", 6);
    isReconnectEnabled = section.ValueBool("isReconnectEnabled", true);
    reconnectTimeout = section.ValueFloat("reconnectTimeout", reconnectTimeout);
    critDamageRatio = section.ValueFloat("critDamageRatio", DamageRatios::CRIT_DAMAGE_RATIO);
    normDamageRatio = section.ValueFloat("normDamageRatio", DamageRatios::NORM_DAMAGE_RATIO);
}

void GameRules::ReadEconomy(const JsonPrefs& section) {
    fuelForInvite = section.ValueInt("fuelForInvite", fuelForInvite);
    isAwardForRateGameEnabled = section.ValueBool("rateGame/enabled", false);
    // What ValuePrice returns replaces the header's default price; the current value is not passed
    // as a fallback.
    awardForRateGame = section.ValuePrice("rateGame/price");
    isBonusForSocialActivityEnabled = section.ValueBool("bonusForSocialActivity/enabled", false);
    awardForSocialActivity = section.ValuePrice("bonusForSocialActivity/price");
    socialActivationReward = section.ValuePrice("socialActivationReward");
    changeNickPrice = section.ValuePrice("changeNickPrice");
    levelUpAwardCoefficientSilver = section.ValueInt("levelUpAwardCoeffSilver", 500);
    levelUpAwardCoefficientGold = section.ValueFloat("levelUpAwardCoeffGold", 1);
    // Without this block the current multipliers stay as they are. The return skips the rest of
    // the method, so reads that do not depend on the block belong above it.
    if (!section.Contains("PricesMultipliers")) return;

    isPriceMultiplierEnabled = section.ValueBool("PricesMultipliers/isEnabled", false);
    // Every load refills the list; without this, two loads of three groups would leave six.
    priceMultipliers.clear();
    for (const engine::Json& element : section.ValueObjectList("PricesMultipliers/groups").Items()) {
        const JsonPrefs group(element);
        priceMultipliers.emplace_back(group.ValueInt("multiplier"), group.ValueInt("minExperience"),
                                      group.ValueInt("maxExperience"));
    }
}

void GameRules::ReadGameModes(const JsonPrefs& section) {
    const engine::Json switches = section.ValueObjectDict("gameModes");
    // Collected apart and moved in at the end, so a switch that throws leaves the previous modes
    // intact.
    std::vector<GameMode> modes;
    for (const auto& [name, value] : switches.Members()) {
        const GameMode mode = engine::FromName<GameMode>(name).value_or(GameMode::Unknown);
        // Unknown names are dropped before their switch is read, so a malformed switch for one of
        // them does not throw.
        if (mode != GameMode::Unknown && ReadSwitch(JsonPrefs(switches), name)) modes.push_back(mode);
    }
    // A completed read never leaves gameModes empty: with no known mode switched on, the project's
    // default one is used.
    if (modes.empty()) modes.push_back(GameIdentity::DefaultGameMode());
    gameModes = std::move(modes);
}

void MasterHandOver::Read(const JsonPrefs& section) {
    intervalAp = section.ValueInt("intervalAp", intervalAp);
    intervalCp = section.ValueInt("intervalCp", intervalCp);
    timeMp = section.ValueInt("timeMp", timeMp);
}
