#pragma once
#include "engine/navigation/CrowdMember.h"

namespace engine {

/// Something round that agents steer around, wherever its object is put. It cuts no hole into the mesh, and rests while
/// an agent at or above its object works.
class NavObstacle final : public CrowdMember {
public:
    void BeforeStep(Crowd& crowd, float seconds) override;

    glm::vec3 center{0};
    float radius = .5f, height = 2;
};

}  // namespace engine
