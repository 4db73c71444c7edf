#pragma once
#include "game/state/catalogue/crews/CrewUpgrades.h"

namespace Novaru::Core::Crews::CrewsExtensions {

/// The awaited level counts as soon as its time has come, even before the server has said so.
int GetActualLevel(const CrewUpgrades& upgrades);

}  // namespace Novaru::Core::Crews::CrewsExtensions
