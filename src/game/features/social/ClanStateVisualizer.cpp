#include "game/features/social/ClanStateVisualizer.h"

RECORD(VisualStateOfClan, states, objectsToSetActive);
COMPONENT(ClanStateVisualizer, _states);

void ClanStateVisualizer::SetState(ClanVisualState state) {
    _clanState = state;
    StateVisualizer::SetState(state, _states);
}
