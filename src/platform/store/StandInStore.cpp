/*
 * Acts as a store whose operations, apart from Init, share one course: Begin applies the
 * configured fault, the body does the work, and Reply delivers the answer in a later frame. A
 * purchase starts in _onSheet, moves to the buyer's file when the player pays, and leaves the file
 * when it is confirmed. Only one purchase can be on the sheet at a time.
 */
#include "platform/store/StandInStore.h"

#include "engine/crypto/Digest.h"
#include "platform/store/PaidPurchases.h"
#include "platform/store/StandInToken.h"
#include "platform/store/StoreSheet.h"

namespace platform {

namespace {

constexpr std::size_t PURCHASE_ID_BYTES = 8;
constexpr int CANNOT_WRITE = 500;

std::unexpected<BillingError> Failure(std::string description) {
    return std::unexpected(BillingError{"StandInError", std::move(description)});
}

}  // namespace

// ---- answering, and misbehaving on request

std::string StandInStore::FaultOf(std::string_view operation) const {
    return (*_settings)["store"]["faults"][operation].StringOr("");
}

/// Whether the operation is carried out.
template <class T> bool StandInStore::Begin(std::string_view operation, const Answer<T>& answer) {
    // "fail" is answered here and "hang" gets no answer; both stop the operation. "lose" and
    // "twice" let it run and take effect in Reply, so the work is done even if the caller never
    // hears of it.
    const std::string fault = FaultOf(operation);
    if (!fault.empty()) engine::LogInfo("The stand-in store's {} is set to {}", operation, fault);
    if (fault == "fail") Reply(operation, answer, Failure("Set to fail"));
    return fault != "fail" && fault != "hang";
}

// The result's type takes no part in deduction: T comes from the answer alone, which lets callers
// pass a plain value or a Failure and have it converted to Result<T>.
template <class T>
void StandInStore::Reply(std::string_view operation, Answer<T> answer, std::type_identity_t<Result<T>> result) {
    const std::string fault = FaultOf(operation);
    if (fault == "lose") return;
    // The delay means that a caller is not called back before its own call has returned. The
    // answer and the result are captured by value because the parameters are gone by then.
    engine::InNextFrame([answer, result, isTwice = fault == "twice"] {
        answer(result);
        if (isTwice) answer(result);
    });
}

// ---- the operations

void StandInStore::Init() { _isInitialized = FaultOf("Init").empty(); }

void StandInStore::GetProducts(std::vector<std::string> productIds, Answer<std::vector<BillingProduct>> answer) {
    if (!Begin("GetProducts", answer)) return;
    std::vector<BillingProduct> products;
    // Ids that the account does not know are left out of the answer and cause no error.
    for (const std::string& id : productIds)
        if (auto product = _account->FindProduct(id)) products.push_back(std::move(*product));
    Reply("GetProducts", answer, products);
}

void StandInStore::PurchaseProduct(std::string productId, int quantity, std::string, Answer<PaymentResult> answer) {
    constexpr auto OPERATION = "PurchaseProduct";
    if (!Begin(OPERATION, answer)) return;
    const std::optional<BillingProduct> product = _account->FindProduct(productId);
    if (!product || quantity != 1) return Reply(OPERATION, answer, Failure("No such product is sold"));
    if (_onSheet) return Reply(OPERATION, answer, Failure("Another purchase is on the sheet"));

    const auto onAnswer = [this, answer](bool pays) {
        // The sheet's purchase is taken out before Pay stores it. Otherwise Purchases would list
        // it twice, as CREATED and as PAID, and the next purchase would be refused.
        const BillingPurchase purchase = std::exchange(_onSheet, {}).value();
        Reply(OPERATION, answer,
              pays ? Pay(purchase) : PaymentResult{PaymentResult::Kind::Cancelled, purchase.purchaseId});
    };
    StoreSheet::Show(product->title, product->priceLabel, (*_settings)["store"]["acceptStandIn"].BoolOr(true),
                     engine::On(this, onAnswer));
    // Show only keeps the callback, so the purchase is in place before the player can answer. If
    // Show throws, nothing stays behind to block later purchases.
    _onSheet = {engine::RandomSecretHex(PURCHASE_ID_BYTES), productId, PurchaseState::CREATED, ""};
}

PaymentResult StandInStore::Pay(BillingPurchase purchase) {
    purchase.state = PurchaseState::PAID;
    purchase.purchaseToken = StandInToken::Make(purchase.productId, _account->UnixTime());
    // The file may hold other purchases that await confirmation, and Write replaces it entirely,
    // so the new one is added to what is there.
    std::vector<BillingPurchase> purchases = PaidPurchases::Read(File());
    purchases.push_back(purchase);
    try {
        PaidPurchases::Write(File(), purchases);
    } catch (const std::exception& failure) {
        engine::LogError("The stand-in store cannot keep the purchase: {}", failure.what());
        // The purchase must not be reported as paid when it was not stored, since it could be
        // neither found nor confirmed afterwards.
        return {.kind = PaymentResult::Kind::Failure, .errorCode = CANNOT_WRITE};
    }
    return {PaymentResult::Kind::Success, purchase.purchaseId, purchase.purchaseToken};
}

void StandInStore::GetPurchases(Answer<std::vector<BillingPurchase>> answer) {
    if (Begin("GetPurchases", answer)) Reply("GetPurchases", answer, Purchases());
}

void StandInStore::GetPurchaseInfo(std::string purchaseId, Answer<BillingPurchase> answer) {
    if (!Begin("GetPurchaseInfo", answer)) return;
    for (const BillingPurchase& purchase : Purchases())
        if (purchase.purchaseId == purchaseId) return Reply("GetPurchaseInfo", answer, purchase);
    Reply("GetPurchaseInfo", answer, Failure("There is no such purchase"));
}

void StandInStore::ConfirmPurchase(std::string purchaseId, Answer<std::monostate> answer) {
    constexpr auto OPERATION = "ConfirmPurchase";
    if (!Begin(OPERATION, answer)) return;
    std::vector<BillingPurchase> purchases = PaidPurchases::Read(File());
    // Confirmation removes the record, so confirming the same purchase a second time ends in this
    // failure.
    if (std::erase_if(purchases, [&](const BillingPurchase& each) { return each.purchaseId == purchaseId; }) == 0)
        return Reply(OPERATION, answer, Failure("There is no such purchase"));
    try {
        PaidPurchases::Write(File(), purchases);
    } catch (const std::exception& failure) {
        return Reply(OPERATION, answer, Failure(failure.what()));
    }
    Reply(OPERATION, answer, std::monostate());
}

engine::Path StandInStore::File() const {
    // The hash turns any buyer text into 64 hex digits, which always make a valid file name. The
    // path is worked out at each use, so another buyer gets another file at once.
    return engine::Runtime::Current().DataFolder() / "purchases" / (engine::Sha256Hex(_account->Buyer()) + ".json");
}

std::vector<BillingPurchase> StandInStore::Purchases() const {
    std::vector<BillingPurchase> purchases = PaidPurchases::Read(File());
    // A purchase still on the sheet is listed too, as CREATED and without a token, though it is
    // not in the file.
    if (_onSheet) purchases.push_back(*_onSheet);
    return purchases;
}

}  // namespace platform
