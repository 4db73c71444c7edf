/*
 * Picks the sounds for a shell's shot and impact, and plays the impact's sound and effect at the
 * given place, the effect without rotation.
 */
#include "game/features/battle/shells/ShellItem.h"

#include "game/features/effects/PlayEffect.h"
#include "game/features/sound/AudioDispatcher.h"

using namespace engine;

COMPONENT(ShellItem, shellType, ownerTracking, speed, maxDistance, shotSound, shotSounds, blowSound, blowSounds,
          hitPrefabPath, terrainHitPrefabPath);

namespace {
// Indexing relies on Range leaving out its upper bound: with 3 clips the last index is 2.
AudioClipPointer PickClip(const std::vector<AudioClipPointer>& clips, const AudioClipPointer& fallback) {
    return clips.empty() ? fallback : clips[std::size_t(Random::Current().Range(0, int(clips.size())))];
}
}  // namespace

AudioClipPointer ShellItem::ShotSound() const { return PickClip(shotSounds, shotSound); }

void ShellItem::Explosion(const glm::vec3& position, bool hasHitUnit) const {
    AudioDispatcher::PlayClipAtPosition(PickClip(blowSounds, blowSound), position);
    VFX::PlayEffect(hasHitUnit ? hitPrefabPath : terrainHitPrefabPath, position, glm::quat(1, 0, 0, 0));
}
