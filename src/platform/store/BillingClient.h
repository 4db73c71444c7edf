#pragma once
#include <expected>

#include "engine/Engine.h"

namespace platform {

NAMED_ENUM(PurchaseState, int, CREATED, INVOICE_CREATED, CONFIRMED, PAID, CANCELLED, CONSUMED, CLOSED, PAUSED,
           TERMINATED);

struct BillingError {
    std::string name, description;
};

struct BillingProduct {
    std::string productId, priceLabel;
    std::optional<int> price;  ///< in hundredths
    std::string currency, title, description;
};

struct BillingPurchase {
    std::string purchaseId, productId;
    std::optional<PurchaseState> state;
    std::string purchaseToken;  ///< a secret: never logged
};

/// How the player's visit to the store's payment sheet ended.
struct PaymentResult {
    enum class Kind { Success, Cancelled, Failure, Unknown };

    Kind kind = Kind::Unknown;
    std::string purchaseId = {}, purchaseToken = {};
    std::optional<int> errorCode = {};
};

/// The store's SDK. Answers come on the main thread, but one may never come, or come twice.
class BillingClient {
public:
    template <class T> using Result = std::expected<T, BillingError>;
    template <class T> using Answer = engine::Callback<const Result<T>&>;

    virtual bool IsInitialized() const = 0;
    virtual void Init() = 0;
    virtual void GetProducts(std::vector<std::string> productIds, Answer<std::vector<BillingProduct>> answer) = 0;
    virtual void PurchaseProduct(std::string productId, int quantity, std::string developerPayload,
                                 Answer<PaymentResult> answer) = 0;
    virtual void GetPurchases(Answer<std::vector<BillingPurchase>> answer) = 0;
    virtual void GetPurchaseInfo(std::string purchaseId, Answer<BillingPurchase> answer) = 0;
    /// Tells the store that the goods were delivered; until then it lists the purchase as PAID.
    virtual void ConfirmPurchase(std::string purchaseId, Answer<std::monostate> answer) = 0;

protected:
    ~BillingClient() = default;
};

}  // namespace platform
