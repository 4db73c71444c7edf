#pragma once
#include "engine/sound/AudioClip.h"

namespace engine {
class Collider;
class RigidBody;
}  // namespace engine

/// Scenery that breaks once, on this client alone. The derived kinds decide what breaking does.
class CrashableObjectBase : public engine::Component {
public:
    static constexpr float SOUND_VOLUME_RATIO = 1;

    /// Does nothing if it is broken already. Falling parts are pushed away from the collider, which may be null.
    void Crash(const engine::Collider* collider);
    bool IsCrashed() const { return _isCrashed; }

protected:
    void OnStart() override;
    /// The base only plays the effects.
    virtual void CrashItself();

    void PlaySound() const;
    /// Hands the object over to the physics, with a push. Its collider works only from then on, so that an intact
    /// object is no cover. Without a body it uses the object's own, or adds one.
    engine::RigidBody& Topple(engine::RigidBody* body, float upwardSpeed);

private:
    std::vector<std::string> _particlePrefabPaths;
    engine::OptionalRef<engine::SceneObject> _effectPoint;
    std::vector<engine::AudioClipPointer> _sounds;

    bool _isCrashed = false;
    glm::vec3 _pushDirection{0, 0, 1};
};
