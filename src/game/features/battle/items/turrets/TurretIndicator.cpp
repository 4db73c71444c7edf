/*
 * Creates a plate from a template once the player's own unit is known, and moves and fills it in
 * each late frame. Init may run repeatedly: the plate is made once, but its colour and timer
 * follow the turret's side each time. The canvas hangs under the scene's root, so OnDestroyed has
 * to remove it separately.
 */
#include "game/features/battle/items/turrets/TurretIndicator.h"

#include "engine/graphics/Camera.h"
#include "engine/interface/Ui.h"
#include "engine/physics/Physics.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/events/Dispatcher.h"
#include "game/ui/indicators/ProgressBar.h"

using namespace engine;

COMPONENT(TurretIndicator, _look, _friendColor, _enemyColor);

namespace {
constexpr float FARTHEST = 60;
}

void TurretIndicator::OnWake() {
    _turret = Owner().GetAbove<BaseTurret>();
    Dispatcher::Subscribe(EventId::TeamChange, On<&TurretIndicator::Init>(this));
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&TurretIndicator::Init>(this));
}

void TurretIndicator::OnDestroyed() {
    if (_canvas) _canvas->Destroy();
}

void TurretIndicator::Init() {
    const VehicleController* own = BattleController::MyVehicle();
    // Without an own unit there is nothing to compare the turret's side with; a later event runs
    // this again.
    if (!own || !_turret->IsSetUp()) return;
    if (!_canvas) {
        _canvas = &_look.CopyTo(Scenes::Current().Root());
        _plate = _canvas->Child("plate");
        _hpBar = &_plate->Below<ProgressBar>("hpBar");
        _timeText = &_plate->Below<ui::TextMesh>("timeText");
    }
    const bool isFriend = _turret->IsFriend(*own);
    _hpBar->SetBarColor(isFriend ? _friendColor : _enemyColor);
    _timeText->Owner().Parent()->SetActive(isFriend);
}

void TurretIndicator::OnLateFrame() {
    if (!_plate) return;
    const std::optional<glm::vec2> place = PlaceOnScreen();
    _plate->SetActive(place.has_value());
    if (!place) return;
    _plate->SetPosition({*place, 0});
    // The lower bound of 1 avoids a division by zero while the maximum is 0. An armour of 30 out
    // of 120 gives .25.
    _hpBar->SetPercentage(float(_turret->Armor()) / float(std::max(_turret->MaxArmor(), 1)));
    _timeText->SetText(std::to_string(std::max(ToInt(_turret->RemainTime()), 0)));
}

std::optional<glm::vec2> TurretIndicator::PlaceOnScreen() const {
    static const LayerMask SCENERY = LayerMask::Of({"Default", "Terrain"});
    const Camera* camera = Camera::Main();
    if (!camera) return std::nullopt;
    const glm::vec3 position = Owner().WorldPosition(), seen = camera->WorldToViewport(position);
    // The near test also drops points behind the camera, which would otherwise be projected onto
    // the screen as well.
    if (seen.z < camera->Near() || seen.z > FARTHEST ||
        Physics::Current().Linecast(camera->Owner().WorldPosition(), position, SCENERY, Triggers::Ignore))
        return std::nullopt;
    // Moves the origin to the middle of the screen: .75 across a width of 1000 becomes 250.
    return (glm::vec2(seen) - .5f) * _interface->Size();
}
