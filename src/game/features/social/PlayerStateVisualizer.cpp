#include "game/features/social/PlayerStateVisualizer.h"

RECORD(VisualStateOfPlayer, states, objectsToSetActive);
COMPONENT(PlayerStateVisualizer, _states);

void PlayerStateVisualizer::SetState(PlayerVisualState state) {
    _playerState = state;
    StateVisualizer::SetState(state, _states);
}
