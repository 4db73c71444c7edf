#pragma once
#include "engine/Engine.h"

/// A point that follows its target like a critically damped spring, one step in each frame.
class SmoothVector3 {
public:
    SmoothVector3(const glm::vec3& start, float smoothTime) : _currentSmooth(start), _smoothTime(smoothTime) {}
    /// Whether it has been forced or updated.
    bool IsInitialized() const { return _isInitialized; }
    /// Moves the point to `value`, and stops it there.
    void Force(const glm::vec3& value);
    glm::vec3 Update(const glm::vec3& target);

private:
    glm::vec3 _currentSmooth, _smoothVelocity{0};
    float _smoothTime;
    bool _isInitialized = false;
};

/// As SmoothVector3, in two dimensions.
class SmoothVector2 {
public:
    SmoothVector2(const glm::vec2& start, float smoothTime) : _smoother({start, 0}, smoothTime) {}
    glm::vec2 Update(const glm::vec2& target) { return _smoother.Update({target, 0}); }

private:
    SmoothVector3 _smoother;
};

/// As SmoothVector3 for an angle in degrees, which takes the shorter way around the circle.
class SmoothFloatAngle {
public:
    SmoothFloatAngle(float start, float smoothTime) : _currentSmooth(start), _smoothTime(smoothTime) {}
    bool IsInitialized() const { return _isInitialized; }
    void Force(float angle);
    float Update(float target);

private:
    float _currentSmooth, _smoothVelocity = 0;
    float _smoothTime;
    bool _isInitialized = false;
};
