#pragma once
#include "engine/Engine.h"

namespace ui {

/// Lets its object slide, grow and fade in each time that it is switched on.
class Entrance : public engine::Component {
public:
    /// Goes the way back, then switches the object off.
    void Leave();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    engine::Routine Enter();
    engine::Routine Go();
    void Show(float presence);

    glm::vec2 _from{0};  // counted from its place
    float _fromScale = 1, _seconds = .18f;

    float _presence = 1;
    glm::vec3 _place{0}, _shownAt{0};
    engine::Routine _movement;
};

}  // namespace ui
