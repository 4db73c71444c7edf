#include "engine/Engine.h"

using namespace engine;

/// Keeps its object on a target's place and rotation.
class EffectMover : public Component {
protected:
    void OnFrame() override {
        if (!_target) return;
        Owner().SetWorldPosition(_target->WorldPosition());
        Owner().SetWorldRotation(_target->WorldRotation());
    }

private:
    OptionalRef<SceneObject> _target;
};
COMPONENT(EffectMover, _target);
