/*
 * Keeps a crowd slot at the object's foot, with a velocity derived from how far the foot has moved
 * since it was last placed.
 */
#include "engine/navigation/NavObstacle.h"

#include "engine/navigation/Crowd.h"
#include "engine/navigation/NavAgent.h"

COMPONENT(engine::NavObstacle, center, radius, height);

namespace engine {

namespace {
constexpr float FASTEST_RUN = 15;  // a faster move was a jump to another place
}

void NavObstacle::BeforeStep(Crowd& crowd, float seconds) {
    const glm::vec3 extent = glm::abs(Owner().WorldScale() * glm::vec3(2 * radius, height, 2 * radius));
    const glm::vec3 foot = Owner().ToWorld(center) - glm::vec3(0, extent.y / 2, 0);
    const auto* ownAgent = Owner().GetAbove<NavAgent>();
    if ((ownAgent && ownAgent->IsWorking()) || !IsFinite(foot)) return LeaveCrowd();

    // This needs the slot's old place, so it comes before PlaceObstacle. In a frame of 0.02 s, a
    // move of 0.1 m gives 5 m/s, while 0.5 m gives 25, which counts as a jump and becomes zero.
    glm::vec3 velocity = HasSlot() && seconds > 0 ? (foot - crowd.PlaceOf(Slot())) / seconds : glm::vec3(0);
    if (glm::length(velocity) > FASTEST_RUN) velocity = {};
    if (!HasSlot()) TakeSlot(crowd.AddObstacle());
    if (HasSlot()) crowd.PlaceObstacle(Slot(), foot, std::max(extent.x, extent.z) / 2, extent.y, velocity);
}

}  // namespace engine
