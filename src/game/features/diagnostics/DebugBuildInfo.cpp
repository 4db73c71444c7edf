#include "game/features/diagnostics/DebugBuildInfo.h"

COMPONENT(DebugBuildInfo, _infoText);
