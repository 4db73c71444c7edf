#pragma once
#include "game/state/catalogue/units/TankModuleInfos.h"

/// The modules that were loaded last, kept for battles, in which the hangar's catalogue has gone.
class TankModules {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;

    /// None before the first load, and for what is no module.
    static const TankModuleInfos::Module* Find(ModuleType type);
    static void Set(ModuleType type, TankModuleInfos::Module module);

private:
    static inline engine::PerRun<std::map<ModuleType, TankModuleInfos::Module>> _modules;
};
