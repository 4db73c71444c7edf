#pragma once
#include "engine/Engine.h"

/// Reminds the player of the game while it is not running.
class PushNotifications {
public:
    virtual bool IsEnabled() const = 0;
    virtual void ScheduleLocalNotifications() = 0;

protected:
    ~PushNotifications() = default;
};
