#include "engine/physics/Physics.h"
#include "game/features/battle/shells/Shell.h"
#include "game/features/battle/shells/ShellItem.h"

using namespace engine;

/// An infrared countermeasure: drops from its launcher, speeds up, and vanishes at the ground or at its range.
class IRCM : public Shell {
public:
    void Activate(const VehicleController& owner, int damage, int hitMask, int victimId, ShellType shellType) override {
        Owner().SetRotation({1, 0, 0, 0});
        Shell::Activate(owner, damage, hitMask, victimId, shellType);
    }

protected:
    void OnFrame() override {
        const float speed = Lerp(_currentSpeed, _shellItem->speed, _accelerationRatio);
        const float step = speed * float(Time().delta);
        // The ray covers the whole step, or a fast one would fall through the ground.
        if (IsGroundWithin(std::max(step, GROUND_CHECK_RAY_LENGTH)) || _flightDistance > _shellItem->maxDistance)
            return ReturnObject();
        _currentSpeed = speed;
        Owner().SetWorldPosition(Owner().WorldPosition() - Owner().Up() * step);
        _flightDistance += step;
    }

private:
    static constexpr float GROUND_CHECK_RAY_LENGTH = .5f;

    bool IsGroundWithin(float distance) const {
        static const LayerMask GROUND = LayerMask::Of({"Default", "Terrain", "Water"});
        return _physics->Raycast(Owner().WorldPosition(), {0, -1, 0}, distance, GROUND).has_value();
    }

    Inject<Physics> _physics;
    float _accelerationRatio = .25f;  // the share of the missing speed that it gains in each frame
    float _currentSpeed = 0;
};

COMPONENT(IRCM, _accelerationRatio);
