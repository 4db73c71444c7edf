#include "game/state/config/legacy/GameDataGroup.h"

namespace Novaru::Core::Engine {

GameDataGroup::GameDataGroup() : GameDataItemOf(std::string(KEY)) {
    playerSandboxLevel = hastenPrice = fuelForInvite = maxPing = maxMasterPing = deltaAp = 0;
    BattleRoomLifetime = battleDuration = prolongTimeAddition = goldRushMinTime = 0;
    critDamageRatio = normDamageRatio = minPercentageDamageForAssist = shellHitSyncInterval = 0;
    pingDetectionPeriod = pingDetectionInterval = 0;
    isReconnectEnabled = false;
    awardForRateGame = awardForSocialActivity = socialActivationReward = changeNickPrice = std::nullopt;
}

bool GameDataGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(KEY)) return GameRules::ReportMissing();
    const JsonPrefs section(options.Value(KEY));
    ReadEssentials(section);
    intervalCp = section.ValueFloat("intervalCp", intervalCp);
    intervalAp = section.ValueFloat("intervalAp", intervalAp);
    timeMp = section.ValueFloat("timeMp", timeMp);
    ReadBattleDetails(section);
    ReadEconomy(section);
    ReadGameModes(section);
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
