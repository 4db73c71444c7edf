#pragma once
#include <deque>

#include "game/features/hangar/bank/purchases/IapPayment.h"
#include "game/state/network/requests/INetworkProcessor.h"

namespace Novaru::SubCore::Iap {

class IapBillValidator;

/// Sends the payments to the game server for validation, one at a time. Each is retried until the server approves or
/// declines it, or until it expires.
class IapScheduler : public engine::Component {
public:
    enum class State { Idle, Busy };
    static constexpr std::string_view VALIDATION_ROUTE = "/billing";

    /// Adds the scheduler for the validator's billing platform to the object.
    static IapScheduler& Create(engine::SceneObject& object, IapBillValidator& validator);

    void ScheduleToVerify(IapPayment payment) { _queue.push_back(std::move(payment)); }
    State CurrentState() const { return _state; }
    /// Waits until every payment has been approved or declined. Returns false at the first failed try, or after half a
    /// minute.
    engine::Task<bool> Settle();

    engine::Event<const IapPayment&> OnValidateFinishedEvent;

protected:
    using Request = Core::Network::ServerSystem::NetworkRequestWithContent;

    void OnStart() override;
    void OnFrame() override;

    /// Sends the request for the current payment, which has not expired.
    virtual void PrepareRequest();
    virtual engine::Flow RequestFinished(engine::Json answer);
    void RequestFailed(Http::Error error);

    const IapPayment& Payment() const { return _payment.value(); }
    engine::Flow Send(Request request);
    void CompleteValidationWithState(IapPayment::ValidateState state);
    /// Puts the current payment at the end of the queue.
    void EnqueuePaymentValidation();

    engine::Inject<Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;

private:
    bool IsPaymentExpiredByTime() const;

    engine::Ref<IapBillValidator> _parent;
    std::deque<IapPayment> _queue;
    std::optional<IapPayment> _payment;
    int _failedTries = 0;
    State _state = State::Idle;
    double _lastStateChangeTime = 0;  // real time at which the last request began
};

}  // namespace Novaru::SubCore::Iap
