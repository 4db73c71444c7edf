#pragma once
#include "game/features/battle/core/BattleController.h"
#include "game/features/events/BattleEvents.h"

/// Answers SecondaryWeaponUsed for marks that are kept by player id: if the player has fired or was the target, the
/// other party's mark becomes the only main one.
void ChooseMainEnemy(const auto& marks, const SecondaryWeaponEvent& use) {
    const int userId = use.playerId, targetId = use.targetId, ownId = BattleController::MyPlayerId();
    const int otherId = marks.contains(userId) ? userId : targetId;
    if ((userId != ownId && targetId != ownId) || !marks.contains(otherId)) return;
    for (const auto& [playerId, mark] : marks) mark->SetIsMain(playerId == otherId);
}
