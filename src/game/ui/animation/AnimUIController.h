#pragma once
#include "game/ui/animation/AnimUIComponent.h"

class ProfileInfo;

namespace ui {
class TouchItem;
}

namespace AnimUI {

/// Plays a sequence of small animations: on request, automatically, on hover, or together with another object.
class AnimUIController : public engine::Component {
public:
    /// Starts the sequence from its first step, unless it is already playing.
    void Run();
    void Stop();
    /// Whether the sequence is playing and the delays before its first step are over.
    bool IsRunning() const { return _isRunning; }

protected:
    void OnStart() override;

private:
    bool IsSilent() const;
    void MakePlayers();
    void StartLoop();
    engine::Flow Loop(engine::CancelToken token);
    void FollowOtherAnimation();
    void FollowActiveObject();
    void OnHoverChanged(engine::Ref<ui::TouchItem> item, bool isAbove);
    /// Calls `order` on the object's other controllers, if this one is set to turn them off.
    void TellOthers(void (AnimUIController::*order)());

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<engine::Random> _random;

    float _speedAnimation = .02f;  // added to the step's time on each physics step
    bool _isCyclic = false, _dontShowIfVip = false, _turnOffOtherAnimation = false;
    bool _isAutomatically = false, _randomStart = false, _onHover = false;
    float _customStart = 0;
    engine::OptionalRef<AnimUIController> _runWithOtherAnimation;
    engine::OptionalRef<engine::SceneObject> _showWhileActiveThisObject;
    std::vector<AnimUIComponent> _animations;

    std::vector<std::unique_ptr<IAnimation>> _animationLogic;  // one animation for each step
    engine::CancelSource _mainTask;
    bool _isPlaying = false, _isRunning = false;
};

}  // namespace AnimUI
