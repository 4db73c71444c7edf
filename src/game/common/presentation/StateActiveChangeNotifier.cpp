/*
 * Turns the component's enable and disable callbacks into one event carrying true or false.
 */
#include "game/common/presentation/StateActiveChangeNotifier.h"

COMPONENT(StateActiveChangeNotifier);

void StateActiveChangeNotifier::OnEnabled() { OnActiveStateChanged.Raise(true); }

void StateActiveChangeNotifier::OnDisabled() { OnActiveStateChanged.Raise(false); }
