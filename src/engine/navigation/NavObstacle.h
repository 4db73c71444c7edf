#pragma once
#include "engine/navigation/CrowdMember.h"

namespace engine {

/// Something that agents steer around, wherever its object is put. It cuts no hole into the mesh. To them it is round:
/// a box counts as the circle through its corners. It rests while an agent at or above its object works.
class NavObstacle final : public CrowdMember {
public:
    NAMED_ENUM_MEMBER(Shape, int, Capsule, Box);

    void BeforeStep(Crowd& crowd, float seconds) override;

    Shape shape = Shape::Capsule;
    glm::vec3 center{0};
    float radius = .5f, height = 2;  // of a capsule
    glm::vec3 size{1};               // of a box
};

}  // namespace engine
