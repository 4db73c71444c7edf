/*
 * Applies COMPONENT to SteamManager and WebGLKeyboardFix, the only thing done here.
 */
#include "game/project/tools/OtherPlatforms.h"

COMPONENT(SteamManager);
COMPONENT(WebGLKeyboardFix);
