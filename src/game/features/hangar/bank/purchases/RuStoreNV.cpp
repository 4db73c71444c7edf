/*
 * Adapts the RuStore billing client to the purchasing service: products and purchases are
 * requested from the client, and the answers go to the store callback. A payment's result normally
 * arrives through OnPaymentResult. If the game regains focus while a purchase is still open, a
 * delayed check fetches the list of purchases and settles them from their states. The cancel token
 * keeps such a check from acting once a newer purchase, a result or a release has overtaken it.
 */
#include "game/features/hangar/bank/purchases/RuStoreNV.h"

#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/IapManager.h"

using namespace platform;
using engine::On;
using Novaru::Core::Analysis::Log;

namespace {

void LogBillingError(std::string_view operation, const BillingError& error) {
    Log::Error(fmt::format("RuStoreNV {} error: {}, {}", operation, error.name, error.description));
}

std::string Describe(const BillingPurchase& purchase) {
    // value() throws without a state, so callers first compare the state with a named one, which
    // an empty state never equals.
    return fmt::format("{}, {}", purchase.productId, engine::NameOf(purchase.state.value()));
}

}  // namespace

void Novaru::SubCore::Iap::NovaruPurchasingModule::Configure(PurchasingService& purchasing) {
    purchasing.RegisterStore(std::string(RuStoreNV::NAME), &engine::Runtime::Current().services.Create<RuStoreNV>());
}

void RuStoreNV::Initialize(IStoreCallback& callback) {
    if (!_billing->IsInitialized()) _billing->Init();
    // Only the address is kept, so the callback has to outlive its use here.
    _callback = &callback;
    // Clears what an earlier call subscribed; otherwise a second Initialize would make each change
    // of focus count twice.
    Release();
    _subscriptions.Add(engine::Runtime::Current().onFocus.Add(On<&RuStoreNV::OnFocus>(this)));
    _subscriptions.Add(IapManager::Instance->OnDestroyEvent.Add(On<&RuStoreNV::Release>(this)));
}

void RuStoreNV::Release() {
    _subscriptions.Clear();
    // Checks that are already under way hold a token; cancelling makes them drop the list when it
    // arrives.
    _cts.Cancel();
}

// ---- products

void RuStoreNV::RetrieveProducts(const std::vector<ProductDefinition>& definitions) {
    if (!_billing->IsInitialized())
        return Log::Error(engine::Format("RuStoreNV RuStoreBillingClient IsInitialized: {0}", false));
    std::vector<std::string> ids;
    ids.reserve(definitions.size());
    for (const ProductDefinition& definition : definitions) ids.push_back(definition.storeSpecificId);
    _billing->GetProducts(std::move(ids), On<&RuStoreNV::OnProducts>(this));
}

void RuStoreNV::OnProducts(const Result<std::vector<BillingProduct>>& products) {
    if (!products) return LogBillingError("GetProductsInStore", products.error());
    std::vector<StoreProduct> descriptions;
    for (const BillingProduct& product : *products) {
        // One product without a price ends the whole retrieval: the callback gets no list, not
        // even of the products before it.
        if (!product.price) return LogBillingError("GetProductsInStore", {"NoPrice", product.productId});
        // The client's price is in hundredths: 14950 becomes 149.5. The divisor is a
        // floating-point number, so the fraction is kept.
        descriptions.push_back({.localizedPriceString = product.priceLabel,
                                .localizedPrice = *product.price / 100.,
                                .isoCurrencyCode = product.currency,
                                .localizedTitle = product.title,
                                .localizedDescription = product.description,
                                .storeSpecificId = product.productId});
    }
    _callback->OnProductsRetrieved(descriptions);
    ConfirmPaidPurchasesAsync();
}

// ---- buying

