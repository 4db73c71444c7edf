#pragma once

#include "game/features/battle/items/Landmine.h"

class PoseStream;
namespace engine {
class RigidBody;
}  // namespace engine

/// A mine that is thrown. It explodes when it touches an enemy, or when its fuse has burnt down. It is made out of
/// sight below the map, and only its owner's client simulates it; copies follow its PoseStream.
class Grenade : public Landmine, public engine::ICollisionListener {
public:
    static constexpr glm::vec3 HIDING_PLACE{0, -100, 0};

    engine::RigidBody& Rb() const { return *_rb; }
    /// Shows it in a hand, which it follows until it is thrown.
    void Hold(engine::SceneObject& hand);
    /// Without a direction it drops.
    void Throw(const glm::vec3& direction);

    // ---- remote calls
    void PlayBounce();
    /// Moves a copy, which lags behind, to the place of its explosion.
    void Detonate(glm::vec3 position);

    void OnCollisionEnter(const engine::Collision& collision) override;

protected:
    void OnItemCreated() override;
    void OnLateFrame() override;
    void OnDestroyed() override;
    void OnContact(engine::Collider& other) override;
    void ApplyParameters() override;
    void CheckVictimForExplode(engine::Collider& other) override;
    void RadiusExplode(int killerId) override;

private:
    void Deactivate();
    void DisableColliders();
    void Activate();
    void ActivateTrail() { _isTrailDue = true; }
    void KillMePls() { ForceExplode(NO_KILLER); }

    engine::Ref<engine::Collider> _coll;
    engine::Ref<engine::RigidBody> _rb;
    engine::Ref<engine::SceneObject> _trail;
    engine::Ref<SoundSetItem> _bounceSounds;
    engine::Ref<PoseStream> _stream;
    engine::Ref<engine::SceneObject> _hand;
    bool _inProcess = false, _isTrailDue = false;
};
