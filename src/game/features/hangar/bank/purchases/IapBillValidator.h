#pragma once
#include "game/features/hangar/bank/purchases/IapScheduler.h"

namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::SubCore::Iap {

/// Sends each purchase that the store reports to the game server for validation, and raises an event with the result.
class IapBillValidator : public engine::Component {
public:
    static constexpr std::string_view RU_STORE = "ruStore";

    void OnPurchasedCallback(const platform::StoreProduct& product);
    /// Waits for the pending validations: see `IapScheduler::Settle`.
    engine::Task<bool> Settle() { return _billingScheduler->Settle(); }
    /// Drops the payments that are not validated yet.
    void Restart();

    const std::string& BillingPlatform() const { return _billingPlatform; }
    /// Seconds from the start of one request to the start of the next.
    float PauseBetweenRequests() const { return _pauseBetweenRequests; }
    /// Hours after which a payment is declined without a request.
    float ValidationTimeout() const { return _validationTimeout; }

    engine::Event<const IapPayment&> OnPurchaseValidatedEvent, OnPurchaseDeclinedEvent;

protected:
    void OnWake() override { Restart(); }

private:
    void OnValidationFinished(const IapPayment& payment);

    engine::Inject<Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    float _pauseBetweenRequests = 5, _validationTimeout = 24;
    std::string _billingPlatform{RU_STORE};
    engine::Ref<IapScheduler> _billingScheduler;
};

}  // namespace Novaru::SubCore::Iap
