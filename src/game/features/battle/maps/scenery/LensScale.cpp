/*
 * Looks the flare up once on waking, then blends its brightness anew each frame between a near and
 * a far value.
 */
#include "engine/graphics/effects/LensFlare.h"
#include "game/features/battle/camera/BattleCamera.h"

/// Dims the flare on its object with the distance from the battle camera.
class LensScale : public engine::Component {
protected:
    void OnWake() override { _lens = Owner().Get<engine::LensFlare>(); }
    void OnFrame() override {
        if (!_lens || !BattleCamera::Instance) return;
        const float distance = glm::distance(BattleCamera::Instance->Owner().WorldPosition(), Owner().WorldPosition());
        // With the defaults, a distance of 35 is half of 70, which gives .4 - .5 * .315 = .2425.
        _lens->SetBrightness(std::lerp(_nearSize, _farSize, engine::InverseLerp(0, _maxDistance, distance)));
    }

private:
    float _nearSize = .4f, _farSize = .085f, _maxDistance = 70;
    engine::Ref<engine::LensFlare> _lens;
};

COMPONENT(LensScale, _nearSize, _farSize, _maxDistance);
