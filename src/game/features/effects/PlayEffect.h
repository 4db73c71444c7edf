#pragma once
#include "engine/Engine.h"

namespace VFX {

/// Takes an effect from its pool and places it in the world. Without `waitForEnd` one object serves all callers.
void PlayEffect(std::string_view path, const glm::vec3& position, const glm::quat& rotation, bool waitForEnd = true);
void PlayEffect(std::string_view path, const engine::SceneObject& anchor);
/// Plays an effect just off a surface, facing away from it.
void PlayEffectOnSurface(std::string_view path, const glm::vec3& point, const glm::vec3& normal, bool waitForEnd);

}  // namespace VFX
