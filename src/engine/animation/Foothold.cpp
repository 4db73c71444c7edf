/*
 * Works in world space with an offset and a twist, the foot's distance from the stance that the
 * clips want. While the foot is on the ground, Hold derives both anew in each call from the last
 * result, which pins the foot; in the air they only shrink, which brings it back. Follow must
 * therefore run once a frame, with the state of the previous call intact.
 */
#include "engine/animation/Foothold.h"

namespace engine {

namespace {
constexpr float STEP_SECONDS = .16f, STEP_HEIGHT = .08f;
constexpr float RETURN_SECONDS = .1f;  // of a foot that the clips have lifted
constexpr float FARTHEST = .22f;       // metres from where the clips want it
constexpr float FARTHEST_AT_REST = .06f;
constexpr float RESTING_SPEED = .1f;
constexpr float MOST_TWIST = 30;  // degrees
constexpr float LOST = .6f;       // metres: the body was put somewhere else
}  // namespace

Foothold::Stance Foothold::Follow(const Stance& wanted, bool isLifted, bool mayStep, float seconds) {
    if (!_isInTheAir) Hold(wanted);
    if (!isLifted && _stepSecondsLeft <= 0 && mayStep && NeedsStep(wanted, seconds)) _stepSecondsLeft = STEP_SECONDS;

    float kept = isLifted ? std::exp(-seconds / RETURN_SECONDS) : 1, lift = 0;
    if (_stepSecondsLeft > 0) {
        // Shrinks the offset in a straight line over the step: with .16 s left and a frame of .04
        // s it keeps .75, then .12 / .16 of the time is left. A frame longer than the rest of the
        // step gives 0 and ends it, with no lift.
        kept = std::max(0.f, 1 - seconds / _stepSecondsLeft);
        _stepSecondsLeft *= kept;
        lift = STEP_HEIGHT * std::sin(glm::pi<float>() * _stepSecondsLeft / STEP_SECONDS);
    }
    _offset *= kept;
    _twist *= kept;
    _isInTheAir = isLifted || _stepSecondsLeft > 0;
    _lastWanted = wanted.position;
    _last = Stance{wanted.position + _offset + glm::vec3(0, lift, 0), wanted.yaw + _twist};
    return *_last;
}

void Foothold::Hold(const Stance& wanted) {
    if (!_last) return;
    // Height is left out, so the foot still follows the clips up and down.
    _offset = (_last->position - wanted.position) * glm::vec3(1, 0, 1);
    _twist = Clamp(DeltaAngle(wanted.yaw, _last->yaw), -2 * MOST_TWIST, 2 * MOST_TWIST);
    if (glm::length(_offset) < LOST) return;
    _offset = glm::vec3(0);
    _twist = 0;
}

bool Foothold::NeedsStep(const Stance& wanted, float seconds) const {
    // A standing body gets the tighter limit, so that its feet settle close to the clips' pose.
    const bool rests = glm::distance(wanted.position, _lastWanted) < RESTING_SPEED * seconds;
    return glm::length(_offset) > (rests ? FARTHEST_AT_REST : FARTHEST) || std::abs(_twist) > MOST_TWIST;
}

}  // namespace engine
