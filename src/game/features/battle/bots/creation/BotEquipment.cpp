/*
 * Turns a catalogue entry into the numbers of a bot's soldier. DrawVehicle() chooses the entry,
 * BaseParameters() copies its base values into a table, and GiveModuleForBot() changes them for
 * one module per call, by a share that is drawn anew each time for the bot's kind. Its second
 * overload works from the upgrade list itself rather than through a UserVehicle.
 */
#include "game/features/battle/bots/creation/BotEquipment.h"

#include "game/features/matchmaking/MatchMaker.h"

using Matchmaking::MatchMaker;
using ModuleType = UserVehicle::ModuleType;
using UnitParameter = UserVehicle::UnitParameter;

namespace BotEquipment {

namespace {
/// The share of a module's levels that a bot has.
float DrawUpgradeShare(BotBehaviours kind) {
    if (kind == BotBehaviours::Fighter) return engine::Random::Current().Range(.4f, .6f);
    if (kind == BotBehaviours::Agressor) return engine::Random::Current().Range(.6f, 1.f);
    // Kinds other than Fighter and Agressor get no share, which means level or index 0.
    return 0;
}

std::vector<UnitParameter> ParametersOf(ModuleType module) {
    switch (module) {
        case ModuleType::Cannon: return {UnitParameter::Damage, UnitParameter::RocketDamage};
        case ModuleType::Reloader: return {UnitParameter::RoF, UnitParameter::IRCMRoF};
        case ModuleType::Armor: return {UnitParameter::Armor};
        case ModuleType::Engine:
        case ModuleType::Tracks: return {UnitParameter::Speed};
        default: return {};
    }
}
}  // namespace

std::shared_ptr<VehicleInfo> DrawVehicle(const std::vector<std::shared_ptr<VehicleInfo>>& catalogue, int roomLevel) {
    std::map<int, std::vector<std::shared_ptr<VehicleInfo>>> vehicleInfos;
    // A group enters the map only with its first soldier, so the group chosen below is never
    // empty.
    for (const auto& vehicle : catalogue)
        if (!vehicle->isComingSoon && !vehicle->isHidden) vehicleInfos[vehicle->vehicleGroup].push_back(vehicle);
    if (vehicleInfos.empty()) throw std::runtime_error("the catalogue has no soldier for a bot");

    const bool isSandbox = roomLevel == MatchMaker::SANDBOX_MATCHMAKING_GROUP;
    const std::int64_t level = isSandbox ? MatchMaker::SANDBOX_VEHICLE_GROUP : std::max(roomLevel, 1);
    // The map is sorted and the first minimum wins, so a tie goes to the lower group: with groups
    // 2 and 4, level 3 gives group 2.
    const auto& vehicles = std::ranges::min_element(vehicleInfos, {}, [&](const auto& group) {
                               return std::abs(group.first - level);
                           })->second;
    return vehicles[engine::Random::Current().Range(0, int(vehicles.size()))];
}

ParameterTable BaseParameters(const VehicleInfo& vehicle) {
    using enum UnitParameter;
    ParameterTable parameters;
    for (const UnitParameter parameter : {Armor, Damage, Speed, RoF, IRCMRoF, RocketDamage, ReloadTime, Magazine})
        parameters[parameter] = vehicle.GetBaseParameterValue(parameter);
    return parameters;
}

void GiveModuleForBot(const UserVehicle& vehicle, ParameterTable& parameters, ModuleType module, BotBehaviours kind) {
    if (kind == BotBehaviours::Target) return;
    // The cast cuts off the fraction: a share of .55 of 10 levels gives level 5.
    const int level = int(DrawUpgradeShare(kind) * float(vehicle.Info().GetMaxUpgradeLevel(module)));
    vehicle.ApplyModule(parameters, module, level, true);
}

void GiveModuleForBot(ParameterTable& parameters, const VehicleInfo& vehicle, ModuleType module, BotBehaviours kind) {
    const VehicleInfo::ModuleUpgrades& upgrades = vehicle.UpgradesOf(module);
    // An empty list must leave here, as the unsigned size() - 1 below would wrap around to a huge
    // number.
    if (kind == BotBehaviours::Target || upgrades.empty()) return;
    // With 11 upgrades a share of .65 gives index 6, which the next line halves to 3 for armor.
    int index = int(DrawUpgradeShare(kind) * float(upgrades.size() - 1));
    if (module == ModuleType::Armor) index /= 2;
    // Only the gain at this index is added, not those of the lower ones. A cannon adds the same
    // gain to Damage and to RocketDamage.
    for (const UnitParameter parameter : ParametersOf(module)) parameters[parameter] += upgrades.at(index).primaryGain;
}

}  // namespace BotEquipment
