/*
 * Validates RuStore purchases in two stages: first the game server judges the token, then the
 * billing client is asked. An approved purchase is confirmed with the client, and for a refused
 * one the client tells whether it is still being paid. Every path must end in
 * CompleteValidationWithState or EnqueuePaymentValidation, since otherwise the base scheduler
 * stays busy and takes no further payment.
 */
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
    // A receipt that cannot be parsed becomes an empty value and thus an empty token, so it is
    // declined below without a request.
    const engine::Json receipt = engine::Json::TryParse(Payment().Receipt).value_or(engine::Json());
    const std::string payload = receipt["Payload"].StringOr("");
    if (payload.empty()) return CompleteValidationWithState(Declined);
    // This is the class's own route, which hides the constant of the same name in the base.
    Send(NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, std::string(VALIDATION_ROUTE))
             .AddField("itemId", Payment().Product.storeSpecificId)
             .AddField("purchaseToken", payload));
}

/// Returns the store's first answer. A repeated one is ignored, so that it cannot decide about the next payment.
template <class T>
engine::Task<BillingClient::Result<T>> IapSchedulerRuStore::AskStore(Request<T> request, std::string purchaseId) {
    // The callback holds its own copy, so an answer that comes after this coroutine has ended does
    // not touch its locals.
    engine::Completion<Result<T>> first;
    ((*_billing).*request)(purchaseId, engine::On([first](const Result<T>& answer) mutable { first.Set(answer); }));
    co_return co_await first;
}

engine::Flow IapSchedulerRuStore::RequestFinished(engine::Json answer) {
    // Copied, because the current payment is given up when validation completes.
    const std::string purchaseId = Payment().Product.transactionID;
    if (CollectionExtensions::ExtractOrDefault<int>(answer, "payment") == 1) {
        const auto confirmation = co_await AskStore(&BillingClient::ConfirmPurchase, purchaseId);
        if (!confirmation) LogValidationError("ConfirmPurchase", confirmation.error());
        // The server's approval alone is not enough: if the confirmation fails, the payment counts
        // as declined.
        co_return CompleteValidationWithState(confirmation ? Approved : Declined);
    }
    const auto purchase = co_await AskStore(&BillingClient::GetPurchaseInfo, purchaseId);
    if (!purchase) LogValidationError("GetPurchaseStateAsync", purchase.error());
    // A failed query leaves the state empty, which leads to a decline like any state other than
    // INVOICE_CREATED.
    const std::optional<PurchaseState> state = purchase ? purchase->state : std::nullopt;
    // This counts as a failed try, so a running Settle returns false and does not wait for the
    // buyer.
    if (state == PurchaseState::INVOICE_CREATED) co_return EnqueuePaymentValidation();  // it is still being paid

    const std::string name = state ? std::string(engine::NameOf(*state)) : "";
    Log::Warning(this, fmt::format("RuStoreNV Validation process Declined, purchaseState: {0}", name));
    CompleteValidationWithState(Declined);
}
