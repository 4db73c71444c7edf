#pragma once
#include "platform/store/BillingClient.h"

namespace platform {

/// Facts that a real store knows by itself. For the stand-in, the game provides them.
class IStandInAccount {
public:
    virtual std::optional<BillingProduct> FindProduct(std::string_view productId) const = 0;
    /// A text that differs for each server and player.
    virtual std::string Buyer() const = 0;
    virtual std::int64_t UnixTime() const = 0;

protected:
    ~IStandInAccount() = default;
};

/// A store that takes no money. A purchase is stored as PAID before its result is reported.
///
/// Its settings are under "store": "acceptStandIn" false closes it, and "faults" maps an operation's name to "fail",
/// "hang" (nothing happens), "lose" (it happens without an answer) or "twice".
class StandInStore : public engine::Service, public BillingClient {
public:
    bool IsInitialized() const override { return _isInitialized; }
    void Init() override;
    void GetProducts(std::vector<std::string> productIds, Answer<std::vector<BillingProduct>> answer) override;
    void PurchaseProduct(std::string productId, int quantity, std::string developerPayload,
                         Answer<PaymentResult> answer) override;
    void GetPurchases(Answer<std::vector<BillingPurchase>> answer) override;
    void GetPurchaseInfo(std::string purchaseId, Answer<BillingPurchase> answer) override;
    void ConfirmPurchase(std::string purchaseId, Answer<std::monostate> answer) override;

private:
    std::string FaultOf(std::string_view operation) const;
    template <class T> bool Begin(std::string_view operation, const Answer<T>& answer);
    template <class T> void Reply(std::string_view operation, Answer<T> answer, std::type_identity_t<Result<T>> result);
    engine::Path File() const;
    std::vector<BillingPurchase> Purchases() const;
    PaymentResult Pay(BillingPurchase purchase);

    engine::Inject<engine::Settings> _settings;
    engine::Inject<IStandInAccount> _account;
    std::optional<BillingPurchase> _onSheet;
    bool _isInitialized = false;
};

}  // namespace platform
