#pragma once
#include "game/features/hangar/bank/purchases/IapScheduler.h"
#include "platform/store/BillingClient.h"

namespace Novaru::SubCore::Iap {

/// Validates by the purchase token, and confirms only an approved purchase to the billing client.
class IapSchedulerRuStore : public IapScheduler {
public:
    static constexpr std::string_view VALIDATION_ROUTE = "/billing/rustore/purchase/validate";

protected:
    void PrepareRequest() override;
    void RequestFinished(const engine::Json& answer) override;

private:
    template <class T> using Result = platform::BillingClient::Result<T>;

    template <class T> platform::BillingClient::Answer<T> Once(void (IapSchedulerRuStore::*handler)(const Result<T>&));
    void OnConfirmed(const Result<std::monostate>& result);
    void OnPurchaseInfo(const Result<platform::BillingPurchase>& purchase);

    engine::Inject<platform::BillingClient> _billing;
};

}  // namespace Novaru::SubCore::Iap
