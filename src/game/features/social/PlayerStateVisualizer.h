#pragma once
#include "game/ui/elements/StateVisualizer.h"

/// The flags that describe a player in a list or on an avatar. A state is a sum of them.
NAMED_ENUM(PlayerVisualState, int, None = 1, Self = 2, Online = 4, Offline = 8, Vip = 16)

constexpr PlayerVisualState operator|(PlayerVisualState a, PlayerVisualState b) {
    return PlayerVisualState(std::to_underlying(a) | std::to_underlying(b));
}

using VisualStateOfPlayer = VisualState<PlayerVisualState>;

/// Shows a player's marks. In a scene: `+ states states=Self,Vip objectsToSetActive=crown`.
class PlayerStateVisualizer : public StateVisualizer {
public:
    PlayerVisualState State() const { return _playerState; }
    void SetState(PlayerVisualState state);

private:
    PlayerVisualState _playerState = PlayerVisualState::None;
    std::vector<VisualStateOfPlayer> _states;
};
