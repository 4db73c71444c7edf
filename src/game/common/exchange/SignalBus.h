#pragma once
#include "engine/Engine.h"

/// Delivers signals to their current listeners, before `Fire` returns. Every signal type must be declared first.
class SignalBus : public engine::Service {
public:
    template <class... Signals> void Declare() { (_declared.try_emplace(engine::IdOf<Signals>()), ...); }

    /// `Fire` and `Subscribe` throw for a signal that is not declared.
    template <class Signal> void Fire(const Signal& signal = {}) {
        ListenersOf<Signal>().template Raise<const Signal&>(signal);
    }
    template <class Signal> engine::Subscription Subscribe(const engine::Callback<const Signal&>& handler) {
        return ListenersOf<Signal>().Add(handler);
    }

    /// Does nothing for a signal that is not declared.
    template <class Signal> void TryFire(const Signal& signal = {}) {
        if (_declared.contains(engine::IdOf<Signal>())) Fire(signal);
    }

private:
    template <class Signal> engine::Listeners& ListenersOf() {
        auto found = _declared.find(engine::IdOf<Signal>());
        if (found == _declared.end())
            engine::ThrowMissing(fmt::format("declared signal {}", engine::NameOfType<Signal>()));
        return found->second;
    }
    std::unordered_map<engine::TypeId, engine::Listeners> _declared;
};
