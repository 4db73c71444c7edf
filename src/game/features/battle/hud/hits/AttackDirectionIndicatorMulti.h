#pragma once
#include "engine/Engine.h"

class VehicleController;
namespace ui {
class TextMesh;
}

/// An arc that keeps pointing at one attacker, with the damage of his last hit. It holds, fades, and is free again.
class AttackDirectionIndicatorMulti : public engine::Component {
public:
    /// True if it is free, or shows this attacker already.
    bool CheckAvailability(const VehicleController& attacker) const;
    void Indicate(VehicleController& attacker, int damage);

protected:
    void OnWake() override { Free(); }
    void OnFrame() override;

private:
    void Free();

    engine::Ref<engine::SceneObject> _wrapper;  // turns and fades, with the arc and the label below it
    engine::Ref<ui::TextMesh> _lblDamage;
    float _duration = .5f, _fadeOutDuration = .5f;

    engine::Ref<VehicleController> _attacker;
    float _alpha = 0, _currentTime = 0;
};
