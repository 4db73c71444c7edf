#pragma once
#include "engine/Engine.h"

/// A result that is set by hand or returned by a coroutine; its copies are the same result. Unlike with an
/// engine::Completion, the one awaiter awaits it goes on inside the call that sets it.
template <class T> class AwaitableExtension {
public:
    AwaitableExtension() = default;
    explicit AwaitableExtension(const std::function<T()>& producer) { SetResult(producer()); }

    bool IsCompleted() const { return _state->isCompleted; }
    const T& Value() const { return _state->value; }
    std::exception_ptr Exception() const { return _state->exception; }
    T GetResult() const {
        if (!IsCompleted()) throw std::logic_error("Not completed");
        if (Exception()) std::rethrow_exception(Exception());
        return Value();
    }

    void SetResult(T value) {
        if (IsCompleted()) throw std::logic_error("Already completed");
        _state->value = std::move(value);
        Complete();
    }
    /// Fails the result; if it is already complete, only its stored exception is replaced.
    void SetException(std::exception_ptr exception) {
        _state->exception = std::move(exception);
        Complete();
    }
    /// Sets the one continuation, which runs on completion, or at once if the result is already complete.
    void OnCompleted(std::function<void()> continuation) {
        _state->continuation = std::move(continuation);
        if (IsCompleted()) Complete();
    }

    // What co_await asks.
    bool IsOver() const { return IsCompleted(); }
    void Begin(engine::Coroutine& awaiter) {
        OnCompleted([&awaiter, life = awaiter.LifeTime()] {
            if (life.Holds() && !awaiter.IsCancelled()) awaiter.Resume();
        });
    }
    T Take() const { return GetResult(); }

private:
    struct State {
        T value{};
        std::exception_ptr exception;
        bool isCompleted = false;
        std::function<void()> continuation;
    };
    void Complete() {
        _state->isCompleted = true;
        if (auto continuation = std::exchange(_state->continuation, nullptr)) continuation();
    }

    std::shared_ptr<State> _state = std::make_shared<State>();
};

/// Lets a coroutine return an AwaitableExtension, which it completes with its result or its failure.
template <class T> class AwaitableTaskMethodBuilder : public engine::Coroutine {
public:
    using Coroutine::Coroutine;
    AwaitableExtension<T> get_return_object() {
        Forget();
        return _task;
    }
    void return_value(T result) { _task.SetResult(std::move(result)); }
    void unhandled_exception() { _task.SetException(std::current_exception()); }

private:
    AwaitableExtension<T> _task;
};

template <class T, class... Args> struct std::coroutine_traits<AwaitableExtension<T>, Args...>
    : engine::PromiseFor<AwaitableTaskMethodBuilder<T>, Args...> {};
