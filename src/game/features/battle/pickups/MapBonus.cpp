/*
 * Hides a map pick-up, stands a marker effect in its place, and polls the clock until the
 * appearance time, when the marker goes and the pick-up shows.
 */
#include "game/features/battle/pickups/MapBonus.h"

#include "game/features/battle/pickups/BonusItem.h"
#include "realtime/Client.h"

COMPONENT(MapBonus, _appearanceEffect, _bonusItem);

namespace {
constexpr double CHECK_INTERVAL = .15;
}

void MapBonus::Show() {
    _bonusItem->SetVisible(false);
    if (_appearanceEffect) {
        _shownEffect = &_appearanceEffect.CloneTo(*Owner().Parent());
        _shownEffect->SetWorldPosition(Owner().WorldPosition());
    }
    AppearInTime();
}

/// A pick-up that a joiner has written off meanwhile stays hidden.
engine::Routine MapBonus::AppearInTime() {
    // The time is polled, so a pick-up due at 10.0 may appear as late as about 10.15.
    while (!_bonusItem->IsTaken() && _client->Time() < _bonusItem->Info().appearanceTime)
        co_await engine::Seconds(CHECK_INTERVAL);
    RemoveEffect();
    _bonusItem->SetVisible(!_bonusItem->IsTaken());
}

void MapBonus::RemoveEffect() {
    if (_shownEffect) _shownEffect->Destroy();
}
