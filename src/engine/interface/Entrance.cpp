#include "engine/interface/Entrance.h"

#include "engine/interface/Easing.h"

COMPONENT(ui::Entrance, _from, _fromScale, _seconds);

namespace ui {

void Entrance::OnEnabled() { _movement = Enter(); }

void Entrance::OnDisabled() {
    _movement.Stop();
    Show(1);
}

/// Until the frame's end the object lies where it belongs, for components that measure it when they are switched on.
engine::Routine Entrance::Enter() {
    Owner().SetAlpha(0);
    for (Easing easing(_seconds); !easing.IsOver();) {
        co_await engine::NextFrame();
        Show(easing.Step());
    }
}

void Entrance::Show(float presence) {
    if (Owner().Position() != _shownAt) _place = Owner().Position();  // other code has placed it
    _shownAt = _place + glm::vec3(_from * (1 - presence), 0);
    Owner().SetPosition(_shownAt);
    Owner().SetAlpha(presence);
    if (_fromScale != 1) Owner().SetScale(glm::vec3(glm::mix(_fromScale, 1.f, presence)));
}

}  // namespace ui
