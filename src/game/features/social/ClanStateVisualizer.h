#pragma once
#include "game/ui/elements/StateVisualizer.h"

/// Whether a clan in a list is the player's own.
NAMED_ENUM(ClanVisualState, int, None = 1, Self = 2)

using VisualStateOfClan = VisualState<ClanVisualState>;

/// Shows a clan's marks. In a scene: `+ states states=Self objectsToSetActive=frame`.
class ClanStateVisualizer : public StateVisualizer {
public:
    ClanVisualState State() const { return _clanState; }
    void SetState(ClanVisualState state);

private:
    ClanVisualState _clanState = ClanVisualState::None;
    std::vector<VisualStateOfClan> _states;
};
