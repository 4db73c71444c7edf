#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <string_view>

#include "engine/core/Enum.h"

namespace engine {

/// Which edge or corner of the object above an object keeps to with its own.
NAMED_ENUM(Align, int, Center, Left, Right, Lower, Upper, LowerLeft, LowerRight, UpperLeft, UpperRight)
/// LowerLeft is (-1, -1).
glm::vec2 DirectionOf(Align align);

/// How an object lies in the one above it: x right, y up, z away from the viewer. Scene texts name all of this.
struct Placement {
    glm::vec3 position{0};  // of its middle, or of the edge that it keeps to
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};

    // For the interface, where every object is a rectangle around its middle, too:
    glm::vec2 size{0};
    glm::vec2 stretch{0};  // how much of the size above comes on top of its own
    Align align = Align::Center;
    float alpha = 1;     // fades all that lies below
    bool clips = false;  // cuts off what lies below beyond its rectangle

    /// One of: at, rotation (degrees), scale, size, stretch, align, alpha, clips. False: there is no such name or
    /// value.
    bool Read(std::string_view name, std::string_view value);
};

/// What stays as it was when an object gets another parent.
enum class Keep { World, Local };

}  // namespace engine
