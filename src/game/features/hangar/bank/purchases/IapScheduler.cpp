/*
 * Works through a queue of payments from the frame loop. A frame takes the front payment once the
 * scheduler is idle and the pause is over, and the state stays Busy until that payment is either
 * completed or put back. Completion raises the event with the result; a failed request returns the
 * payment to the queue. Derived classes may replace how the request is built and how the answer is
 * judged.
 */
#include "game/features/hangar/bank/purchases/IapScheduler.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/bank/purchases/IapBillValidator.h"
#include "game/features/hangar/bank/purchases/IapSchedulerRuStore.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::SubCore::Iap;
using Novaru::Core::Analysis::Log;
using enum IapPayment::ValidateState;

COMPONENT(IapScheduler);

static constexpr double LONGEST_WAIT = 30;

IapScheduler& IapScheduler::Create(engine::SceneObject& object, IapBillValidator& validator) {
    IapScheduler& scheduler = validator.BillingPlatform() == IapBillValidator::RU_STORE
                                  ? object.Add<IapSchedulerRuStore>()
                                  : object.Add<IapScheduler>();
    scheduler._parent = &validator;
    return scheduler;
}

// Set back by one pause, so that the first payment need not wait: with a pause of 5 and a start at
// 100 this is 95, and the first frame already passes the check.
void IapScheduler::OnStart() { _lastStateChangeTime = engine::Time().real - _parent->PauseBetweenRequests(); }

void IapScheduler::OnFrame() {
    if (_state == State::Busy || _queue.empty()) return;
    // Measured from the start of the last request: with a pause of 5, a request that took 2
    // seconds leaves 3 to wait, and one that took 7 leaves none.
    if (engine::Time().real - _lastStateChangeTime < _parent->PauseBetweenRequests()) return;
    _lastStateChangeTime = engine::Time().real;
    _state = State::Busy;
    // Moved out before the expiry check, because Payment() reads this field and throws while it is
    // empty.
    _payment = std::move(_queue.front());
    _queue.pop_front();

    if (!IsPaymentExpiredByTime()) return PrepareRequest();
    Log::Info(this, "Validation of payment " + Payment().Product.id + " expired!");
    CompleteValidationWithState(Declined);
}

bool IapScheduler::IsPaymentExpiredByTime() const {
    using Hours = std::chrono::duration<double, std::chrono::hours::period>;
    // Counted from the creation of the payment object. Retries keep that object's date, so they do
    // not extend its time.
    return engine::Now() - Payment().Created > Hours(_parent->ValidationTimeout());
}

void IapScheduler::PrepareRequest() {
    const std::string path = fmt::format("{}/{}/", VALIDATION_ROUTE, _parent->BillingPlatform());
    Send(NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, path)
             .AddField("itemId", Payment().Product.storeSpecificId)
             .AddField("itemName", Payment().Product.localizedTitle)
             .AddField("receipt", Payment().Receipt));
}

engine::Flow IapScheduler::Send(Request request) {
    if (const auto answer = co_await _networkProcessor->Ask(request, UntilDestroyed())) RequestFinished(answer->Data());
    else RequestFailed(answer.error().ServerError());
}

engine::Flow IapScheduler::RequestFinished(engine::Json answer) {
    // Only the value 1 approves. Any other answer is final and declines the payment, whereas a
    // request that fails is tried again.
    const bool isApproved = CollectionExtensions::ExtractOrDefault<int>(answer, "payment") == 1;
    if (isApproved) Log::Info(this, "InApp purchase successfully validated!");
    else Log::Warning(this, "Check bill result false!");
    co_return CompleteValidationWithState(isApproved ? Approved : Declined);
}

void IapScheduler::RequestFailed(Novaru::Http::Error error) {
    Log::Error(fmt::format("IapScheduler Validation RequestFailed: {0}", engine::ToText(error)), true);
    EnqueuePaymentValidation();
}

void IapScheduler::EnqueuePaymentValidation() {
    // Goes to the back, so that one failing payment does not hold up the others. The exchange
    // empties the field, as Settle takes a filled one for work in progress.
    _queue.push_back(std::exchange(_payment, {}).value());
    _state = State::Idle;
    ++_failedTries;
}

engine::Task<bool> IapScheduler::Settle() {
    const auto isSettled = [this] { return _queue.empty() && !_payment; };
    // Compares with the count at the time of the call, so that earlier failures do not end this
    // wait.
    const auto hasFailed = [this, before = _failedTries] { return _failedTries != before; };
    co_await engine::AnyOf(engine::Until([=] { return isSettled() || hasFailed(); }), engine::Seconds(LONGEST_WAIT));
    co_return isSettled();
}

void IapScheduler::CompleteValidationWithState(IapPayment::ValidateState state) {
    IapPayment payment = std::exchange(_payment, {}).value();
    payment.ValidationState = state;
    // The payment is already out of the field, but the state is still Busy. A handler may
    // therefore queue another payment, which starts in a later frame.
    OnValidateFinishedEvent.Raise(payment);
    _state = State::Idle;
}
