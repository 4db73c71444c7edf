/*
 * Hands the tracking answer to those who ask: at once, or queued until EndRequest runs on the main
 * thread.
 */
#include "game/features/ads/AppTrackingTransparency.h"

#include "platform/ads/AdMediation.h"

namespace Novaru::AppTrackingTransparency {

void AppTrackingTransparency::ReceiveStatus(const engine::Callback<ATTStatus>& callback) {
    if (_isWaiting) _callbacks.Add(callback);
    else callback(_status);
}

void AppTrackingTransparency::PostInMainThread(ATTStatus status) {
    engine::OnMainThread([self = engine::Ref<AppTrackingTransparency>(this), status] {
        if (self) self->EndRequest(status);
    });
}

void AppTrackingTransparency::EndRequest(ATTStatus status) {
    _status = status;
    _isWaiting = false;
    if (status != ATTStatus::Authorized) _mediation->SetHasUserConsent(false);
    // The state is set and the list emptied before the callbacks run, so one that asks again is
    // answered at once.
    std::exchange(_callbacks, {}).Raise(status);
}

}  // namespace Novaru::AppTrackingTransparency
