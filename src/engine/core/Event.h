#pragma once
#include <memory>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "engine/core/Subscription.h"

namespace engine {

/// A method bound to its target, without the types of its arguments. Two are equal if their targets and methods are.
class Listener {
public:
    bool IsAlive() const { return _life.Holds(); }
    explicit operator bool() const { return IsAlive(); }
    const Life& LifeTime() const { return _life; }
    const void* Target() const { return _target; }
    std::string_view Name() const { return _method ? NameInPath(_method->path) : "none"; }
    /// "LampSwitch::OnClick"
    std::string_view Path() const { return _method ? _method->path : "none"; }
    bool operator==(const Listener&) const = default;

    /// Does nothing once the target is destroyed. An exception is logged.
    template <class... Args> void Call(Args... args) const {
        const Method* method = _method;  // the call may replace this listener
        try {
            CallUnguarded<Args...>(std::forward<Args>(args)...);
        } catch (...) {
            LogFailure(method->path);
        }
    }
    /// The same, but exceptions are thrown to the caller.
    template <class... Args> void CallUnguarded(Args... args) const {
        if (!IsAlive()) return;
        auto lambda = _lambda;  // kept until its call is over
        reinterpret_cast<void (*)(void*, Args...)>(_method->call)(_target, std::forward<Args>(args)...);
    }

protected:
    struct Method {
        std::string_view path;
        void (*call)();
    };
    Listener() = default;
    Listener(const Life& life, void* target, const Method& method) : _life(life), _target(target), _method(&method) {}
    Listener(const Life& life, std::shared_ptr<void> lambda, const Method& method)
        : _life(life), _target(lambda.get()), _method(&method), _lambda(std::move(lambda)) {}

private:
    Life _life;
    void* _target = nullptr;
    const Method* _method = nullptr;
    std::shared_ptr<void> _lambda;  // if that is the target
};

/// A method with its target, on its way into a Callback.
template <auto Method, class T> struct Bound {
    T* target;
};
/// On<&LampSwitch::OnClick>(this): what every subscription and delayed call takes.
template <auto Method, class T> Bound<Method, T> On(T* target) { return {target}; }

/// A lambda with the life of its owner, on its way into a Callback.
template <class Lambda> struct BoundLambda {
    Life life;
    Lambda lambda;
};
/// On(this, [this, price] { Buy(price); }): a lambda in a method's place, skipped once its owner is destroyed.
template <class Lambda> BoundLambda<Lambda> On(const Object* owner, Lambda lambda) {
    return {owner->LifeTime(), std::move(lambda)};
}
/// For a lambda that captures nothing that may go before it is called.
template <class Lambda> BoundLambda<Lambda> On(Lambda lambda) { return {Life::Endless(), std::move(lambda)}; }

/// A method of an object, to be called later. It may leave out the last arguments.
template <class... Args> class Callback : public Listener {
public:
    Callback() = default;
    template <auto Method, class T> Callback(Bound<Method, T> to)
        : Listener(to.target->LifeTime(), static_cast<typename MethodTraits<decltype(Method)>::Class*>(to.target),
                   METHOD<Method>) {}
    /// The lambda takes all arguments or none.
    template <class Lambda> requires std::invocable<Lambda&, Args...> || std::invocable<Lambda&>
    Callback(BoundLambda<Lambda> to)
        : Listener(to.life, std::make_shared<Lambda>(std::move(to.lambda)), LAMBDA<Lambda>) {}
    void operator()(Args... args) const { Call<Args...>(std::forward<Args>(args)...); }

private:
    template <auto M> static void CallMethod(void* target, Args... args) {
        using Traits = MethodTraits<decltype(M)>;
        static_assert(Traits::COUNT <= sizeof...(Args), "the method reads more than the callback gives");
        auto& self = *static_cast<typename Traits::Class*>(target);
        if constexpr (Traits::COUNT == sizeof...(Args)) {
            static_cast<void>((self.*M)(std::forward<Args>(args)...));
        } else {
            [&, all = std::forward_as_tuple(std::forward<Args>(args)...)]<std::size_t... I>(std::index_sequence<I...>) {
                static_cast<void>((self.*M)(std::get<I>(all)...));
            }(std::make_index_sequence<Traits::COUNT>{});
        }
    }
    template <class Lambda> static void CallLambda(void* target, Args... args) {
        auto& lambda = *static_cast<Lambda*>(target);
        if constexpr (std::invocable<Lambda&, Args...>) static_cast<void>(lambda(std::forward<Args>(args)...));
        else static_cast<void>(lambda());
    }
    template <class Lambda>
    static inline const Method LAMBDA{FullNameOfType<Lambda>(), reinterpret_cast<void (*)()>(&CallLambda<Lambda>)};
    template <auto M>
    static inline const Method METHOD{PathOfMember<M>(), reinterpret_cast<void (*)()>(&CallMethod<M>)};
};

/// The listeners of one event, whatever its arguments. During a call, an ended subscription is skipped at once, and an
/// added one is called from the next call on.
class Listeners {
public:
    Subscription Add(const Listener& listener);
    void Remove(const Listener& listener);
    bool IsEmpty() const;
    template <class... Args> void Raise(Args... args) {
        const auto now = Active();
        if (!now) return;
        for (const Entry& entry : *now)
            if (entry.subscription.IsActive()) entry.listener.Call<Args...>(args...);
    }

private:
    struct Entry {
        Listener listener;
        Subscription subscription;
    };
    using List = std::vector<Entry>;
    std::shared_ptr<const List> Active();
    List& Change();
    std::shared_ptr<List> _list;  // none: empty
    std::size_t _removed = 0;     // since the ended entries were last erased
};

/// Calls the listeners that it had when it was raised, in the order in which they were added. A failure is logged, and
/// the others are called all the same.
template <class... Args> class Event {
public:
    Subscription Add(const Callback<Args...>& listener) { return _listeners.Add(listener); }
    /// Replaces an earlier subscription of the same method.
    Subscription AddOnce(const Callback<Args...>& listener) {
        Remove(listener);
        return Add(listener);
    }
    /// Ends the first subscription of the method, for callers without its handle.
    void Remove(const Callback<Args...>& listener) { _listeners.Remove(listener); }
    bool HasListeners() const { return !_listeners.IsEmpty(); }
    void Clear() { _listeners = {}; }
    void Raise(Args... args) { _listeners.Raise<Args...>(std::forward<Args>(args)...); }

private:
    Listeners _listeners;
};

}  // namespace engine
