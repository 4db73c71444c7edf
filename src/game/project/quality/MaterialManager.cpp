/*
 * Empties the materials registry when the component wakes, so earlier entries do not linger.
 */
#include "game/project/quality/MaterialManager.h"

COMPONENT(MaterialManager);

void MaterialManager::OnWake() { _materialsRegistry->clear(); }
