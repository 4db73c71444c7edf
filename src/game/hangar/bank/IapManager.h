#pragma once
#include "engine/Engine.h"

/// Buys the store's products for real money.
class IapManager : public engine::Component {
public:
    static inline engine::Ref<IapManager> Instance;
    /// The store has reported that it is ready.
    static bool IsInitialized() { return Instance && Instance->IsStoreReady(); }

    /// False also for a product that the store does not know.
    virtual bool IsAvailableToPurchase(std::string_view productId) const = 0;

protected:
    virtual bool IsStoreReady() const = 0;
};
