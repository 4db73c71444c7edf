#pragma once
#include "engine/Engine.h"
#include "engine/physics/ContactListeners.h"

class ParticleEffect;
class IUnitBody;

namespace Triggers {

class TriggerSettings;

/// Shows a zone's effects around the unit on its object for as long as that touches any collider of the zone.
class EffectTrigger : public engine::Component, public engine::ITriggerListener {
public:
    static constexpr std::string_view PARENT_OBJECT_NAME = "Effects parent";
    static constexpr std::string_view TRIGGER_TAG = "Trigger";

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;
    bool IsNeedLabels() const { return _isNeedLabels; }

protected:
    void OnWake() override;
    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    struct Point {
        engine::Ref<ParticleEffect> effect;
        std::string path;
        glm::vec3 position, offset;
        int use;  // the effect's use number when it was taken

        bool IsHeld() const;
    };
    /// A zone that the unit is in.
    struct Zone {
        engine::Ref<TriggerSettings> settings;
        std::vector<engine::Ref<engine::Collider>> colliders;
        std::vector<Point> points;
    };

    static engine::SceneObject& EffectParent();
    static void TakeEffects(Zone& zone);
    static void ReturnEffects(const Zone& zone);
    void PlaceEffects(const Zone& zone) const;

    static inline engine::Ref<engine::SceneObject> _effectParent;
    engine::Ref<IUnitBody> _vehicle;
    std::vector<Zone> _zones;
    bool _isNeedLabels = false;
};

}  // namespace Triggers
