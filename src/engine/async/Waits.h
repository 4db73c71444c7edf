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
    void Begin(Coroutine& awaiter) { FrameLoop::Current().WaitFor(step, awaiter); }
    void Take() {}
};
inline StepWait NextFrame() { return {Step::NextFrame}; }
inline StepWait EndOfFrame() { return {Step::EndOfFrame}; }
inline StepWait PhysicsStep() { return {Step::Physics}; }

/// A wait for a time on one of the clocks.
struct TimeWait {
    double seconds;
    void (FrameLoop::*begin)(double seconds, Coroutine& awaiter);
    bool IsOver() const { return false; }
    void Begin(Coroutine& awaiter) { (FrameLoop::Current().*begin)(seconds, awaiter); }
    void Take() {}
};
/// Seconds of game time.
inline TimeWait Seconds(double seconds) { return {seconds, &FrameLoop::WaitForSeconds}; }
inline TimeWait RealSeconds(double seconds) { return {seconds, &FrameLoop::WaitForRealSeconds}; }

/// Waits until the condition is true. It is tested at once, then once a frame, and its exceptions are thrown to the
/// awaiter.
Task<> Until(std::function<bool()> condition, PartOfWait = {});

/// Waits for this many frames.
Task<> Frames(int count, PartOfWait = {});
/// Waits until the token is cancelled. That ends the wait normally, without an exception.
Task<> Cancellation(std::optional<CancelToken> token, PartOfWait = {});

/// Makes a task of a wait, for the two below.
template <class Wait> Task<> AsTask(Wait wait, PartOfWait = {}) { static_cast<void>(co_await wait); }

/// Waits for the first of several waits to be over, and gives its index:
/// `if (co_await AnyOf(answer, Seconds(5)) == 1) ShowTimeout();`.
class AnyOf {
public:
    template <class... Waits> explicit AnyOf(Waits... waits) { (_parts.push_back(AsTask(std::move(waits))), ...); }
    AnyOf(AnyOf&&) = default;  // and no copies
    bool IsOver() { return First() != _parts.end(); }
    void Begin(Coroutine& awaiter) {
        for (Task<>& part : _parts) part.Begin(awaiter);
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

/// Waits until all of them are over.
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
    void Begin(Coroutine& awaiter) { _state->waiting.Join(awaiter); }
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
