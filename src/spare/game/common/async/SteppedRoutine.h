#pragma once
#include <coroutine>
#include <variant>

#include "engine/Engine.h"

/// A routine that moves only when it is told to, and says after each step what to wait for: `co_yield Seconds(2);`.
/// A CoroutineController runs it.
class SteppedRoutine {
public:
    using Wait = std::variant<engine::StepWait, engine::TimeWait>;

    struct promise_type {
        SteppedRoutine get_return_object() { return SteppedRoutine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend(std::source_location where = std::source_location::current()) {
            name = where.function_name();
            return {};
        }
        std::suspend_always yield_value(Wait next) {
            wait = next;
            return {};
        }
        void return_void() {}
        void unhandled_exception() { throw; }
        std::suspend_always final_suspend() noexcept { return {}; }

        std::string_view name;
        std::optional<Wait> wait;
    };

    SteppedRoutine(SteppedRoutine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
    ~SteppedRoutine() {
        if (_handle) _handle.destroy();
    }

    std::string_view Name() const { return _handle.promise().name; }
    /// Runs to the next yield and returns its wait, or none at the end. An exception ends it and reaches the caller.
    std::optional<Wait> Step() {
        if (!_handle.done()) _handle.resume();
        return std::exchange(_handle.promise().wait, {});
    }

private:
    using Handle = std::coroutine_handle<promise_type>;
    explicit SteppedRoutine(Handle handle) : _handle(handle) {}

    Handle _handle;
};
