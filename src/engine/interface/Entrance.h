#pragma once
#include "engine/Engine.h"

namespace ui {

/// Lets its object slide, grow and fade in each time that it is switched on.
class Entrance : public engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    engine::Routine Enter();
    void Show(float presence);

    glm::vec2 _from{0};  // counted from its place
    float _fromScale = 1, _seconds = .18f;

    glm::vec3 _place{0}, _shownAt{0};
    engine::Routine _movement;
};

}  // namespace ui
