#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Core::BonusItems::Common {

/// The unit that comes with a bonus item, and what it wears.
struct UnitBonusContainer {
    explicit UnitBonusContainer(const JsonPrefs& unit);

    int TankId;
    int DecalId;
    int CamouflageId;
    std::vector<int> UnitDecorationsIDs;
    bool Current;
};

/// The crew that comes with a bonus item, and what it wears.
struct CrewBonusContainer {
    explicit CrewBonusContainer(const JsonPrefs& crew);

    int CrewId;
    std::vector<int> CrewDecorationsIDs;
};

}  // namespace Novaru::Core::BonusItems::Common
