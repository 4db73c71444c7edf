/*
 * Animates a mark on the sight after a kill. OnTankKilled stores the time and draws the first
 * step; OnFrame then turns the time since the kill into a share of _duration, from which Draw
 * derives scale, alpha and visibility. The mark's active state doubles as the running flag: Draw
 * clears it once the share reaches 1. Another kill in the meantime starts the animation over.
 */
#include "engine/interface/Sprite.h"
#include "engine/sound/AudioClip.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/sound/AudioDispatcher.h"

using namespace engine;

/// The mark that pops up on the sight at each of the player's kills, with its sound.
class KillSightMarker : public Component {
protected:
    void OnWake() override {
        _markerSprite->Owner().SetActive(false);
        Dispatcher::Subscribe(EventId::TankKilled, On<&KillSightMarker::OnTankKilled>(this));
    }
    void OnFrame() override {
        if (_markerSprite->Owner().IsActive()) Draw(float(Time().scaled - _killTime) / _duration);
    }

private:
    static constexpr float VOLUME = 1.2f, MIN_PITCH = .94f, MAX_PITCH = 1.08f;

    /// Shoots beyond 1, and settles there.
    static float OutBack(float share) {
        constexpr float OVERSHOOT = 1.70158f;
        const float rest = share - 1;
        // Share 0 gives 0 and share 1 gives 1, but 0.5 already gives 1 + 0.25 * 0.351, about 1.09.
        return 1 + rest * rest * ((OVERSHOOT + 1) * rest + OVERSHOOT);
    }

    void OnTankKilled(const KillEvent& kill) {
        // A unit that destroys itself has the same id on both sides and earns no mark.
        if (kill.killerId != BattleController::MyPlayerId() || kill.victimId == kill.killerId) return;
        _killTime = Time().scaled;
        Draw(0);
        AudioDispatcher::PlayClip2DWithRandomPitch(_enemyKillSound, VOLUME, MIN_PITCH, MAX_PITCH);
    }
    void Draw(float share) {
        SceneObject& marker = _markerSprite->Owner();
        marker.SetActive(share < 1);
        if (share >= 1) return;
        // With the default scales, half of the duration gives 1 + 0.5 * 1.088, about 1.54, at an
        // alpha of 0.25.
        marker.SetScale(glm::vec3(_startScale + (_endScale - _startScale) * OutBack(share)));
        marker.SetAlpha((1 - share) * (1 - share));
    }

    Ref<ui::Sprite> _markerSprite;
    AudioClipPointer _enemyKillSound;
    float _duration = .3f, _startScale = 1, _endScale = 1.5f;
    double _killTime = 0;
};

COMPONENT(KillSightMarker, _markerSprite, _enemyKillSound, _duration, _startScale, _endScale);
