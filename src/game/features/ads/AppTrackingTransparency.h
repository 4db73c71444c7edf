#pragma once
#include "engine/Engine.h"

namespace platform {
class AdMediation;
}

namespace Novaru::AppTrackingTransparency {

/// The player's answer to the platform's question whether applications may track him.
NAMED_ENUM(ATTStatus, int, NotDetermined, Restricted, Denied, Authorized)

/// Tells whether advertisements may track the player. Android has no prompt for that, so tracking is authorized from
/// the start. A platform with a prompt calls `StartRequest` when it shows it, and `PostInMainThread` with the answer.
class AppTrackingTransparency : public engine::Service {
public:
    ATTStatus Status() const { return _status; }
    /// Calls back at once, or when the player has answered.
    void ReceiveStatus(const engine::Callback<ATTStatus>& callback);

    void StartRequest() { _isWaiting = true; }
    /// May be called on any thread. A refusal also withdraws the player's consent to personalized advertisements.
    void PostInMainThread(ATTStatus status);

private:
    void EndRequest(ATTStatus status);

    engine::Inject<platform::AdMediation> _mediation;
    ATTStatus _status = ATTStatus::Authorized;
    bool _isWaiting = false;
    engine::Event<ATTStatus> _callbacks;
};
using IAppTrackingTransparency = AppTrackingTransparency;

}  // namespace Novaru::AppTrackingTransparency
