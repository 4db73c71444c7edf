#pragma once

#include <string>

#include "engine/Engine.h"

/// The platform-specific part of push notifications and local reminders.
class IPusher {
public:
    virtual void Initialize() = 0;
    virtual void RegisterForPushNotifications() = 0;
    /// This function and the next finish within the call, since no frame follows when the game quits.
    virtual void SchedulingLocalNotifications() = 0;
    virtual void RemovingOldNotifications() = 0;

    /// Raised with the push token.
    virtual engine::Event<const std::string&>& OnRegisteredForPushNotifications() = 0;
    /// The push service's id of this device.
    virtual const std::string& HWID() const = 0;
    virtual const std::string& PushToken() const = 0;

protected:
    ~IPusher() = default;
};
