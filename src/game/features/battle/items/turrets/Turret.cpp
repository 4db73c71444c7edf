/*
 * Sets a turret down when it wakes: a ray finds the terrain, the object moves there and tilts to
 * the slope, and then it is lifted while it overlaps an obstacle.
 */
#include "engine/physics/Physics.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleLayers.h"
#include "game/features/battle/items/BaseTurret.h"
#include "game/features/battle/items/turrets/TurretTower.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

/// A turret that stands on the ground.
class Turret : public BaseTurret {
protected:
    void OnWake() override;
    void ApplyParameter(const VehicleEffect& effect) override { _weapon->ApplyParameter(effect); }

private:
    void PutCorrectly();
    bool TouchesObstacle() const;

    Ref<TurretTower> _weapon;
    LayerMask _obstacleLayersForPlacement;
};

COMPONENT(Turret, _weapon, _obstacleLayersForPlacement);

namespace {
constexpr glm::vec3 UP{0, 1, 0};
constexpr float RAY_HEIGHT = 2, RAY_LENGTH = 20;
/// Out of an obstacle it is lifted in so many steps of so many metres.
constexpr int LIFT_STEPS = 5;
constexpr float LIFT_STEP = .15f;
}  // namespace

void Turret::OnWake() {
    BaseTurret::OnWake();
    PutCorrectly();
}

void Turret::PutCorrectly() {
    const glm::vec3 position = Owner().WorldPosition();
    // The ray starts 2 above the object, so ground that it has sunk into a little is still found,
    // and ends 18 below it.
    const auto ground =
        Physics::Current().Raycast(position + RAY_HEIGHT * UP, -UP, RAY_LENGTH, BattleLayers::TerrainLayerMask());
    if (!ground) return Log::Error(this, "Cant put turret!");
    // The pivot's height above the body's lowest point, taken before the move: a pivot at 5 and a
    // bottom at 4.4 give .6.
    const float height = BodyCollider() ? position.y - BodyCollider()->WorldBounds().Min().y : 0;
    Owner().SetWorldPosition(ground->point + height * ground->normal);
    // Adds just the tilt from the present up axis to the normal, on top of the rotation it already
    // has.
    Owner().SetWorldRotation(FromToRotation(Owner().Up(), ground->normal) * Owner().WorldRotation());
    for (int step = 0; step < LIFT_STEPS && TouchesObstacle(); ++step)
        Owner().SetWorldPosition(Owner().WorldPosition() + LIFT_STEP * ground->normal);
}

bool Turret::TouchesObstacle() const {
    if (!BodyCollider()) return false;
    const Bounds bounds = BodyCollider()->WorldBounds();
    // The box is one percent smaller than the bounds, so that merely touching a surface does not
    // count as an overlap.
    return !Physics::Current()
                .OverlapBox(bounds.center, bounds.size * .5f * .99f, Owner().WorldRotation(),
                            _obstacleLayersForPlacement, Triggers::Ignore)
                .empty();
}
