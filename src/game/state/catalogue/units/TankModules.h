#pragma once
#include "game/state/catalogue/units/TankModuleInfos.h"

/// The modules that were loaded last. Battles use them, since the hangar's catalogue is unloaded by then.
class TankModules {
public:
    using ModuleType = Novaru::Core::UnitsData::Common::ModuleType;

    /// Null before the first load, and for ModuleType::None.
    static const TankModuleInfos::Module* Find(ModuleType type);
    static void Set(ModuleType type, TankModuleInfos::Module module);

private:
    static inline engine::PerRun<std::map<ModuleType, TankModuleInfos::Module>> _modules;
};
