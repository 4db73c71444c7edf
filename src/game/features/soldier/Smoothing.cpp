/*
 * Moves a value towards its target by one damped step per call, carrying the velocity over from
 * call to call, so Update belongs once in a frame.
 */
#include "game/features/soldier/Smoothing.h"

void SmoothVector3::Force(const glm::vec3& value) {
    _currentSmooth = value;
    _smoothVelocity = glm::vec3(0);
    _isInitialized = true;
}

glm::vec3 SmoothVector3::Update(const glm::vec3& target) {
    _isInitialized = true;
    // A NaN or infinite target would spoil the stored value for good, so the last good one is
    // returned.
    if (!engine::IsFinite(target)) return _currentSmooth;
    _currentSmooth =
        engine::SmoothDamp(_currentSmooth, target, _smoothVelocity, _smoothTime, float(engine::Time().delta));
    return _currentSmooth;
}

void SmoothFloatAngle::Force(float angle) {
    _currentSmooth = angle;
    _smoothVelocity = 0;
    _isInitialized = true;
}

float SmoothFloatAngle::Update(float target) {
    _isInitialized = true;
    if (!std::isfinite(target)) return _currentSmooth;
    _currentSmooth =
        engine::SmoothDampAngle(_currentSmooth, target, _smoothVelocity, _smoothTime, float(engine::Time().delta));
    return _currentSmooth;
}
