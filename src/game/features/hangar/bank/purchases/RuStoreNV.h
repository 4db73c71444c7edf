#pragma once
#include "platform/store/BillingClient.h"
#include "platform/store/PurchasingService.h"

/// Adapts the billing client to the purchasing service. It reports paid purchases again until they are confirmed, and
/// gives up a purchase whose invoice is still open shortly after the player has come back to the game.
class RuStoreNV : public engine::Service, public platform::IStore {
public:
    static constexpr std::string_view NAME = "RuStore";
    static constexpr int PURCHASE_CANCELLATION_TIME = 5000;  // milliseconds

    void Initialize(platform::IStoreCallback& callback) override;
    void RetrieveProducts(const std::vector<platform::ProductDefinition>& definitions) override;
    void Purchase(const platform::ProductDefinition& definition, const std::string& developerPayload) override;
    /// The validation confirms a purchase, and only an approved one.
    void FinishTransaction(const platform::ProductDefinition&, const std::string&) override {}

private:
    template <class T> using Result = platform::BillingClient::Result<T>;
    using Purchases = std::vector<platform::BillingPurchase>;
    using Service::Initialize;

    void Release();
    void OnProducts(const Result<std::vector<platform::BillingProduct>>& products);
    void OnPaymentResult(const std::string& storeSpecificId, const Result<platform::PaymentResult>& result);
    void OnFocus(bool hasFocus);
    engine::Flow CheckPurchasesStatusAsync(engine::CancelToken token);
    void WithPurchases(void (RuStoreNV::*handler)(const Purchases&), engine::CancelToken token = {});
    void FinalizePurchases(const Purchases& purchases);
    void ConfirmPaidPurchasesAsync() { WithPurchases(&RuStoreNV::ReportPaidPurchases); }
    void ReportPaidPurchases(const Purchases& purchases);

    engine::Inject<platform::BillingClient> _billing;
    platform::IStoreCallback* _callback = nullptr;  // the purchasing service, which lasts for the run
    engine::CancelSource _cts;
    engine::Subscriptions _subscriptions;
    bool _isPurchaseInProcess = false;
};

namespace Novaru::SubCore::Iap {

/// Registers the store that this build sells through.
struct NovaruPurchasingModule {
    static void Configure(platform::PurchasingService& purchasing);
};

}  // namespace Novaru::SubCore::Iap
