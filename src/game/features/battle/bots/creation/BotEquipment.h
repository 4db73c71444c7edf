#pragma once

#include "game/features/matchmaking/MatchmakerRule.h"
#include "game/state/catalogue/units/UserVehicle.h"

/// Draws a bot's soldier, and what he has, from the catalogue.
namespace BotEquipment {

using Novaru::Core::Enums::BotBehaviours;
using ParameterTable = UserVehicle::ParameterTable;

/// A soldier on sale of the room's group, or of the nearest group that has any. Throws if the catalogue has none.
std::shared_ptr<VehicleInfo> DrawVehicle(const std::vector<std::shared_ptr<VehicleInfo>>& catalogue, int roomLevel);
ParameterTable BaseParameters(const VehicleInfo& vehicle);

/// Adds the gains of one module, at a level that is drawn for the kind of bot.
void GiveModuleForBot(const UserVehicle& vehicle, ParameterTable& parameters, UserVehicle::ModuleType module,
                      BotBehaviours kind);
/// The same with only the primary gain of one upgrade, for a soldier who has no UserVehicle.
void GiveModuleForBot(ParameterTable& parameters, const VehicleInfo& vehicle, UserVehicle::ModuleType module,
                      BotBehaviours kind);

/// A Pattern or a Decal that players of the level could wear; 0 if there is none.
template <class TBodykit> int GiveBodykitIdForBot(const std::vector<std::shared_ptr<TBodykit>>& bodykits, int level) {
    std::vector<int> ids;
    for (const auto& bodykit : bodykits) {
        if constexpr (std::same_as<TBodykit, Decal>)
            if (bodykit->IsForVictoryDay()) continue;
        if (bodykit->AvailabilityLevel() <= level && !bodykit->LockCondition() && !bodykit->IsHidden())
            ids.push_back(bodykit->Id());
    }
    return ids.empty() ? 0 : ids[engine::Random::Current().Range(0, int(ids.size()))];
}

}  // namespace BotEquipment
