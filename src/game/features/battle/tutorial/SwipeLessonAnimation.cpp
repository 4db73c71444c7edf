/*
 * Loops a touch hint in one coroutine that fades sprites and slides the hand, step after step.
 * Play shows the wrapper and starts the loop, which has no end of its own. Stop, also called when
 * the battle tutorial is being skipped, ends it and hides the wrapper.
 */
#include "game/features/battle/tutorial/SwipeLessonAnimation.h"

#include "engine/interface/Sprite.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

COMPONENT(SwipeLessonAnimation, _sprArrowLeft, _sprArrowRight, _sprHand, _sprCircle, _handWrapper, _wrapper,
          _fadingSpeed, _handFadingRatio, _circleFadingRatio, _moveSpeed);

namespace {
constexpr double PAUSE_SECONDS = .5;
}

void SwipeLessonAnimation::OnWake() {
    Dispatcher::Subscribe(EventId::BattleTutorialSkipping, On<&SwipeLessonAnimation::Stop>(this));
}

void SwipeLessonAnimation::Play() {
    _wrapper->SetActive(true);
    // Without this a second call would leave two loops moving the same hand.
    StopAllRoutines();
    Animate();
}

void SwipeLessonAnimation::Stop() {
    StopAllRoutines();
    _wrapper->SetActive(false);
}

Routine SwipeLessonAnimation::Animate() {
    for (;;) {
        // From the second round on this ends at once, as nothing in the loop dims the arrows
        // again.
        co_await Fade({_sprArrowLeft, _sprArrowRight}, 1, _fadingSpeed);
        co_await Seconds(PAUSE_SECONDS);
        co_await Fade({_sprHand}, 1, _fadingSpeed * _handFadingRatio);
        co_await Seconds(PAUSE_SECONDS);
        co_await Fade({_sprCircle}, 1, _fadingSpeed * _circleFadingRatio);
        co_await Seconds(PAUSE_SECONDS);
        // Counted from the hand's present x: at 1.25 units a frame the 400 units take 320 frames.
        const float end = _handWrapper->Position().x + HAND_MOVE_LENGTH;
        for (; _handWrapper->Position().x < end; co_await EndOfFrame())
            _handWrapper->SetPosition(_handWrapper->Position() + glm::vec3(_moveSpeed, 0, 0));
        co_await Seconds(PAUSE_SECONDS);
        co_await Fade({_sprCircle}, 0, _fadingSpeed * _circleFadingRatio);
        co_await Fade({_sprHand}, 0, _fadingSpeed * _handFadingRatio);
        _handWrapper->SetPosition({});
    }
}

/// Ends when the first sprite is nearly there.
Routine SwipeLessonAnimation::Fade(std::vector<Ref<ui::Sprite>> sprites, float target, float rate) {
    // Each frame covers a share of the remaining way, so the loop stops about .01 short of the
    // target: from 0 to 1 at a rate of .1 that takes 44 frames.
    for (; std::abs(target - sprites.front()->Color().a) > 1 - THRESHOLD; co_await EndOfFrame())
        for (const auto& sprite : sprites) sprite->SetAlpha(Lerp(sprite->Color().a, target, rate));
}
