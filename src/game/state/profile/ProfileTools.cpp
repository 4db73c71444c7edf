/*
 * Applies rules about new players to objects in a scene, and colours price labels by way of
 * ProfileInfo.
 */
#include "game/state/profile/ProfileTools.h"

#include "game/common/logging/legacy/DT.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Core::Prices::Common::Price;

bool MiscTools::CheckNewbieSandBox(const GameData& gameData, const ProfileInfo& profileInfo) {
    // The limit itself still counts: with playerSandboxLevel at 5, level 5 passes and level 6 does
    // not. The rule must also be switched on in the game data.
    return gameData.rules.isFreeSandboxRespawn && profileInfo.Level() <= gameData.rules.playerSandboxLevel;
}

void MiscTools::CheckNewbieSandBoxState(const Objects& objectsActivatedIfNewbieSandBoxState,
                                        const Objects& objectsDisactivatedIfNewbieSandBoxState,
                                        const GameData& gameData, const ProfileInfo& profileInfo) {
    // One answer drives both lists, so they are set to opposite states. An object in both follows
    // the second call, and so is off for a newbie.
    const bool isNewbie = CheckNewbieSandBox(gameData, profileInfo);
    SetObjectsActivity(objectsActivatedIfNewbieSandBoxState, isNewbie);
    SetObjectsActivity(objectsDisactivatedIfNewbieSandBoxState, !isNewbie);
}

void MiscTools::SetMoneySpecificColorForLabelIfCan(ui::TextMesh* label, const std::optional<Price>& price,
                                                   float customAlpha) {
    if (label && price) ProfileInfo::SetMoneySpecificColorIfCan(label, price, customAlpha);
    else DT::LogError("Cant SetMoneySpecificColor. lbl or price is NULL");
}
