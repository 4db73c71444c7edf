#pragma once
#include "engine/Engine.h"

/// The places of Vantorra's crane, with the field of view at each and the seconds that a move there takes.
class HumanCameraMovementSettings : public engine::Component {
public:
    glm::vec3 highPosition{0}, lowPosition{0}, zoomedPosition{0};
    float idleFov = 0, fireFov = 0, zoomedFov = 0;
    float idleTransitionTime = 0, fireTransitionTime = 0;
};
