/*
 * Switches a vehicle's fire and smoke by the share of armor it has left, and plays start and dust
 * effects by the engine state of the player's own vehicle. OnStart sets the damage effects once
 * and then leaves the work to two event handlers, which drop the events of other players by id.
 * The dust systems are copied from the map's effect when first needed, and kept for later events.
 */
#include "engine/particles/ParticleSystem.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/maps/MapParticles.h"
#include "game/features/battle/sound/VehicleStateDispatcher.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/effects/ParticleSystemWrapper.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/SettingsValues.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

namespace {
constexpr float FIRE_START_HEALTH_RATIO_THRESHOLD = 0.25f, SMOKE_START_HEALTH_RATIO_THRESHOLD = 0.5f;
constexpr glm::vec3 FIRE_START_COLOR{0, 0, 0}, FIRE_FINAL_COLOR{1, 0.47f, 0};
constexpr glm::vec3 SMOKE_START_COLOR{0.35f, 0.35f, 0.35f}, SMOKE_FINAL_COLOR{0, 0, 0};
constexpr int LEAST_QUALITY_LEVEL = 2;

bool IsQualityEnough() { return SettingsValues::GraphicsLevel() >= LEAST_QUALITY_LEVEL; }

void Show(ParticleSystemWrapper& group, const glm::vec3& color, bool isShown) {
    group.Owner().SetActive(isShown);  // first, since a group finds its systems when it wakes
    group.SetChildrenColor({color.r, color.g, color.b});
}
}  // namespace

/// Lets a vehicle smoke and burn as its armor runs out, and the player's own raise dust when it accelerates.
class VehicleEffectsControllerTSL : public Component {
protected:
    void OnStart() override {
        _vehicleController = Owner().Get<VehicleController>();
        // Needs the controller found above, and gives the first look without waiting for a health
        // event.
        SetDamageEffects();
        Dispatcher::Subscribe(EventId::TankHealthChanged, On<&VehicleEffectsControllerTSL::OnHealthChanged>(this));
        Dispatcher::Subscribe(EventId::EngineStateChanged, On<&VehicleEffectsControllerTSL::OnEngineChanged>(this));
    }

private:
    void OnHealthChanged(const HealthEvent& health) {
        if (health.playerId == _vehicleController->PlayerId()) SetDamageEffects();
    }

    void SetDamageEffects() {
        const VehicleController& unit = *_vehicleController;
        const float ratio = InverseLerp(0, float(unit.MaxArmor()), float(unit.Armor()));
        const bool mayShow = unit.IsAvailable() && IsQualityEnough();
        // The ratio runs from 1 at full armor to 0 at none, so the final color comes first in
        // Lerp. With 200 of 1000 armor the ratio is 0.2: the fire shows, in red 0.8 and green
        // 0.376, and so does the smoke, at a grey of 0.07.
        Show(*_fireEffect, Lerp(FIRE_FINAL_COLOR, FIRE_START_COLOR, ratio),
             mayShow && ratio <= FIRE_START_HEALTH_RATIO_THRESHOLD);
        Show(*_smokeEffect, Lerp(SMOKE_FINAL_COLOR, SMOKE_START_COLOR, ratio),
             mayShow && ratio <= SMOKE_START_HEALTH_RATIO_THRESHOLD);
    }

    void OnEngineChanged(const EngineEvent& change) {
        if (!_vehicleController->IsMain() || change.playerId != _vehicleController->PlayerId() || !IsQualityEnough())
            return;
        const auto state = EngineState(change.state);
        const bool isAccelerating =
            state == EngineState::ForwardAcceleration || state == EngineState::BackwardAcceleration;
        if (isAccelerating && !_startEffect->IsPlaying()) _startEffect->Play();

        // An empty list is tried again at the next event. If it stays empty, the return below
        // keeps front() from being called on it.
        if (_dustEffects.empty()) CreateDust();
        if (_dustEffects.empty()) return;
        // Read once, before the loop, with the first system standing for them all. Read inside the
        // loop, it would change as soon as the first one played, and the rest would be left out.
        // States other than acceleration and idling leave the dust as it is.
        const bool isDusty = _dustEffects.front()->IsPlaying();
        for (const Ref<ParticleSystem>& dust : _dustEffects) {
            if (isAccelerating && !isDusty) dust->Play();
            if (state == EngineState::Idle && isDusty) dust->Stop();
        }
    }

    void CreateDust() {
        if (!MapParticles::Instance || !MapParticles::Instance->GroundDustTSL())
            return Log::Warning(this, "Не навешен эффект MapParticles.groundDustTSL!");
        for (const Ref<SceneObject>& point : _dustEffectPoints) {
            SceneObject& dust = MapParticles::Instance->GroundDustTSL().CopyTo(*point);
            dust.SetPosition({});
            // This is the identity rotation, as glm takes w first.
            dust.SetRotation({1, 0, 0, 0});
            _dustEffects.emplace_back(dust.Get<ParticleSystem>());
        }
    }

    Ref<ParticleSystemWrapper> _fireEffect, _smokeEffect;
    Ref<ParticleSystem> _startEffect;
    std::vector<Ref<SceneObject>> _dustEffectPoints;
    Ref<VehicleController> _vehicleController;
    std::vector<Ref<ParticleSystem>> _dustEffects;
};

COMPONENT(VehicleEffectsControllerTSL, _fireEffect, _smokeEffect, _startEffect, _dustEffectPoints);
