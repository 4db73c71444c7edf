/*
 * Passes purchases from the store to a scheduler and turns its results into two events, one for
 * approved payments and one for declined ones. The scheduler is made on waking, before which
 * neither OnPurchasedCallback nor Settle can be used.
 */
#include "game/features/hangar/bank/purchases/IapBillValidator.h"

#include "game/features/hangar/bank/purchases/IapScheduler.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::SubCore::Iap;

COMPONENT(IapBillValidator, _pauseBetweenRequests, _validationTimeout, _billingPlatform);

void IapBillValidator::Restart() {
    // The queue and the payment in progress belong to the scheduler and go with it. Its successor
    // is a new object, so the handler must be added again.
    if (_billingScheduler) _billingScheduler->Destroy();
    _billingScheduler = &IapScheduler::Create(Owner(), *this);
    _billingScheduler->OnValidateFinishedEvent.Add(engine::On<&IapBillValidator::OnValidationFinished>(this));
}

void IapBillValidator::OnPurchasedCallback(const platform::StoreProduct& product) {
    try {
        NetworkProcessorEx::EnqueueRequestPlayerLog(*_networkProcessor, "Billing", "PaymentRecieved",
                                                    {{"Item", product.id}, {"Receipt", product.receipt}});
        _billingScheduler->ScheduleToVerify(IapPayment(product));
    } catch (const std::exception& failure) {
        // An exception is reported here and does not reach the code that called back.
        NetworkProcessorEx::EnqueueRequestException(*_networkProcessor, "IapBillValidator.OnPurchasedCallback",
                                                    failure);
    }
}

void IapBillValidator::OnValidationFinished(const IapPayment& payment) {
    (payment.IsValidated() ? OnPurchaseValidatedEvent : OnPurchaseDeclinedEvent).Raise(payment);
}
