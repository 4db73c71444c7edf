#pragma once

#include <string>

#include "engine/Engine.h"

namespace platform {
/// The stand-in for the push service's client. It contacts no service and shows nothing: the local notifications are
/// only written to `reminders.json` in the data folder.
class PushClient : public engine::Component {
public:
    static inline engine::PerRun<std::string> ApplicationCode, SenderId;

    engine::Event<const std::string&> onRegistered;          // with the push token
    engine::Event<const std::string&> onRegistrationFailed;  // with the reason

protected:
    /// Reads the device's id, or makes one at the first start.
    void InitializeClient();
    /// Answers in the next frame. It fails without an application code or a sender.
    engine::Flow RegisterDevice();
    const std::string& DeviceId() const { return _deviceId; }
    const std::string& Token() const { return _token; }

    /// Both have written the file when they return, and throw if they cannot.
    static void ScheduleLocalNotification(const std::string& text, int seconds);
    static void ClearLocalNotifications();

private:
    std::string _deviceId, _token;
};
}  // namespace platform
