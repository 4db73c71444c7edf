/*
 * Registers the build label as a component, together with its text field.
 */
#include "game/features/diagnostics/DebugBuildInfo.h"

#include "engine/interface/TextMesh.h"

COMPONENT(DebugBuildInfo, _infoText);
