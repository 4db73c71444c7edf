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
    engine::Flow RequestFinished(engine::Json answer) override;

private:
    template <class T> using Result = platform::BillingClient::Result<T>;

    template <class T>
    using Request = void (platform::BillingClient::*)(std::string, platform::BillingClient::Answer<T>);

    template <class T> engine::Task<Result<T>> AskStore(Request<T> request, std::string purchaseId);

    engine::Inject<platform::BillingClient> _billing;
};

}  // namespace Novaru::SubCore::Iap
