/*
 * Takes a purchase from the click to its outcome. InitializePurchasing waits for the server data,
 * connects the validator and starts the store with the catalogue's products. BuyProductId records
 * the single pending purchase in _order, starts the payment and waits. The store answers through
 * ProcessPurchase, which passes the payment to the validator, or through OnPurchaseFailed; the
 * validator answers through OnApproved or OnDeclined. Each outcome calls EndOrder, which releases
 * the waiting BuyProductId if the product matches.
 */
#include "game/features/hangar/bank/IapManager.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/Log.h"
#include "game/features/analytics/AppsFlyerImpl.h"
#include "game/features/hangar/bank/purchases/ExternalRedirectService.h"
#include "game/features/hangar/bank/purchases/IapBillValidator.h"
#include "game/features/hangar/bank/purchases/RuStoreNV.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IAlerts.h"

using namespace Novaru::SubCore::Iap;
using engine::On;
using Novaru::Core::Analysis::Log;
using platform::InitializationFailureReason;
using platform::PurchaseFailureReason;
using platform::StoreProduct;

COMPONENT(IapManager);

namespace {

constexpr double SECOND_SAVE_DELAY = 1;

void Inform(std::string_view key) {
    IAlerts::Current().ShowMessage(Novaru::MessageBox::MessageBoxType::Info, Localizer::Instance->GetText(key));
}

void Refuse(std::string_view error) {
    Log::Error(error, true);
    Inform("lblStoreUnavailable");
}

}  // namespace

// ---- starting the store

void IapManager::OnWake() {
    // Only the first instance registers itself and starts the store; a later one stays idle.
    if (Instance) return;
    Instance = this;
    IProductStore::Current = this;
    InitializePurchasing();
}

engine::Flow IapManager::InitializePurchasing() {
    // The catalogue read below comes with the server data. Until then _iapValidator is null, which
    // SettlePayments has to allow for.
    co_await engine::Until([this] { return _gameData->ServerDataReceived(); });
    _iapValidator = Owner().Get<IapBillValidator>();
    // The handlers are added before the store starts, so a payment that it reports straight away
    // already has someone to receive the verdict.
    _iapValidator->OnPurchaseValidatedEvent.Add(On<&IapManager::OnApproved>(this));
    _iapValidator->OnPurchaseDeclinedEvent.Add(On<&IapManager::OnDeclined>(this));
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::AccountChangedMessage>().Subscribe(
        On<&IapManager::OnAccountChanged>(this));

    NovaruPurchasingModule::Configure(*_purchasing);
    for (const auto& [id, product] : _gameData->productCatalog) {
        std::map<std::string, std::string> storeIds;
        if (product.Aliases.contains(CurrentStore()))
            storeIds.emplace(RuStoreNV::NAME, product.Aliases.at(CurrentStore()));
        _purchasing->AddProduct(product.ID, platform::ProductKind(product.IAPProductType), storeIds);
    }
    _purchasing->Start(this);
}

/// Paid purchases of the previous account stay with the store, which reports them again when that account returns.
void IapManager::OnAccountChanged() {
    // Completing the order as not approved releases the waiting BuyProductId; otherwise _order
    // would go on blocking purchases for the new account. The validator restarts before the store
    // is asked to report, so the repeated purchases reach it in its new state.
    if (_order) EndOrder(_order->productId, false);
    _iapValidator->Restart();
    if (_storeController) _storeController->ReportPurchasesAgain();
}

void IapManager::OnInitialized(platform::PurchasingService& controller) {
    Log::Info(this, "OnInitialized: PASS");
    _storeController = &controller;
    BecomeReady();
}

void IapManager::OnInitializeFailed(InitializationFailureReason reason, const std::optional<std::string>& message) {
    // Having no products counts as ready, so callbacks waiting in WhenReady still run.
    // _storeController stays null, however, so ready here does not mean that something can be
    // bought. Other failures are only logged and leave _isReady false.
    if (reason == InitializationFailureReason::NoProductsAvailable) {
        Log::Warning(this, "[IAP] No products available – skipping IAP." + (message ? " (" + *message + ")" : ""));
        return BecomeReady();
    }
    const std::string error = fmt::format("OnInitializeFailed InitializationFailureReason:{0}", engine::NameOf(reason));
    Log::Error(message ? error + " | message:" + *message : error, message.has_value());
}

void IapManager::BecomeReady() {
    // Set before the event, so a callback that calls WhenReady again is invoked at once instead of
    // being added to an event already under way.
    _isReady = true;
    OnReady.Raise();
}

void IapManager::WhenReady(const engine::Callback<>& callback) {
    if (_isReady) callback();
    else OnReady.Add(callback);
}

// ---- buying

bool IapManager::IsRedirected() const { return _externalRedirectService->NeedToRedirectToPersonalAccountShop(); }

