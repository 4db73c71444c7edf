/*
 * Empties the shared registry on waking, so earlier registrations do not outlast it.
 */
#include "game/state/project/quality/MaterialManager.h"

COMPONENT(MaterialManager);

void MaterialManager::OnWake() { _materialsRegistry->clear(); }
