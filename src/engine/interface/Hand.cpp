#include "engine/interface/Hand.h"

#include "engine/async/Clock.h"
#include "engine/core/Single.h"

namespace ui {

namespace {
struct State {
    PressTime current;
    glm::vec2 place{0};
    double runBegan = 0, lastPress = -Hand::REST;
    bool hasPressed = false;  // since the last frame began
    bool isTaking = false;
};
engine::PerRun<State> state;
}  // namespace

PressTime Hand::Note() {
    if (state->isTaking) return state->current;
    const double now = engine::Time().unscaled;
    if (HasRested()) state->runBegan = now;
    state->hasPressed = true;
    return state->current = {now, state->runBegan};
}

bool Hand::HasRested() { return !state->hasPressed && engine::Time().unscaled - state->lastPress >= REST; }

const PressTime& Hand::Current() { return state->current; }

const glm::vec2& Hand::Place() { return state->place; }

void Hand::MoveTo(const glm::vec2& place) { state->place = place; }

/// A press that was noted since the last frame began may have come just now, so the rest begins no earlier.
void Hand::BeginFrame() {
    if (std::exchange(state->hasPressed, false)) state->lastPress = engine::Time().unscaled;
}

Hand::Taking::Taking(const PressTime& press) {
    state->current = press;
    state->isTaking = true;
}

Hand::Taking::~Taking() { state->isTaking = false; }

}  // namespace ui
