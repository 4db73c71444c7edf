#include "engine/interface/Anchor.h"

COMPONENT(ui::Anchor, _side, _offset);

namespace ui {

void Anchor::Update() {
    glm::vec3 now = Owner().WorldPosition();
    glm::vec3 wanted(DirectionOf(_side) * _interface->Size() * .5f + _offset, now.z);
    if (glm::distance(now, wanted) > .01f) Owner().SetWorldPosition(wanted);
}

}  // namespace ui
