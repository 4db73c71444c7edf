#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/products/IProductStore.h"
#include "platform/StoreController.h"

/// Buys the store's products for real money.
class IapManager : public engine::Component, public IProductStore {
public:
    static inline engine::Ref<IapManager> Instance;
    /// Whether the store has reported that it is ready.
    static bool IsInitialized() { return Instance && Instance->ReadyStore(); }
    /// The store's controller; valid only once IsInitialized is true.
    static const platform::StoreController& StoreController() { return *Instance->ReadyStore(); }

    /// Whether the product can be bought now; false for a product that the store does not know.
    bool IsAvailableToPurchase(std::string_view productId) const {
        const auto product = ReadyStore()->FindProduct(productId);
        return product && product->availableToPurchase;
    }
    bool IsOnSale(std::string_view productId) const override {
        return ReadyStore() && IsAvailableToPurchase(productId);
    }

protected:
    void OnWake() override {
        Instance = this;
        IProductStore::Current = this;
    }
    /// The store's controller; null until the store is ready.
    virtual const platform::StoreController* ReadyStore() const = 0;
};