// The order of the checks matters. Redirection comes first because it needs no store, and
// IsInitialized must precede IsAvailableToPurchase, which dereferences the store's controller.
engine::Task<bool> IapManager::BuyProductId(std::string productId) {
    if (IsRedirected()) {
        _externalRedirectService->RedirectToAccountShop(productId);
        co_return true;
    }
    if (!IsInitialized()) {
        Refuse("BuyProductID FAIL. Not initialized.");
        co_return false;
    }
    if (!IsAvailableToPurchase(productId)) {
        Refuse("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
        co_return false;
    }
    if (_order) {
        Log::Debug(this, "Other purchase is not completed");
        Inform("lblPurchasePending");
        co_return false;
    }
    // Keeps its own handle to the result, because EndOrder resets _order, possibly before
    // InitiatePurchase has returned. The order has to exist before the store is called, or an
    // immediate answer would find nothing to complete.
    engine::Completion<bool> isApproved = _order.emplace(productId).isApproved;
    Log::Info(this, fmt::format("Purchasing product asychronously: '{0}'", productId));
    _storeController->InitiatePurchase(productId);
    co_return co_await isApproved;
}

engine::Task<bool> IapManager::SettlePayments() {
    if (!_iapValidator) co_return true;
    const bool isSettled = co_await _iapValidator->Settle();
    // An order still open after the validations has no known outcome, so the payments do not count
    // as settled.
    co_return isSettled && !IsProcessContinous();
}

void IapManager::ProcessPurchase(const StoreProduct& product) {
    Log::Info(this, "ProcessPurchase: Product: '" + product.storeSpecificId + "'");
    _iapValidator->OnPurchasedCallback(product);
}

/// Completes the pending order. Returns false if it is not for this product, as with a payment from an earlier run.
bool IapManager::EndOrder(const std::string& productId, bool isApproved) {
    if (!_order || _order->productId != productId) return false;
    _order->isApproved.Set(isApproved);
    _order.reset();
    return true;
}

void IapManager::OnPurchaseFailed(const StoreProduct& product, PurchaseFailureReason reason) {
    // EndOrder clears the order, so its answer is kept for the message below. The failure of a
    // purchase not pending here is logged and tracked without disturbing the player, and so is the
    // player's own cancellation.
    const bool wasOrdered = EndOrder(product.id, false);
    const std::string name(engine::NameOf(reason));
    Log::Error(
        fmt::format("OnPurchaseFailed: FAIL. Product: '{}', PurchaseFailureReason: {}", product.storeSpecificId, name));
    Track("purchase_failed", product, "af_price", {{"reason", name}});
    if (wasOrdered && reason != PurchaseFailureReason::UserCancelled) Inform("lblPurchaseFailed");
}

void IapManager::OnApproved(const IapPayment& payment) {
    const StoreProduct& product = payment.Product;
    EndOrder(product.id, true);
    // Payments are confirmed only after a verdict, here or in OnDeclined. One that is still being
    // validated stays pending with the store and can be reported again.
    _purchasing->ConfirmPendingPurchase(product);
    Log::Info(this, "Purchase OK: " + product.id);
    Log::Info(this, product.localizedTitle + " has been purchased.");
    if (_gameData->adsFreeDaysQuantity > 0) _gameData->adsFree = true;
    InvokableSaveToServer();
    OnPurchased.Raise(payment);

    Track("af_purchase", product, "af_revenue");
    SignalManager::Bus->TryFire(InAppPuchasedSignal{AnalyticsItemParameters()
                                                        .SetTransactionID(product.transactionID)
                                                        .SetSKU(product.id)
                                                        .SetName(product.localizedTitle)
                                                        .SetProductID(product.id)
                                                        .SetQuantity(1)
                                                        .SetPrice(product.localizedPrice)
                                                        .SetCurrencyCode(product.isoCurrencyCode)});
    // Saves again after the OnPurchased listeners and the signal have had their turn. Either save
    // is skipped during a battle.
    engine::CallLater(On<&IapManager::InvokableSaveToServer>(this), SECOND_SAVE_DELAY);
}

void IapManager::OnDeclined(const IapPayment& payment) {
    const bool wasOrdered = EndOrder(payment.Product.id, false);
    // A declined payment is confirmed too, which closes it with the store.
    _purchasing->ConfirmPendingPurchase(payment.Product);
    Log::Error("Purchase failed: " + payment.Product.id);
    Track("purchase_not_validated", payment.Product, "af_price");
    engine::CallLater(On<&IapManager::InvokableSaveToServer>(this), SECOND_SAVE_DELAY);
    if (wasOrdered) Inform("lblPurchaseDeclined");
}

void IapManager::Track(std::string_view event, const StoreProduct& product, const char* priceKey,
                       std::map<std::string, std::string> values) {
    // Inserting does not overwrite, so a value passed by the caller wins over a standard one with
    // the same key. Only an approved purchase uses af_revenue as its price key; the others use
    // af_price, which keeps them out of the revenue.
    values.insert({{priceKey, fmt::format("{}", product.localizedPrice)},
                   {"af_currency", product.isoCurrencyCode},
                   {"af_quantity", "1"},
                   {"af_content_id", product.id}});
    AppsFlyerImpl::TrackRichEvent(event, values);
}

/// A battle allows no save; the hangar saves after it.
void IapManager::InvokableSaveToServer() {
    if (!_gameData->InBattle()) _profileInfo->SaveToServer();
}
