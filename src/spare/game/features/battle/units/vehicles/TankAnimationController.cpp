/*
 * Crossfades a vehicle's Animation to a clip, adding the clip under its name on first use.
 */
#include "game/features/battle/units/vehicles/TankAnimationController.h"

COMPONENT(TankAnimationController);

namespace {
constexpr float FADE_SECONDS = .1f;
}

void TankAnimationController::PlayClip(const engine::ClipPointer& clip) {
    if (!clip) return;
    const engine::Ref<engine::Animation> animation = Owner().Get<engine::Animation>();
    if (!animation->GetClip(clip->Name())) animation->AddClip(clip);
    if (animation->IsPlaying(clip->Name())) return;
    animation->CrossFade(clip->Name(), FADE_SECONDS);
    // Reached only when a clip starts, so a repeated request does not prolong the time.
    _lastClipEnds = engine::Time().scaled + clip->Length();
}
