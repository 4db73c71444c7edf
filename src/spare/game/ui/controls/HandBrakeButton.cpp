/*
 * Registers the hand brake button as a component, with its touch item as a field.
 */
#include "game/ui/controls/HandBrakeButton.h"

COMPONENT(HandBrakeButton, _btnHandBrake);
