/*
 * Drives a SteppedRoutine from an engine coroutine on the host: Run asks Step for the next wait,
 * awaits it and asks again until there is none. Pausing and stopping only change the state, which
 * Step looks at when the current wait is over.
 */
#include "game/common/async/CoroutineController.h"

CoroutineController::CoroutineController(SteppedRoutine routine, engine::Component& hostComponent)
    : _routine(std::move(routine)), _hostComponent(&hostComponent) {}

void CoroutineController::Start() {
    if (_state != CoroutineState::Ready)
        throw std::logic_error(fmt::format("Unable to start coroutine in state: {0}", engine::NameOf(_state)));
    _state = CoroutineState::Running;
    _thisCoroutine = Run(*_hostComponent, shared_from_this());
}

void CoroutineController::Restart() {
    // Ends the old run first, or two runs would step the same routine.
    _thisCoroutine.Stop();
    _state = CoroutineState::Ready;
    Start();
}

void CoroutineController::TryExecute(const std::function<void()>& action) {
    try {
        action();
    } catch (const std::exception& failure) {
        engine::LogInfo("Coroutine {} failed: {}", _routine.Name(), failure.what());
        // Never reset, so even Restart cannot take the routine up again.
        _isDropped = true;
    }
}

// Holding the pointer by value keeps the controller alive while the run exists.
engine::Routine CoroutineController::Run(engine::Component&, std::shared_ptr<CoroutineController> controller) {
    while (const auto wait = controller->Step()) {
        if (const auto* time = std::get_if<engine::TimeWait>(&*wait)) co_await engine::TimeWait(*time);
        else co_await engine::StepWait(std::get<engine::StepWait>(*wait));
    }
    controller->Stop();
}

std::optional<SteppedRoutine::Wait> CoroutineController::Step() {
    if (_isDropped || _state == CoroutineState::Finished) return {};
    // Checks again each frame without moving the routine.
    if (_state == CoroutineState::Paused) return engine::NextFrame();
    return _routine.Step();
}

std::shared_ptr<CoroutineController> RoutineExtensions::StartRoutineEx(engine::Component& host,
                                                                       SteppedRoutine routine) {
    auto controller = std::make_shared<CoroutineController>(std::move(routine), host);
    controller->Start();
    return controller;
}
