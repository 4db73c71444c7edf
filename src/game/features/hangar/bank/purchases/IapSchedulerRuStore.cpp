#include "game/features/hangar/bank/purchases/IapSchedulerRuStore.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::SubCore::Iap;
using namespace platform;
using Novaru::Core::Analysis::Log;
using enum IapPayment::ValidateState;

COMPONENT(IapSchedulerRuStore);

namespace {

void LogValidationError(std::string_view operation, const BillingError& error) {
    Log::Error(fmt::format("RuStoreNV {} error: {}, {}", operation, error.name, error.description), true);
}

}  // namespace

void IapSchedulerRuStore::PrepareRequest() {
    const engine::Json receipt = engine::Json::TryParse(Payment().Receipt).value_or(engine::Json());
    const std::string payload = receipt["Payload"].StringOr("");
    if (payload.empty()) return CompleteValidationWithState(Declined);
    Send(NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::string(VALIDATION_ROUTE))
             .AddField("itemId", Payment().Product.storeSpecificId)
             .AddField("purchaseToken", payload));
}

/// A repeated answer of the billing client must not decide about the next payment.
template <class T>
BillingClient::Answer<T> IapSchedulerRuStore::Once(void (IapSchedulerRuStore::*handler)(const Result<T>&)) {
    return engine::On(this, [this, handler, isAnswered = false](const Result<T>& result) mutable {
        if (!std::exchange(isAnswered, true)) (this->*handler)(result);
    });
}

void IapSchedulerRuStore::RequestFinished(const engine::Json& answer) {
    const std::string purchaseId = Payment().Product.transactionID;
    if (CollectionExtensions::ExtractOrDefault<int>(answer, "payment") == 1)
        _billing->ConfirmPurchase(purchaseId, Once<std::monostate>(&IapSchedulerRuStore::OnConfirmed));
    else _billing->GetPurchaseInfo(purchaseId, Once<BillingPurchase>(&IapSchedulerRuStore::OnPurchaseInfo));
}

void IapSchedulerRuStore::OnConfirmed(const Result<std::monostate>& result) {
    if (!result) LogValidationError("ConfirmPurchase", result.error());
    CompleteValidationWithState(result ? Approved : Declined);
}

void IapSchedulerRuStore::OnPurchaseInfo(const Result<BillingPurchase>& purchase) {
    if (!purchase) LogValidationError("GetPurchaseStateAsync", purchase.error());
    const std::optional<PurchaseState> state = purchase ? purchase->state : std::nullopt;
    if (state == PurchaseState::INVOICE_CREATED) return EnqueuePaymentValidation();  // it is still being paid

    const std::string name = state ? std::string(engine::NameOf(*state)) : "";
    Log::Warning(this, fmt::format("RuStoreNV Validation process Declined, purchaseState: {0}", name));
    CompleteValidationWithState(Declined);
}
