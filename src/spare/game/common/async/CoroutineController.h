#pragma once
#include "game/common/async/SteppedRoutine.h"

/// The state of a routine that a CoroutineController runs.
NAMED_ENUM(CoroutineState, int, Ready, Running, Paused, Finished)

/// Lets a routine be paused, resumed, stopped and taken up again. It lives in a shared_ptr, which its run shares.
class CoroutineController : public std::enable_shared_from_this<CoroutineController> {
public:
    CoroutineController(SteppedRoutine routine, engine::Component& hostComponent);

    CoroutineState State() const { return _state; }
    /// Starts the routine on its host; fails unless the state is Ready.
    void Start();
    void Stop() { _state = CoroutineState::Finished; }
    void Pause() { _state = CoroutineState::Paused; }
    void Resume() { _state = CoroutineState::Running; }
    /// Resumes the routine immediately from its current position.
    void Restart();
    /// A failure of the action is logged, and ends the routine.
    void TryExecute(const std::function<void()>& action);

private:
    static engine::Routine Run(engine::Component& host, std::shared_ptr<CoroutineController> controller);
    std::optional<SteppedRoutine::Wait> Step();

    SteppedRoutine _routine;
    engine::Ref<engine::Component> _hostComponent;
    engine::Routine _thisCoroutine;
    CoroutineState _state = CoroutineState::Ready;
    bool _isDropped = false;
};

namespace RoutineExtensions {

/// Starts the routine on the host, under a new controller.
std::shared_ptr<CoroutineController> StartRoutineEx(engine::Component& host, SteppedRoutine routine);

}  // namespace RoutineExtensions
