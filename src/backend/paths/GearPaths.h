#pragma once
#include "backend/paths/Paths.h"

/// The paths for a unit's gear, which AddUnitPaths includes.
namespace backend {

void AddBodykitPaths(Paths& paths);
void AddCrewPaths(Paths& paths);
void AddModulePaths(Paths& paths);

/// The numbers of a catalogue's list; any other value reads as 0.
inline std::vector<float> Numbers(const engine::Json& list) {
    std::vector<float> numbers;
    for (const engine::Json& item : list.Items()) numbers.push_back(float(item.DoubleOr(0)));
    return numbers;
}

}  // namespace backend
