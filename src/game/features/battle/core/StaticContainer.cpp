/*
 * Answers whether two units count as friends by comparing team, clan and game mode, and turns gold
 * and silver bonuses into events. The id overload of AreFriends looks both units up and passes
 * them to the pointer overload, which in a deathmatch relies on AreClanmates.
 */
#include "game/features/battle/core/StaticContainer.h"

#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/ProjectData.h"

using Novaru::Core::Enums::GameMode;

namespace {
bool AreTwo(const VehicleController* first, const VehicleController* second) {
    return first && second && first != second;
}
}  // namespace

bool StaticContainer::IsFriendOfItemOwner(const VehicleController* victim, const VehicleController* owner) {
    // Without an own vehicle the answer is false, even when the victim is the owner himself.
    if (!BattleController::MyVehicle() || !victim || !owner) return false;
    // Comes before the mode test, so that an owner is spared in a deathmatch as well.
    if (victim->PlayerId() == owner->PlayerId()) return true;
    return BattleController::Instance->BattleMode() != GameMode::Deathmatch && victim->TeamId() == owner->TeamId();
}

bool StaticContainer::AreFriends(const VehicleController* first, const VehicleController* second) {
    // A unit is no friend of itself here, unlike in IsFriendOfItemOwner.
    if (!AreTwo(first, second)) return false;
    switch (Novaru::ProjectLayer::ProjectData::Instance->Mode()) {
        case GameMode::Team: return first->TeamId() == second->TeamId();
        case GameMode::Deathmatch: return AreClanmates(first, second);
        default: return false;
    }
}

bool StaticContainer::AreFriends(int firstPlayerId, int secondPlayerId) {
    return firstPlayerId >= 1 && secondPlayerId >= 1 &&
           AreFriends(BattleController::FindVehicle(firstPlayerId), BattleController::FindVehicle(secondPlayerId));
}

bool StaticContainer::AreClanmates(const VehicleController* first, const VehicleController* second) {
    // Two players without a clan have equal names, too, and must not pass as clanmates.
    return AreTwo(first, second) && !first->Data().clanName.empty() &&
           first->Data().clanName == second->Data().clanName;
}

void StaticContainer::TakeGoldBonus(int amount) { Dispatcher::Send(EventId::GoldAcquired, EventInfo_I(amount)); }

void StaticContainer::TakeSilverBonus(int amount) { Dispatcher::Send(EventId::SilverAcquired, EventInfo_I(amount)); }
