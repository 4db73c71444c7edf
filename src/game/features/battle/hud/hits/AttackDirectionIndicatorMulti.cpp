#include "game/features/battle/hud/hits/AttackDirectionIndicatorMulti.h"

#include "engine/interface/TextMesh.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/units/VehicleController.h"

using namespace engine;

COMPONENT(AttackDirectionIndicatorMulti, _wrapper, _lblDamage, _duration, _fadeOutDuration);

namespace {
constexpr float FAINTEST = .05f;
}

bool AttackDirectionIndicatorMulti::CheckAvailability(const VehicleController& attacker) const {
    return !_attacker || _attacker.Get() == &attacker;
}

void AttackDirectionIndicatorMulti::Indicate(VehicleController& attacker, int damage) {
    _attacker = &attacker;
    _alpha = 1;
    _currentTime = 0;
    _lblDamage->SetText(std::to_string(damage));
}

void AttackDirectionIndicatorMulti::OnFrame() {
    if (_alpha == 0) return;
    const float seconds = float(Time().delta);
    _currentTime += seconds;
    if (_currentTime > _duration) _alpha = MoveTowards(_alpha, 0, seconds / _fadeOutDuration);
    const VehicleController* own = BattleController::MyVehicle();
    if (!_attacker || !own || own->IsDead() || _alpha < FAINTEST) return Free();

    _wrapper->SetActive(true);
    _wrapper->SetAlpha(_alpha);
    PointOnScreen(*_wrapper, SeenFromAbove(own->Owner(), _attacker->Position()));
    _lblDamage->Owner().SetWorldRotation({1, 0, 0, 0});
}

void AttackDirectionIndicatorMulti::Free() {
    _attacker = nullptr;
    _alpha = 0;
    _wrapper->SetActive(false);
}
