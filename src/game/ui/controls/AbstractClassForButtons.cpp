/*
 * Registers the shared base component, with no fields of its own listed.
 */
#include "game/ui/controls/AbstractClassForButtons.h"

COMPONENT(AbstractClassForButtons);
