#pragma once
#include "engine/Engine.h"

namespace engine {

enum class IkGoal { LeftHand, RightHand };

/// The wanted position and rotation of a hand in the world. With weight 0 it stays as the clips have posed it.
struct IkTarget {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    float positionWeight = 0, rotationWeight = 0;

    void SetWeights(float weight) { positionWeight = rotationWeight = weight; }
};

/// The targets that the game sets for an animator's IK.
struct IkGoals {
    std::array<IkTarget, 2> hands;    // by IkGoal
    std::optional<glm::vec3> lookAt;  // in the world

    /// Resets goals that are not finite, and returns whether there were any.
    bool DropWhatIsNotFinite() {
        bool hasDropped = lookAt && !IsFinite(*lookAt);
        if (hasDropped) lookAt.reset();
        for (IkTarget& hand : hands) {
            if (IsFinite(hand.position) && IsFinite(hand.rotation) &&
                std::isfinite(hand.positionWeight + hand.rotationWeight))
                continue;
            hand = {};
            hasDropped = true;
        }
        return hasDropped;
    }
};

}  // namespace engine
