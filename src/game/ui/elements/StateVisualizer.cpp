/*
 * Only declares the component to the engine, since its logic is templates.
 */
#include "game/ui/elements/StateVisualizer.h"

COMPONENT(StateVisualizer);
