#include "engine/interface/Hand.h"

#include "engine/async/Clock.h"
#include "engine/core/Single.h"

namespace ui {

namespace {
struct State {
    PressTime lastPress;
    glm::vec2 place{0};
    double restBegan = -Hand::REST;
    bool hasPressed = false;  // since the last frame began
};
engine::PerRun<State> state;
}  // namespace

bool PressTime::IsFor(double since) const {
    constexpr double PATIENCE = 2;  // seconds after which who still clicks on means what is there now
    return runBegan > since || at >= since + PATIENCE;
}

PressTime Hand::Note() {
    state->lastPress = NextPress();
    state->hasPressed = true;
    return state->lastPress;
}

const PressTime& Hand::LastPress() { return state->lastPress; }

PressTime Hand::NextPress() {
    const double now = engine::Time().unscaled;
    return {now, HasRested() ? now : state->lastPress.runBegan};
}

bool Hand::HasRested() { return !state->hasPressed && engine::Time().unscaled - state->restBegan >= REST; }

const glm::vec2& Hand::Place() { return state->place; }

void Hand::MoveTo(const glm::vec2& place) { state->place = place; }

/// A press that was noted since the last frame began may have come just now, so the rest begins no earlier.
void Hand::BeginFrame() {
    if (std::exchange(state->hasPressed, false)) state->restBegan = engine::Time().unscaled;
}

}  // namespace ui
