#pragma once
#include "engine/Engine.h"

namespace platform {
class AdMediation;
}

namespace Novaru::AppTrackingTransparency {

/// The player's answer to the platform's question whether applications may track him.
NAMED_ENUM(ATTStatus, int, NotDetermined, Restricted, Denied, Authorized)

/// Knows whether advertisements may track the player.
class IAppTrackingTransparency {
public:
    virtual ATTStatus Status() const = 0;
    /// Calls back at once, or when the player has answered.
    virtual void ReceiveStatus(const engine::Callback<ATTStatus>& callback) = 0;

protected:
    ~IAppTrackingTransparency() = default;
};

/// Android does not ask, so from the start the answer is that they may. A platform that asks calls `StartRequest` when
/// it shows its prompt, and `PostInMainThread` with the answer.
class AppTrackingTransparency : public engine::Service, public IAppTrackingTransparency {
public:
    ATTStatus Status() const override { return _status; }
    void ReceiveStatus(const engine::Callback<ATTStatus>& callback) override;

    void StartRequest() { _isWaiting = true; }
    /// From any thread. A player who does not agree withdraws his consent to suited advertisements, too.
    void PostInMainThread(ATTStatus status);

private:
    void EndRequest(ATTStatus status);

    engine::Inject<platform::AdMediation> _mediation;
    ATTStatus _status = ATTStatus::Authorized;
    bool _isWaiting = false;
    engine::Event<ATTStatus> _callbacks;
};

}  // namespace Novaru::AppTrackingTransparency
