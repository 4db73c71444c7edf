/*
 * Registers the throttle component together with its three button handlers.
 */
#include "game/features/battle/input/Throttle.h"

COMPONENT(Throttle, OnLowerThrottle, OnHigherThrottle, OnThrottleBtnRelease);
