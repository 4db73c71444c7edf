#include "engine/Engine.h"

/// Spins a decoration around its own vertical axis, from a random angle on.
class Rotateobject : public engine::Component {
protected:
    void OnStart() override { Turn(_random->Range(0.f, 360.f)); }
    void OnFrame() override { Turn(_speed * float(engine::Time().delta)); }

private:
    void Turn(float degrees) {
        Owner().SetRotation(glm::normalize(Owner().Rotation() * engine::FromEuler({0, degrees, 0})));
    }

    engine::Inject<engine::Random> _random;
    float _speed = 0;  // degrees a second
};

COMPONENT(Rotateobject, _speed);
