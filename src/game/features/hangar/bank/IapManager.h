#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/bank/purchases/IapPayment.h"
#include "game/state/catalogue/products/IProductStore.h"
#include "game/state/catalogue/products/Store.h"
#include "platform/store/PurchasingService.h"

class ExternalRedirectService;
class GameData;
class ProfileInfo;
namespace Novaru::SubCore::Iap {
class IapBillValidator;
}

/// Sells the catalogue's products through the store, one at a time. A purchase counts once the game server approves it.
class IapManager : public engine::Component, public IProductStore, public platform::IStoreListener {
public:
    using IapPayment = Novaru::SubCore::Iap::IapPayment;
    static constexpr auto CurrentStore() { return Novaru::Core::Enums::Store::RuStore; }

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

    /// Invokes the callback at once if the store is ready or has reported that it has no products, otherwise with
    /// OnReady.
    void WhenReady(const engine::Callback<>& callback);
    /// Whether purchases are made on the account site. The game then never learns whether the player has paid.
    bool IsRedirected() const;
    /// Whether the payment has been approved; true at once if purchases are redirected. Failures are shown.
    engine::Task<bool> BuyProductId(std::string productId);
    /// Whether a purchase is pending. No other purchase can begin before its outcome is known.
    bool IsProcessContinous() const { return _order.has_value(); }
    /// Waits for the pending validations, and returns whether everything that the player has paid for has been
    /// delivered.
    engine::Task<bool> SettlePayments();

    void OnInitialized(platform::PurchasingService& controller) override;
    void OnInitializeFailed(platform::InitializationFailureReason reason,
                            const std::optional<std::string>& message) override;
    void ProcessPurchase(const platform::StoreProduct& product) override;
    void OnPurchaseFailed(const platform::StoreProduct& product, platform::PurchaseFailureReason reason) override;

    engine::Event<> OnReady, OnDestroyEvent;
    engine::Event<const IapPayment&> OnPurchased;

protected:
    void OnWake() override;
    void OnDestroyed() override { OnDestroyEvent.Raise(); }
    /// The store's controller; null until the store is ready.
    virtual const platform::StoreController* ReadyStore() const { return _storeController.Get(); }

private:
    /// The purchase that the player has begun and that has no outcome yet.
    struct Order {
        std::string productId;
        engine::Completion<bool> isApproved = {};
    };

    engine::Flow InitializePurchasing();
    void OnAccountChanged();
    void BecomeReady();
    bool EndOrder(const std::string& productId, bool isApproved);
    void OnApproved(const IapPayment& payment);
    void OnDeclined(const IapPayment& payment);
    void Track(std::string_view event, const platform::StoreProduct& product, const char* priceKey,
               std::map<std::string, std::string> values = {});
    void InvokableSaveToServer();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ExternalRedirectService> _externalRedirectService;
    engine::Inject<platform::PurchasingService> _purchasing;
    engine::Ref<Novaru::SubCore::Iap::IapBillValidator> _iapValidator;
    engine::Ref<platform::PurchasingService> _storeController;
    std::optional<Order> _order;
    bool _isReady = false;
};
