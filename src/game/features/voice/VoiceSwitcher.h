#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;

/// Keeps the voice set that suits the scene and the player's settings loaded, or none: the announcer speaks only
/// Russian, and can be switched off.
class VoiceSwitcher : public engine::Component {
public:
    /// Replaces the voice set within a frame or two. A load that still runs is cancelled.
    void CheckVoiceManager();

protected:
    void OnWake() override;

private:
    engine::Flow Reload(engine::CancelToken token);
    std::string VoiceSetPath() const;

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::CancelSource _ctsCheckingVoiceManager;
};
