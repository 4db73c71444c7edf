/*
 * Takes effects from their pools by path and places them.
 */
#include "game/features/effects/PlayEffect.h"

#include "game/features/effects/Effect.h"
#include "game/features/effects/PoolManager.h"

namespace VFX {

void PlayEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation, bool waitForEnd) {
    // The effect already plays when it is placed. Without an effect nothing happens.
    if (const auto effect = Pool::PoolManager::GetObject<Effect>(path, waitForEnd))
        effect->SetOrientation(position, rotation);
}

void PlayEffect(std::string_view path, const engine::SceneObject& anchor) {
    PlayEffect(path, anchor.WorldPosition(), anchor.WorldRotation());
}

void PlayEffectOnSurface(std::string_view path, const glm::vec3& point, const glm::vec3& normal, bool waitForEnd) {
    constexpr float GAP = .1f;
    // The normal may have any length but zero: (0, 5, 0) at height 2 places the effect at 2.1.
    PlayEffect(path, point + GAP * engine::Normalized(normal), engine::LookRotation(normal), waitForEnd);
}

}  // namespace VFX
