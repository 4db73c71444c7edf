#include "game/common/scene/Rotateobject.h"

COMPONENT(Rotateobject, _speed);

void Rotateobject::Turn(float degrees) {
    Owner().SetRotation(glm::normalize(Owner().Rotation() * engine::FromEuler({0, degrees, 0})));
}
