/*
 * Throws a bot's grenade when his perception has a target. IsDue() needs the permission, a target
 * and a distance between two limits; Use() takes the permission away until a reload ends.
 */
#include "game/features/battle/bots/consumables/BotGrenade.h"

#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/battle/units/soldier/SoldierThrow.h"

namespace Bots {

BotGrenade::BotGrenade(Bots::BotAI& brain)
    : BotConsumable(brain, brain.BotSettings().GetSettings<BotGrenadeSettings>()),
      _botGrenadeSettings(brain.BotSettings().GetSettings<BotGrenadeSettings>()) {
    brain.Inventory().OnReloadCompleteSubscribe(engine::On<&BotGrenade::OnReloadComplete>(this));
}

bool BotGrenade::IsDue() const {
    const VehicleController* target = BotAI().Perception().Target();
    if (!_permissionToThrow || !target) return false;
    const glm::vec3 way = target->Body()->WorldPosition() - BotAI().SlaveController().Body()->WorldPosition();
    const float squared = glm::dot(way, way);
    // The limits are compared with the squared distance, without taking a root: a limit of 100
    // means 10 units. Both ends are excluded.
    return squared > _botGrenadeSettings->MinDistanceToThrow() && squared < _botGrenadeSettings->MaxDistanceToThrow();
}

void BotGrenade::Use() {
    _permissionToThrow = false;
    BotAI().SlaveController().Part<SoldierThrow>().BotGrenadeHandler();
}

}  // namespace Bots
