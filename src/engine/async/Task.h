#pragma once
#include <optional>
#include <ranges>

#include "engine/async/Coroutine.h"

namespace engine {

/// A coroutine that keeps its result until it is taken.
template <class T> struct PromiseOf : Coroutine {
    using Coroutine::Coroutine;
    std::optional<T> value;
    void return_value(T result) { value = std::move(result); }
    T Take() {
        ThrowIfFailed();
        return std::move(*value);
    }
};
template <> struct PromiseOf<void> : Coroutine {
    using Coroutine::Coroutine;
    void return_void() {}
    void Take() { ThrowIfFailed(); }
};

/// A coroutine that another one awaits: `int level = co_await AskLevel();`. Its failure is rethrown there.
template <class T = void> class [[nodiscard]] Task {
public:
    struct promise_type : PromiseOf<T> {
        using PromiseOf<T>::PromiseOf;
        Task get_return_object() { return Task(*this); }
    };
    Task(Task&& other) noexcept : _promise(std::exchange(other._promise, nullptr)) {}
    ~Task() {
        if (_promise) _promise->Forget();
    }
    bool IsOver() const { return _promise->IsOver(); }
    void Begin(Coroutine& awaiter) { _promise->SetAwaiter(awaiter); }
    T Take() { return _promise->Take(); }

private:
    explicit Task(promise_type& promise) : _promise(&promise) {}
    promise_type* _promise;
};

/// A coroutine that runs on its own, such as one that a click or a message starts. Its exceptions are logged.
struct Flow {
    struct promise_type : PromiseOf<void> {
        using PromiseOf<void>::PromiseOf;
        Flow get_return_object() {
            Forget();
            return {};
        }
    };
};

/// The caller's variables may no longer exist after the first wait, so a coroutine takes values. Only its own object is
/// a reference.
template <class T> constexpr bool IsValue =
    !std::is_reference_v<T> && !std::is_pointer_v<T> && !std::ranges::view<T>;  // as a string_view is
template <class T> constexpr bool IsObject = std::is_convertible_v<std::remove_reference_t<T>*, const Object*>;
template <class T> constexpr bool IsLambdaItself = std::is_reference_v<T> && FullNameOfType<T>().contains("(lambda at");

/// A lambda is complete only behind its body, so the check waits until the end of the file.
template <class Promise, class Lambda> struct PromiseOfLambda : Promise {
    using Promise::Promise;
    auto final_suspend() noexcept {
        CheckCaptures();
        return Promise::final_suspend();
    }
    static void CheckCaptures() {
        static_assert(std::is_empty_v<Lambda>, "a lambda that is a coroutine captures nothing: give it parameters");
    }
};

/// Refuses a coroutine with parameters that could dangle.
template <class Promise, class... Args> struct PromiseFor {
    using promise_type = Promise;
};
template <class Promise, class First, class... Rest> struct PromiseFor<Promise, First, Rest...> {
    static_assert(IsValue<First> || IsObject<First> || IsLambdaItself<First>,
                  "a coroutine is a member of an engine::Object, or takes its parameters by value");
    static_assert((IsValue<Rest> && ...), "a coroutine takes its parameters by value, and objects as engine::Ref");
    using promise_type =
        std::conditional_t<IsLambdaItself<First>, PromiseOfLambda<Promise, std::remove_cvref_t<First>>, Promise>;
};

}  // namespace engine

template <class T, class... Args> struct std::coroutine_traits<engine::Task<T>, Args...>
    : engine::PromiseFor<typename engine::Task<T>::promise_type, Args...> {};
template <class... Args> struct std::coroutine_traits<engine::Flow, Args...>
    : engine::PromiseFor<engine::Flow::promise_type, Args...> {};
