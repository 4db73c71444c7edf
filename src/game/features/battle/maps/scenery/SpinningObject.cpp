#include "engine/Engine.h"

using namespace engine;

/// Turns its object about its own up axis.
class SpinningObject : public Component {
protected:
    void OnFrame() override {
        const glm::quat turn = FromEuler({0, _speed * float(Time().delta), 0});
        Owner().SetRotation(glm::normalize(Owner().Rotation() * turn));
    }

private:
    float _speed = 0;  // degrees a second
};
COMPONENT(SpinningObject, _speed);
