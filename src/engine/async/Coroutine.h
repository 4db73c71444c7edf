#pragma once
#include <array>
#include <coroutine>
#include <exception>
#include <source_location>

#include "engine/async/Cancel.h"

namespace engine {

/// A coroutine with a parameter of this type continues when its object is destroyed.
struct Outlives {};
/// As a parameter of a Task: the coroutine is cancelled when its Task is destroyed. Others go on.
struct PartOfWait {};

/// The base of all coroutines. A call runs up to the first wait at once. A coroutine is cancelled with its object or
/// its token.
class Coroutine : public Link {
public:
    /// The compiler passes the coroutine's parameters; the first one is the object if it is a member function.
    template <class... Args> explicit Coroutine(const Args&... args) {
        static_assert((std::same_as<Args, CancelToken> + ... + 0) <= 1, "a coroutine takes one CancelToken");
        TieToRun();
        (Look(args, (std::same_as<Args, Outlives> || ...)), ...);
    }

    const Life& LifeTime() const { return _life; }
    bool IsOver() const { return !_life.Holds(); }
    bool IsCancelled() const { return _isCancelled; }
    /// Makes its wait throw Cancelled. An awaiting coroutine is resumed in the frame's step for waits.
    void Cancel();

    /// For waits: resumes the coroutine now.
    void Resume();
    /// For waits: sets the coroutine that is resumed when this one is over.
    void SetAwaiter(Coroutine& awaiter);
    /// Called when its Task is destroyed: it goes on by itself, unless it is a PartOfWait.
    void Forget();

    std::suspend_never initial_suspend(std::source_location where = std::source_location::current()) noexcept {
        _name = where.function_name();
        return {};
    }
    struct Final {
        Coroutine& coroutine;
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(std::coroutine_handle<> handle) noexcept {
            return coroutine.Finish(handle);
        }
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {*this}; }
    void unhandled_exception() { _failure = std::current_exception(); }

    /// Makes `co_await` work for any type with IsOver(), Begin(Coroutine& awaiter) and Take(). A wait that can be
    /// copied is copied, since its owner may be destroyed before it is over.
    template <class Wait> struct Awaiter {
        std::conditional_t<std::copy_constructible<Wait>, Wait, Wait&> wait;
        Coroutine& coroutine;
        bool await_ready() { return wait.IsOver(); }
        void await_suspend(std::coroutine_handle<> handle) {
            wait.Begin(coroutine);
            coroutine._handle = handle;
            coroutine._isWaiting = true;
        }
        decltype(auto) await_resume() {
            coroutine.ThrowIfCancelled();
            return wait.Take();
        }
    };
    template <class Wait> Awaiter<std::remove_reference_t<Wait>> await_transform(Wait&& wait) {
        ThrowIfCancelled();
        return {wait, *this};
    }

protected:
    void EndWith(const CancelToken& token);
    /// Rethrows its failure, once.
    void ThrowIfFailed() {
        if (auto failure = std::exchange(_failure, nullptr)) std::rethrow_exception(failure);
    }

private:
    template <class Arg> void Look(const Arg& argument, bool outlives) {
        if constexpr (std::is_convertible_v<const Arg*, const Object*>) Belong(argument, outlives);
        if constexpr (std::same_as<Arg, CancelToken>) EndWith(argument);
        if constexpr (std::same_as<Arg, PartOfWait>) _isPartOfWait = true;
    }
    void TieToRun();
    void Belong(const Object& self, bool outlives);
    void ThrowIfCancelled() const {
        if (_isCancelled) throw Cancelled{};
    }
    bool IsAwaited() const { return _awaiterLife.Holds() && _awaiter->_isWaiting; }
    std::coroutine_handle<> GoOn();
    std::coroutine_handle<> Finish(std::coroutine_handle<> handle) noexcept;
    void Free();

    struct Tie : Ending {
        Coroutine* coroutine = nullptr;
        void OnEnd() override { coroutine->Cancel(); }
    };
    std::coroutine_handle<> _handle;  // while it waits or is over
    const char* _name = nullptr;
    Coroutine* _awaiter = nullptr;
    Life _awaiterLife, _life = Life::Begin();
    std::exception_ptr _failure;
    bool _isWaiting = false, _isCancelled = false, _isForgotten = false, _isPartOfWait = false;
    Pin _self;
    std::array<Tie, 5> _ties;  // to the run, its object, a token, and the two ends of a Routine
};

}  // namespace engine
