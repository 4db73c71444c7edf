#pragma once
#include "game/features/battle/core/BattleController.h"
#include "game/features/events/BattleEvents.h"

/// Handles `SecondaryWeaponUsed` for marks that are kept by player id: if the local player has fired or was the target,
/// the mark of the other unit becomes the only main one.
void ChooseMainEnemy(const auto& marks, const SecondaryWeaponEvent& use) {
    const int userId = use.playerId, targetId = use.targetId, ownId = BattleController::MyPlayerId();
    const int otherId = marks.contains(userId) ? userId : targetId;
    if ((userId != ownId && targetId != ownId) || !marks.contains(otherId)) return;
    for (const auto& [playerId, mark] : marks) mark->SetIsMain(playerId == otherId);
}
