#pragma once
#include "engine/sound/AudioSource.h"
#include "game/features/battle/shells/ShellType.h"

/// The stored description of a kind of shell: its flight, its sounds and its impact.
class ShellItem : public engine::Component {
public:
    /// One of `shotSounds`, or `shotSound` if there are none.
    engine::AudioClipPointer ShotSound() const;
    /// Plays the sound and the effect of an impact.
    void Explosion(const glm::vec3& position, bool hasHitUnit) const;

    ShellType shellType = ShellType::Usual;
    /// Its shells are listed under their owner while they fly.
    bool ownerTracking = false;
    float speed = 1000;        // metres a second
    float maxDistance = 1500;  // metres
    engine::AudioClipPointer shotSound, blowSound;
    std::vector<engine::AudioClipPointer> shotSounds, blowSounds;
    /// The pooled effects of a hit on a unit, and of any other hit.
    std::string hitPrefabPath, terrainHitPrefabPath;
};
