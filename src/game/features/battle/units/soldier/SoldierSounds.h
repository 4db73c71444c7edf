#pragma once

#include "engine/sound/AudioClip.h"
#include "game/features/battle/sound/VehicleStateDispatcher.h"
#include "game/features/battle/units/soldier/SoldierPart.h"

class SoundSetItem;
namespace engine {
class AudioSource;
}

/// The sounds that a soldier makes, and those of his shots where they hit.
class SoldierSounds : public SoldierPart {
public:
    void PlayStep();
    /// His shot has hit a wall at the point.
    void PlayHit(const glm::vec3& point);
    /// The attacker has hit the victim at the point. The player can tell by ear his own hits, those that he takes,
    /// which are lower, and those of others among themselves, which are softer.
    void PlayBodyHit(const glm::vec3& point, const VehicleController& attacker, const VehicleController& victim);
    void PlayDeath();
    /// A grenade or mine of his has exploded at the point.
    void PlayGrenadeSound(const glm::vec3& point, const SoundSetItem& sounds);

    void OnUnitCreated() override;
    void OnRespawned(bool isFirstTime) override;

protected:
    void OnDestroyed() override;

private:
    engine::AudioSource& AddLooseSource(std::string_view suffix, const SoundSetItem* settings);

    engine::OptionalRef<SoundSetItem> _stepSounds, _hitSounds, _hitBodySounds, _deathSounds;
    engine::AudioClipPointer _respawnSound;
    VehicleStateDispatcher _stateDispatcher;
    engine::Ref<engine::AudioSource> _stepAudioSource, _deathAudioSource;
    engine::Ref<engine::AudioSource> _hitAudioSource, _hitBodyAudioSource, _grenadeSource;
};
