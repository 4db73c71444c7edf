/*
 * Applies the engine's COMPONENT macro to DebugBuildInfo, naming its field `_infoText`.
 */
#include "game/common/diagnostics/DebugBuildInfo.h"

#include "engine/interface/TextMesh.h"

COMPONENT(DebugBuildInfo, _infoText);
