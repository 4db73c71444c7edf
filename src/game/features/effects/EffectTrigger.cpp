/*
 * Keeps a list of the zones that the unit touches, each with its colliders and the pooled effects
 * taken for it. The first collider of a zone takes and places the effects, physics steps move them
 * along with the unit, and the last collider to leave gives them back. An effect may end earlier
 * and go to another user, so each use of one first checks that it is still held.
 */
#include "game/features/effects/EffectTrigger.h"

#include "engine/physics/Collider.h"
#include "game/features/effects/IUnitBody.h"
#include "game/features/effects/ParticleEffect.h"
#include "game/features/effects/PoolManager.h"
#include "game/features/effects/TriggerSettings.h"

using engine::Collider;
using engine::Ref;
using Pool::PoolManager;

COMPONENT(Triggers::EffectTrigger);

namespace Triggers {

void EffectTrigger::OnWake() {
    _vehicle = Owner().Get<IUnitBody>();
    EffectParent();
}

engine::SceneObject& EffectTrigger::EffectParent() {
    // All triggers share this parent. It is made anew once the previous one is gone.
    if (!_effectParent) _effectParent = &engine::Scenes::Current().Root().AddChild(std::string(PARENT_OBJECT_NAME));
    return *_effectParent;
}

void EffectTrigger::OnTriggerEnter(Collider& other) {
    auto* settings = other.Owner().Tag() == TRIGGER_TAG ? other.Owner().GetAbove<TriggerSettings>() : nullptr;
    if (!settings) return;
    const auto zone = std::ranges::find(_zones, Ref<TriggerSettings>(settings), &Zone::settings);
    // Zones are told apart by their settings, so a lake of three colliders shows one set of
    // effects.
    if (zone == _zones.end()) {
        _zones.push_back({settings, {&other}});
        TakeEffects(_zones.back());
        // Placed at once, as the effects already play and the next physics step is still to come.
        PlaceEffects(_zones.back());
    } else if (std::ranges::count(zone->colliders, Ref<Collider>(&other)) == 0) {
        zone->colliders.emplace_back(&other);
    }
}

void EffectTrigger::OnTriggerExit(Collider& other) {
    // Colliders that no longer exist count as left too, or they would keep their zone in the list.
    const auto isLeft = [&](const Ref<Collider>& each) { return !each || each.Get() == &other; };
    for (Zone& zone : _zones) {
        std::erase_if(zone.colliders, isLeft);
        if (zone.colliders.empty()) ReturnEffects(zone);
    }
    // If another zone remains, the next physics step sets the flag again from its settings.
    if (std::erase_if(_zones, [](const Zone& zone) { return zone.colliders.empty(); }) > 0) _isNeedLabels = false;
}

/// Also called when the unit is destroyed inside a zone.
void EffectTrigger::OnDisabled() {
    for (const Zone& zone : std::exchange(_zones, {})) ReturnEffects(zone);
    _isNeedLabels = false;
}

void EffectTrigger::OnPhysicsStep() {
    for (const Zone& zone : _zones) {
        PlaceEffects(zone);
        // With several zones, the last one in the list decides.
        if (zone.settings) _isNeedLabels = zone.settings->IsNeedLabels();
    }
}

void EffectTrigger::TakeEffects(Zone& zone) {
    const TriggerSettings& settings = *zone.settings;
    for (int i = 0; i < settings.GetPointCount(); ++i) {
        const auto effect = PoolManager::GetObject<ParticleEffect>(settings.GetEffect(i));
        if (!effect) continue;
        effect->Owner().SetParent(EffectParent());
        // The path is copied, so the effect can still be returned when the zone's settings are
        // gone.
        zone.points.push_back(
            {effect, settings.GetEffect(i), settings.GetPosition(i), settings.GetOffset(i), effect->UseNumber()});
    }
}

void EffectTrigger::ReturnEffects(const Zone& zone) {
    for (const Point& point : zone.points) {
        if (!point.IsHeld()) continue;
        point.effect->Stop();
        // The effect's own wait may return it as well, which is harmless because the pool ignores
        // a second return.
        PoolManager::ReturnObject(*point.effect, point.path);
    }
}

void EffectTrigger::PlaceEffects(const Zone& zone) const {
    const glm::vec3 halfSize = _vehicle->BodyMeshBounds().size / 2.f;
    for (const Point& point : zone.points) {
        if (!point.IsHeld()) continue;
        // With a half size of 3 along z, a position of 1 and an offset of 0.5 give 3 - 0.5 = 2.5
        // along the unit's own z axis.
        const glm::vec3 local = point.position * halfSize - point.offset;
        point.effect->Owner().SetWorldPosition(Owner().WorldPosition() + Owner().WorldRotation() * local);
    }
}

/// False if the effect has ended and returned to its pool by itself, where another unit may have taken it.
bool EffectTrigger::Point::IsHeld() const { return effect && effect->UseNumber() == use; }

}  // namespace Triggers
