#pragma once
#include <set>

#include "engine/Engine.h"
#include "platform/StoreController.h"

namespace platform {

NAMED_ENUM(InitializationFailureReason, int, PurchasingUnavailable, NoProductsAvailable, AppNotKnown);
NAMED_ENUM(PurchaseFailureReason, int, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable,
           SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown);
NAMED_ENUM(ProductKind, int, Consumable, NonConsumable, Subscription);

/// A product that the game wants to sell.
struct ProductDefinition {
    std::string id, storeSpecificId;
    ProductKind kind = ProductKind::Consumable;
};

/// Receives the reports of a store adapter, in which products have their ids in the store.
class IStoreCallback {
public:
    virtual void OnProductsRetrieved(const std::vector<StoreProduct>& products) = 0;
    virtual void OnPurchaseSucceeded(const std::string& storeSpecificId, const std::string& receipt,
                                     const std::string& transactionId) = 0;
    virtual void OnPurchaseFailed(const std::string& storeSpecificId, PurchaseFailureReason reason,
                                  const std::string& message) = 0;

protected:
    ~IStoreCallback() = default;
};

/// Adapts one store to the purchasing service.
class IStore {
public:
    virtual void Initialize(IStoreCallback& callback) = 0;
    /// The answer is followed by the buyer's paid purchases that are still open.
    virtual void RetrieveProducts(const std::vector<ProductDefinition>& definitions) = 0;
    virtual void Purchase(const ProductDefinition& definition, const std::string& developerPayload) = 0;
    virtual void FinishTransaction(const ProductDefinition& definition, const std::string& transactionId) = 0;

protected:
    ~IStore() = default;
};

class PurchasingService;

/// The game's side of the purchasing service.
class IStoreListener {
public:
    virtual void OnInitialized(PurchasingService& controller) = 0;
    virtual void OnInitializeFailed(InitializationFailureReason reason, const std::optional<std::string>& message) = 0;
    /// The purchase stays open until ConfirmPendingPurchase is called.
    virtual void ProcessPurchase(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) = 0;

protected:
    ~IStoreListener() = default;
};

/// Sells the game's products through a store adapter: keeps the product list, and reports each transaction once.
class PurchasingService : public engine::Service, public StoreController, public IStoreCallback {
public:
    void RegisterStore(std::string name, engine::Ref<IStore> store);
    /// `storeIds` holds the product's ids by the name of their store; without one it is sold under its own id.
    void AddProduct(const std::string& id, ProductKind kind, const std::map<std::string, std::string>& storeIds);
    void Start(engine::Ref<IStoreListener> listener);

    std::optional<StoreProduct> FindProduct(std::string_view id) const override;
    void InitiatePurchase(std::string_view id);
    void ConfirmPendingPurchase(const StoreProduct& product);
    /// Called when another player has logged in: reports all his purchases that are paid but not confirmed, even if
    /// they were reported before.
    void ReportPurchasesAgain();

    void OnProductsRetrieved(const std::vector<StoreProduct>& products) override;
    void OnPurchaseSucceeded(const std::string& storeSpecificId, const std::string& receipt,
                             const std::string& transactionId) override;
    void OnPurchaseFailed(const std::string& storeSpecificId, PurchaseFailureReason reason,
                          const std::string& message) override;

private:
    const ProductDefinition& DefinitionOf(std::string_view id) const;
    StoreProduct ProductInStore(const std::string& storeSpecificId) const;

    std::string _storeName;
    engine::Ref<IStore> _store;
    engine::Ref<IStoreListener> _listener;
    std::vector<ProductDefinition> _definitions;
    std::vector<StoreProduct> _products;
    std::set<std::string> _reportedTransactions;
    bool _hasAnswered = false;
};

}  // namespace platform