void RuStoreNV::Purchase(const ProductDefinition& definition, const std::string& developerPayload) {
    // A check left from an earlier purchase would find the flag below set again. Its cancelled
    // token is what stops it from judging the new purchase.
    _cts.Cancel();
    _isPurchaseInProcess = true;
    // The id is captured by value, because the answer can come after the definition is gone, and
    // failures are reported under it.
    const auto onResult = [this, id = definition.storeSpecificId](const Result<PaymentResult>& result) {
        OnPaymentResult(id, result);
    };
    _billing->PurchaseProduct(definition.storeSpecificId, 1, developerPayload, On(this, onResult));
}

void RuStoreNV::OnPaymentResult(const std::string& storeSpecificId, const Result<PaymentResult>& result) {
    using enum PaymentResult::Kind;
    if (!result) {
        LogBillingError("PurchaseProduct", result.error());
        return _callback->OnPurchaseFailed(storeSpecificId, PurchaseFailureReason::Unknown, result.error().description);
    }
    // The result has come, so a check that was started on focus has nothing left to decide.
    _cts.Cancel();
    _isPurchaseInProcess = false;
    if (result->kind == Success)
        _callback->OnPurchaseSucceeded(storeSpecificId, result->purchaseToken, result->purchaseId);
    else if (result->kind == Cancelled)
        _callback->OnPurchaseFailed(storeSpecificId, PurchaseFailureReason::UserCancelled, result->purchaseId);
    else if (result->kind == Failure)
        _callback->OnPurchaseFailed(storeSpecificId, PurchaseFailureReason::Unknown,
                                    result->errorCode ? std::to_string(*result->errorCode) : "");
}

// ---- purchases whose result has not come

void RuStoreNV::OnFocus(bool hasFocus) {
    // The token is taken now, before the wait, so that whatever cancels it in the meantime also
    // counts for this check.
    if (hasFocus && _isPurchaseInProcess) CheckPurchasesStatusAsync(_cts.Token());
}

engine::Flow RuStoreNV::CheckPurchasesStatusAsync(engine::CancelToken token) {
    // The constant is in milliseconds, the wait in seconds: 1500 would be 1.5. The wait gives the
    // regular result time to arrive, and the flag is therefore read only afterwards.
    co_await engine::RealSeconds(PURCHASE_CANCELLATION_TIME / 1000.);
    if (_isPurchaseInProcess) WithPurchases(&RuStoreNV::FinalizePurchases, token);
}

void RuStoreNV::WithPurchases(void (RuStoreNV::*handler)(const Purchases&), engine::CancelToken token) {
    _billing->GetPurchases(On(this, [this, handler, token](const Result<Purchases>& purchases) {
        // The token is examined when the list arrives, as the purchase may have been settled since
        // the request. An error is logged even after a cancellation.
        if (!purchases) LogBillingError("GetPurchases", purchases.error());
        else if (!token.IsCancelled()) (this->*handler)(*purchases);
    }));
}

void RuStoreNV::FinalizePurchases(const Purchases& purchases) {
    for (const BillingPurchase& purchase : purchases) {
        // Only unpaid invoices are failed here. Purchases in another state, or with none, are
        // passed over.
        if (purchase.state != PurchaseState::INVOICE_CREATED) continue;
        Log::Warning(this, "RuStoreNV INVOICE_CREATED: " + Describe(purchase));
        _callback->OnPurchaseFailed(purchase.productId, PurchaseFailureReason::PaymentDeclined,
                                    "Canceled by await ruStore callback time");
    }
    ConfirmPaidPurchasesAsync();
}

void RuStoreNV::ReportPaidPurchases(const Purchases& purchases) {
    for (const BillingPurchase& purchase : purchases) {
        // These have been paid, but their result may never have reached the game. They are
        // reported with the same three values as a success in OnPaymentResult, so the callback can
        // treat both alike.
        if (purchase.state != PurchaseState::PAID) continue;
        Log::Warning(this, "RuStoreNV purchased not confirmed: " + Describe(purchase));
        _callback->OnPurchaseSucceeded(purchase.productId, purchase.purchaseToken, purchase.purchaseId);
    }
}
