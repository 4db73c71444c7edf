#pragma once
#include "engine/async/Task.h"
#include "engine/scene/Component.h"

namespace engine {

/// A coroutine of a component, kept in a field: `_fade = Fade();`. It ends when it is stopped, alone or with all others
/// of its component, or when its object is switched off. Disabling the component does not end it.
class Routine {
public:
    struct promise_type : PromiseOf<void> {
        template <class Self, class... Args> explicit promise_type(const Self& self, const Args&... args)
            : PromiseOf<void>(self, args...) {
            static_assert(std::derived_from<Self, Component>, "a Routine is a member of a component");
            EndWith(self.UntilSwitchedOff());
            EndWith(static_cast<const Component&>(self)._routines.Token());
        }
        Routine get_return_object() {
            Forget();
            return Routine(*this);
        }
    };
    Routine() = default;
    ~Routine() {}  // by hand, as clang 19 keeps what it could return in registers in the frame, which may be gone
    bool IsRunning() const { return _life.Holds() && !_coroutine->IsCancelled(); }
    void Stop() {
        if (IsRunning()) _coroutine->Cancel();
    }

    /// For `co_await Fade();`: until it is over or stopped.
    bool IsOver() const { return !IsRunning(); }
    void Begin(Coroutine& awaiter) { _coroutine->SetAwaiter(awaiter); }
    void Take() {}

private:
    explicit Routine(Coroutine& coroutine) : _coroutine(&coroutine), _life(coroutine.LifeTime()) {}
    Coroutine* _coroutine = nullptr;
    Life _life;
};

}  // namespace engine

template <class... Args> struct std::coroutine_traits<engine::Routine, Args...>
    : engine::PromiseFor<engine::Routine::promise_type, Args...> {};
