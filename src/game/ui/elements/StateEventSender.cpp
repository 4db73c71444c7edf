/*
 * Registers the component that turns enabling and disabling into events.
 */
#include "game/ui/elements/StateEventSender.h"

COMPONENT(StateEventSender);
