#include "game/state/project/OtherPlatforms.h"

COMPONENT(SteamManager);
COMPONENT(WebGLKeyboardFix);
