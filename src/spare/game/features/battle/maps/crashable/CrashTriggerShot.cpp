/*
 * Registers the shot trigger, which lists no fields of its own.
 */
#include "game/features/battle/maps/crashable/CrashTriggerShot.h"

COMPONENT(CrashTriggerShot);
