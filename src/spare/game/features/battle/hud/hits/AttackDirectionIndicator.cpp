/*
 * Shows where the last hit came from: a hit turns the wrapper and makes the arrow opaque, and each
 * frame then fades it. The direction is taken once per hit, so it does not follow the camera
 * afterwards.
 */
#include "engine/graphics/Camera.h"
#include "engine/interface/Sprite.h"
#include "game/features/battle/hud/hits/OwnHitDisplay.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/units/VehicleController.h"

/// One arrow that turns to the last attacker, as the camera saw him at his hit, and fades.
class AttackDirectionIndicator : public OwnHitDisplay {
protected:
    void OnInjected() override { _indicator->SetAlpha(0); }
    void OnOwnHit(const Hit& hit) override {
        const engine::Camera* camera = engine::Camera::Main();
        // Without an attacker or a camera there is no direction, and an arrow still fading is left
        // as it is.
        if (!hit.attacker || !camera) return;
        PointOnScreen(*_wrapper, SeenFromAbove(camera->Owner(), hit.attacker->Position()));
        _indicator->SetAlpha(1);
    }
    void OnFrame() override {
        const float alpha =
            _indicator->Color().a * (1 - engine::Clamp01(_fadeOutSpeed * float(engine::Clock::PHYSICS_STEP)));
        // Taking a share of what is left never reaches 0, so anything fainter than one step of an
        // 8-bit channel is cut off.
        _indicator->SetAlpha(alpha < FAINTEST ? 0 : alpha);
    }

private:
    static constexpr float FAINTEST = 1.f / 255;

    engine::Ref<ui::Sprite> _indicator;
    engine::Ref<engine::SceneObject> _wrapper;
    float _fadeOutSpeed = 1.5f;
};

COMPONENT(AttackDirectionIndicator, _indicator, _wrapper, _fadeOutSpeed);
