#pragma once
#include <functional>
#include <memory>
#include <variant>

#include "engine/async/FrameLoop.h"
#include "engine/async/Task.h"

/// What a coroutine can await: co_await engine::Seconds(2);
namespace engine {

/// A wait for a step of the frame.
struct StepWait {
    Step step;
    bool IsOver() const { return false; }
    void Begin(Coroutine& who) { FrameLoop::Current().WaitFor(step, who); }
    void Take() {}
};
inline StepWait NextFrame() { return {Step::NextFrame}; }
inline StepWait EndOfFrame() { return {Step::EndOfFrame}; }
inline StepWait PhysicsStep() { return {Step::Physics}; }

/// A wait for a time on one of the clocks.
struct TimeWait {
    double seconds;
    void (FrameLoop::*begin)(double seconds, Coroutine& who);
    bool IsOver() const { return false; }
    void Begin(Coroutine& who) { (FrameLoop::Current().*begin)(seconds, who); }
    void Take() {}
};
/// Seconds of game time.
inline TimeWait Seconds(double seconds) { return {seconds, &FrameLoop::WaitForSeconds}; }
inline TimeWait RealSeconds(double seconds) { return {seconds, &FrameLoop::WaitForRealSeconds}; }

/// Tests the condition at once, then once a frame. Its failure is the awaiter's.
Task<> Until(std::function<bool()> condition, PartOfWait = {});

/// So many steps for waits.
Task<> Frames(int count, PartOfWait = {});
/// Goes on, without a failure, when the token is cancelled.
Task<> Cancellation(std::optional<CancelToken> token, PartOfWait = {});

/// A wait as a task of its own, for the two below.
template <class Wait> Task<> AsTask(Wait wait, PartOfWait = {}) { static_cast<void>(co_await wait); }

/// Which of them was over first: `if (co_await AnyOf(answer, Seconds(5)) == 1) ShowTimeout();`.
class AnyOf {
public:
    template <class... Waits> explicit AnyOf(Waits... waits) { (_parts.push_back(AsTask(std::move(waits))), ...); }
    AnyOf(AnyOf&&) = default;  // and no copies
    bool IsOver() { return First() != _parts.end(); }
    void Begin(Coroutine& who) {
        for (Task<>& part : _parts) part.Begin(who);
    }
    std::size_t Take() {
        auto first = std::size_t(First() - _parts.begin());
        auto parts = std::exchange(_parts, {});  // ends the others when this returns
        parts[first].Take();
        return first;
    }

private:
    std::vector<Task<>>::iterator First() { return std::ranges::find_if(_parts, &Task<>::IsOver); }
    std::vector<Task<>> _parts;
};

/// Until all of them are over.
Task<> AllOf(std::vector<Task<>> parts, PartOfWait = {});
template <class... Waits> Task<> AllOf(Waits... waits) {
    std::vector<Task<>> parts;
    (parts.push_back(AsTask(std::move(waits))), ...);
    return AllOf(std::move(parts));
}

/// A value that arrives later; any number of coroutines may await it. Only the first value or failure counts.
template <class T = std::monostate> class Completion {
public:
    void Set(T value = {}) { Arrive(std::move(value), nullptr); }
    void Fail(std::exception_ptr failure) { Arrive({}, failure); }

    bool IsOver() const { return _state->value || _state->failure; }
    void Begin(Coroutine& who) { _state->waiting.Join(who); }
    T Take() const {
        if (_state->failure) std::rethrow_exception(_state->failure);
        return *_state->value;
    }

private:
    struct State {
        std::optional<T> value;
        std::exception_ptr failure;
        Line<Coroutine> waiting;
    };
    void Arrive(std::optional<T> value, std::exception_ptr failure) {
        if (IsOver()) return;
        _state->value = std::move(value);
        _state->failure = failure;
        FrameLoop::Current().WaitFor(Step::Frame, _state->waiting);
    }
    std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace engine
