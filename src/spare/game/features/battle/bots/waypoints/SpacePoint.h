/*
 * Puts a movable place behind an interface, with an implementation that simply stores the
 * coordinates. Points are returned by value, so moving the place does not change those already
 * read.
 */
#pragma once

#include <glm/vec3.hpp>

/// Something that marks a place.
class ISpacePoint {
public:
    virtual ~ISpacePoint() = default;
    virtual glm::vec3 Point() const = 0;
    virtual void SetPoint(const glm::vec3& point) = 0;
};

class DefaultSpacePoint : public ISpacePoint {
public:
    explicit DefaultSpacePoint(const glm::vec3& point) : _point(point) {}

    glm::vec3 Point() const override { return _point; }
    void SetPoint(const glm::vec3& point) override { _point = point; }

private:
    glm::vec3 _point;
};
