#include "game/features/battle/hud/marks/EnemyPointer.h"

#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/units/VehicleController.h"

COMPONENT(EnemyPointer, _sprite);

namespace {
constexpr float MAIN_ENEMY_SCALE_MULTIPLIER = 1.25f;
const ui::Color MAIN_ENEMY_COLOR{.7f, .7f, .7f};
}  // namespace

void EnemyPointer::Follow(VehicleController& unit, const glm::vec2& fieldSize) {
    _vehicle = &unit;
    _fieldSize = fieldSize;
    _regularScale = Owner().Scale();
    _regularColor = _sprite->Color();
}

VehicleController* EnemyPointer::Vehicle() const { return _vehicle.Get(); }

void EnemyPointer::SetIsMain(bool isMain) {
    _isMain = isMain;
    _sprite->SetColor(isMain ? MAIN_ENEMY_COLOR : _regularColor);
    Owner().SetScale(_regularScale * (isMain ? MAIN_ENEMY_SCALE_MULTIPLIER : 1));
    Owner().SetAlpha(1);
}

void EnemyPointer::SetAlpha(float alpha) {
    if (!_isMain) Owner().SetAlpha(alpha);
}

/// The arrow's direction is the enemy's offset to the right and upwards, so on level ground it is left or right.
void EnemyPointer::OnLateFrame() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own || !_vehicle) return;
    const glm::vec2 place = engine::Normalized(glm::vec2(own->Owner().ToLocal(_vehicle->Position()))) * _fieldSize;
    Owner().SetPosition({place, 0});
    PointOnScreen(Owner(), place);
}
