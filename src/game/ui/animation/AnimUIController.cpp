/*
 * Plays the steps of _animations one after another in a coroutine that advances with the physics
 * steps. MakePlayers builds one player for each step, and Loop uses the same index for both lists,
 * so they must match. Hovering, another controller or an active object can trigger Run, and an
 * automatic controller can start by itself. A run sets _isPlaying at once but _isRunning only
 * after the start delays; Stop clears both.
 */
#include "game/ui/animation/AnimUIController.h"

#include "engine/interface/controls/TouchItem.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/animation/AnimUIComponentFactory.h"

RECORD(AnimUI::AnimUIComponent, Target, Mode, Reverse, DelayBefore, DelayAfter, Speed, Duration);
COMPONENT(AnimUI::AnimUIController, _speedAnimation, _isCyclic, _dontShowIfVip, _turnOffOtherAnimation,
          _isAutomatically, _randomStart, _customStart, _onHover, _runWithOtherAnimation, _showWhileActiveThisObject,
          _animations, Run, Stop);

using engine::On;

namespace AnimUI {

static constexpr float LATEST_RANDOM_START = 4;

void AnimUIController::OnStart() {
    // If Run was called before the start, its players are already in use and must not be replaced.
    if (!_isPlaying) MakePlayers();
    if (auto* item = Owner().Get<ui::TouchItem>(); item && _onHover)
        item->onHover.Add(On<&AnimUIController::OnHoverChanged>(this));
    if (_runWithOtherAnimation) engine::EveryFrame().Subscribe(On<&AnimUIController::FollowOtherAnimation>(this));
    if (!_isAutomatically || IsSilent()) return;
    if (_showWhileActiveThisObject) engine::EveryFrame().Subscribe(On<&AnimUIController::FollowActiveObject>(this));
    else if (!_isPlaying) StartLoop();
}

bool AnimUIController::IsSilent() const {
    // An empty list must not reach Loop, which indexes it at once and takes a remainder by its
    // size.
    return _animations.empty() || (_dontShowIfVip && _profileInfo->IsPlayerVIP());
}

/// Recreates the step players, so that they start from the targets' current state.
void AnimUIController::MakePlayers() {
    _animationLogic.clear();
    for (const AnimUIComponent& step : _animations)
        _animationLogic.emplace_back(AnimUIComponentFactory::CreateComponent(engine::NameOf(step.Mode)))->Init(step);
}

void AnimUIController::Run() {
    if (_isPlaying || IsSilent()) return;
    // The order matters. Stopping the others and restoring the old players puts the targets back
    // before MakePlayers records their state. Without Restore, a GradientBlink at rest would
    // record an alpha of 0 as its default and stay invisible.
    TellOthers(&AnimUIController::Stop);
    for (const auto& player : _animationLogic) player->Restore();
    MakePlayers();
    for (const auto& player : _animationLogic) player->Reset();
    StartLoop();
}

void AnimUIController::Stop() {
    if (!std::exchange(_isPlaying, false)) return;
    _isRunning = false;
    for (const auto& player : _animationLogic) player->Reset();
    _mainTask.Cancel();
}

void AnimUIController::StartLoop() {
    TellOthers(&AnimUIController::Stop);
    _isPlaying = true;
    Loop(_mainTask.Token());
}

engine::Flow AnimUIController::Loop(engine::CancelToken) {
    if (_isAutomatically && _randomStart) co_await engine::Seconds(_random->Range(0.f, LATEST_RANDOM_START));
    if (_isAutomatically && _customStart > 0) co_await engine::Seconds(_customStart);
    _isRunning = true;
    for (std::size_t iterator = 0;; iterator = (iterator + 1) % _animations.size()) {
        const AnimUIComponent& step = _animations[iterator];
        co_await engine::Seconds(step.DelayBefore);
        // Time here is counted in steps, not measured: a Duration of 1 takes about 50 physics
        // steps at a _speedAnimation of .02, and about 25 at .04.
        for (float time = 0; time < step.Duration; time += _speedAnimation) {
            _animationLogic[iterator]->Anim(time);
            co_await engine::PhysicsStep();
        }
        _animationLogic[iterator]->Reset();
        co_await engine::Seconds(step.DelayAfter);
        if (iterator + 1 == _animations.size() && !_isCyclic) break;
        // Puts a wait into each round, even for a step whose Duration is 0.
        co_await engine::PhysicsStep();
    }
    Stop();
    TellOthers(&AnimUIController::Run);
}

void AnimUIController::FollowOtherAnimation() {
    if (_runWithOtherAnimation && _runWithOtherAnimation->IsRunning()) Run();
}

void AnimUIController::FollowActiveObject() {
    if (_showWhileActiveThisObject && _showWhileActiveThisObject->IsActiveInScene()) return Run();
    // This runs every frame, so without the check the others would be told to run again in each
    // frame that the object is hidden.
    if (!_isPlaying) return;
    Stop();
    TellOthers(&AnimUIController::Run);
}

void AnimUIController::OnHoverChanged(engine::Ref<ui::TouchItem>, bool isAbove) {
    if (isAbove) return Run();
    Stop();
    TellOthers(&AnimUIController::Run);
}

void AnimUIController::TellOthers(void (AnimUIController::*order)()) {
    if (!_turnOffOtherAnimation) return;
    // Walks a copy of the list, so that an order which changes the object's components does not
    // disturb the iteration.
    for (engine::Component* component : std::vector(Owner().Components()))
        if (auto* other = dynamic_cast<AnimUIController*>(component); other && other != this) (other->*order)();
}

}  // namespace AnimUI
