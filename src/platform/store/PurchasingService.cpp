/*
 * Translates between the game's product ids and the store's, passing requests to the store adapter
 * and its reports to the listener. The store has to be registered before products are added, and
 * both before Start. The store's first product answer decides whether the listener hears of
 * success or failure; paid purchases then reach it with a receipt.
 */
#include "platform/store/PurchasingService.h"

namespace platform {

using engine::Json;

void PurchasingService::RegisterStore(std::string name, engine::Ref<IStore> store) {
    _storeName = std::move(name);
    _store = store;
}

void PurchasingService::AddProduct(const std::string& id, ProductKind kind,
                                   const std::map<std::string, std::string>& storeIds) {
    // The id is chosen here once, by the store's name at this moment; registering a store later
    // does not change products already added.
    const std::string storeId = storeIds.contains(_storeName) ? storeIds.at(_storeName) : id;
    _definitions.push_back({id, storeId, kind});
    _products.push_back({.availableToPurchase = false, .id = id, .storeSpecificId = storeId});
}

void PurchasingService::Start(engine::Ref<IStoreListener> listener) {
    _listener = listener;
    if (!_store) return _listener->OnInitializeFailed(InitializationFailureReason::PurchasingUnavailable, {});
    _store->Initialize(*this);
    _store->RetrieveProducts(_definitions);
}

std::optional<StoreProduct> PurchasingService::FindProduct(std::string_view id) const {
    const auto found = std::ranges::find(_products, id, &StoreProduct::id);
    return found == _products.end() ? std::nullopt : std::optional(*found);
}

const ProductDefinition& PurchasingService::DefinitionOf(std::string_view id) const {
    // For an unknown id the search yields the end, so the index equals the size and at() throws
    // std::out_of_range.
    return _definitions.at(
        std::size_t(std::ranges::find(_definitions, id, &ProductDefinition::id) - _definitions.begin()));
}

/// An old purchase may name a product that the game no longer lists.
StoreProduct PurchasingService::ProductInStore(const std::string& storeSpecificId) const {
    const auto found = std::ranges::find(_products, storeSpecificId, &StoreProduct::storeSpecificId);
    if (found != _products.end()) return *found;
    return {.availableToPurchase = false, .id = storeSpecificId, .storeSpecificId = storeSpecificId};
}

void PurchasingService::InitiatePurchase(std::string_view id) { _store->Purchase(DefinitionOf(id), ""); }

void PurchasingService::ConfirmPendingPurchase(const StoreProduct& product) {
    // A purchase may name a product that is no longer listed. It has no definition, and
    // DefinitionOf would throw, so the store is not told.
    if (FindProduct(product.id)) _store->FinishTransaction(DefinitionOf(product.id), product.transactionID);
}

void PurchasingService::ReportPurchasesAgain() {
    // Without this, OnPurchaseSucceeded would drop the purchases that the store reports again
    // after its product answer.
    _reportedTransactions.clear();
    _store->RetrieveProducts(_definitions);
}

void PurchasingService::OnProductsRetrieved(const std::vector<StoreProduct>& products) {
    for (StoreProduct offered : products) {
        const auto known = std::ranges::find(_products, offered.storeSpecificId, &StoreProduct::storeSpecificId);
        if (known == _products.end()) continue;
        // The store's entry replaces the known one as a whole, so the game's id has to be carried
        // over first. Products that the answer omits keep their former entry.
        offered.id = known->id;
        *known = std::move(offered);
    }
    // Later answers, such as those ReportPurchasesAgain causes, only refresh the list; the
    // listener is initialized once.
    if (std::exchange(_hasAnswered, true)) return;
    if (std::ranges::any_of(_products, &StoreProduct::availableToPurchase)) _listener->OnInitialized(*this);
    else _listener->OnInitializeFailed(InitializationFailureReason::NoProductsAvailable, "The store lists none");
}

void PurchasingService::OnPurchaseSucceeded(const std::string& storeSpecificId, const std::string& receipt,
                                            const std::string& transactionId) {
    // The store may report an open purchase repeatedly; insert() tells whether the transaction id
    // is new.
    if (!_reportedTransactions.insert(transactionId).second) return;
    StoreProduct product = ProductInStore(storeSpecificId);
    product.transactionID = transactionId;
    product.receipt =
        Json::Object({{"Store", _storeName}, {"TransactionID", transactionId}, {"Payload", receipt}}).ToText();
    _listener->ProcessPurchase(product);
}

void PurchasingService::OnPurchaseFailed(const std::string& storeSpecificId, PurchaseFailureReason reason,
                                         const std::string& message) {
    engine::LogInfo("The purchase of {} has ended: {}", storeSpecificId, message);
    _listener->OnPurchaseFailed(ProductInStore(storeSpecificId), reason);
}

}  // namespace platform
