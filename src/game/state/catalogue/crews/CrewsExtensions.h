#pragma once
#include <memory>
#include <vector>

#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/catalogue/crews/CrewUpgrades.h"
#include "game/state/catalogue/units/UserVehicle.h"

namespace Novaru::Core::Engine {
class CrewsGroup;
}

/// Queries about a crew for the crews' screens. Times follow the server's clock; prices are for the installed unit.
namespace Novaru::Core::Crews::CrewsExtensions {

/// The catalogue's entry; null for an unknown id, and while crews are switched off.
std::shared_ptr<const CrewInfo> FindInfo(int crewId);

/// The awaited level counts as soon as its delivery time is over, even before the server confirms it.
int GetActualLevel(const CrewUpgrades& upgrades);
/// Never above the crew's highest level.
int GetNextActualLevel(const CrewUpgrades& upgrades);
bool IsCrewUpgradedMaximally(const CrewUpgrades& upgrades);
double GetSecondsDeliveryTimeNextLevel(const CrewUpgrades& upgrades);
/// The service time that is left.
double GetSecondsServiceTime(const CrewUpgrades& upgrades);
bool IsServiceTimeOver(const CrewUpgrades& upgrades);

/// The whole service time of a newly hired crew.
float GetSecondsServiceTime(const CrewInfo& crewInfo);
/// The key of the crew's record; the empty key for null.
CrewKey GetCrewKey(const CrewInfo* crewInfo);
bool IsForInstalledUnit(const CrewInfo& crewInfo);
/// Whether the player has the crew and its service has not ended.
bool IsPurchased(const CrewInfo& crewInfo);
std::optional<Prices::Common::Price> GetActualPrice(const CrewInfo& crewInfo);
std::optional<Prices::Common::Price> GetActualDiscountPrice(const CrewInfo& crewInfo);
/// The crews that are on sale with a running discount.
std::vector<std::shared_ptr<CrewInfo>> GetOffers(const Engine::CrewsGroup& crewsGroup);

/// Multiplies the parameters that the crew raises at this level.
void ApplyCrew(UserVehicle::ParameterTable& table, const CrewInfo& crewInfo, int level);
UserVehicle::ParameterTable GetVehParametersWithCrew(const CrewInfo& crewInfo, const UserVehicle& vehicle,
                                                     int levelCrewUpgrades, UserVehicle::Ignored ignored);

}  // namespace Novaru::Core::Crews::CrewsExtensions
