#pragma once

#include <string>

#include "game/common/exchange/Services.h"
#include "game/features/push/IPusher.h"
#include "platform/push/PushClient.h"

/// The pusher of an Android build.
class AndroidPusher : public platform::PushClient, public IPusher {
public:
    void Initialize() override;
    /// Registers once the profile has loaded, because the tags that follow carry its level.
    void RegisterForPushNotifications() override { _wantsRegistration = true; }
    void SchedulingLocalNotifications() override;
    void RemovingOldNotifications() override { ClearLocalNotifications(); }

    engine::Event<const std::string&>& OnRegisteredForPushNotifications() override { return onRegistered; }
    const std::string& HWID() const override { return DeviceId(); }
    const std::string& PushToken() const override { return Token(); }

private:
    void OnProfileLoaded();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    bool _wantsRegistration = false;
};
