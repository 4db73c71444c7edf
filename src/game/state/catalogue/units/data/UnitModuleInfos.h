#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/state/catalogue/units/data/ModuleDataCommon.h"

namespace Novaru::Core::UnitsData::Common {

/// The five modules and the times of their delivery, as the options describe them.
struct UnitModuleInfos {
    explicit UnitModuleInfos(const JsonPrefs& modules);

    std::vector<float> SpeedupPrices;  // in gold, for a whole delivery of each band
    std::vector<float> InventionTime;  // the bands, in minutes
    ModuleDataCommon Cannon;
    ModuleDataCommon Reloader;
    ModuleDataCommon Armor;
    ModuleDataCommon Engine;
    ModuleDataCommon Tracks;
};

}  // namespace Novaru::Core::UnitsData::Common
