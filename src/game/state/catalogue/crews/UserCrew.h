#pragma once
#include <memory>

#include "game/state/catalogue/crews/CrewUpgrades.h"

namespace Novaru::Core::Crews {
class CrewInfo;
}

namespace Novaru::SubCore::Crews {

/// A crew that the player owns, with its entry of the catalogue.
struct UserCrew {
    int Id = 0;
    Core::Crews::CrewUpgrades Upgrades;
    std::shared_ptr<const Core::Crews::CrewInfo> Info;
};

}  // namespace Novaru::SubCore::Crews
