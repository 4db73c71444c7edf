#pragma once
#include "game/ui/animation/AnimUIComponent.h"

class ProfileInfo;

namespace ui {
class TouchItem;
}

namespace AnimUI {

/// Plays a sequence of small animations: when it is asked, by itself, under the pointer, or along with something else.
class AnimUIController : public engine::Component {
public:
    /// From the first step, unless it plays already.
    void Run();
    void Stop();
    /// True only once the delays before the first step are over.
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
    /// Only if it turns the other controllers of its object off.
    void TellOthers(void (AnimUIController::*order)());

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<engine::Random> _random;

    float _speedAnimation = .02f;  // by which a step's clock goes on with each physics step
    bool _isCyclic = false, _dontShowIfVip = false, _turnOffOtherAnimation = false;
    bool _isAutomatically = false, _randomStart = false, _onHover = false;
    float _customStart = 0;
    engine::OptionalRef<AnimUIController> _runWithOtherAnimation;
    engine::OptionalRef<engine::SceneObject> _showWhileActiveThisObject;
    std::vector<AnimUIComponent> _animations;

    std::vector<std::unique_ptr<IAnimation>> _animationLogic;  // a player for each step
    engine::CancelSource _mainTask;
    bool _isPlaying = false, _isRunning = false;
};

}  // namespace AnimUI
