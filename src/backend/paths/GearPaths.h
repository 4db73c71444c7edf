#pragma once
#include "backend/paths/Paths.h"

/// The paths for a unit's gear, which AddUnitPaths includes.
namespace backend {

void AddBodykitPaths(Paths& paths);
void AddModulePaths(Paths& paths);

}  // namespace backend
