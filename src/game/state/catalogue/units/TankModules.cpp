/*
 * Stores one module per type in a static map, where Set overwrites the entry that Find points to.
 */
#include "game/state/catalogue/units/TankModules.h"

const TankModuleInfos::Module* TankModules::Find(ModuleType type) {
    const auto found = _modules->find(type);
    return found == _modules->end() ? nullptr : &found->second;
}

void TankModules::Set(ModuleType type, TankModuleInfos::Module module) { (*_modules)[type] = std::move(module); }
