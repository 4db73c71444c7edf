#include "engine/interface/Entrance.h"

#include "engine/interface/Easing.h"

COMPONENT(ui::Entrance, _from, _fromScale, _seconds, Leave);

namespace ui {

static constexpr float LEAVE_SECONDS = .12f;

void Entrance::OnEnabled() { _movement = Enter(); }

void Entrance::OnDisabled() {
    _movement.Stop();
    Show(1);
}

void Entrance::Leave() {
    if (!IsEnabled() || !Owner().IsActiveInScene()) return Owner().SetActive(false);
    _movement.Stop();
    _movement = Go();
}

/// Until the frame's end the object lies where it belongs, for those who measure it when they are switched on.
engine::Routine Entrance::Enter() {
    Owner().SetAlpha(0);
    for (Easing easing(_seconds); !easing.IsOver();) {
        co_await engine::NextFrame();
        Show(easing.Step());
    }
}

engine::Routine Entrance::Go() {
    float from = _presence;
    for (Easing easing(LEAVE_SECONDS); !easing.IsOver();) {
        co_await engine::NextFrame();
        Show(from * (1 - easing.Step()));
    }
    Owner().SetActive(false);
}

void Entrance::Show(float presence) {
    _presence = presence;
    if (Owner().Position() != _shownAt) _place = Owner().Position();  // somebody else has placed it
    _shownAt = _place + glm::vec3(_from * (1 - presence), 0);
    Owner().SetPosition(_shownAt);
    Owner().SetAlpha(presence);
    if (_fromScale != 1) Owner().SetScale(glm::vec3(glm::mix(_fromScale, 1.f, presence)));
}

}  // namespace ui
