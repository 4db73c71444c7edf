#pragma once
#include "game/common/exchange/SignalBus.h"
#include "game/common/exchange/Signals.h"

/// Gives static access to the signal bus: `SignalManager::Bus->TryFire(ServerChoosedSignal{});`.
class SignalManager : public engine::Service {
public:
    static inline engine::Ref<SignalBus> Bus;

    explicit SignalManager(SignalBus& bus) { Bus = &bus; }
    /// Binds the bus and its manager, and declares all signals.
    static void Install(engine::Context& context);
};
