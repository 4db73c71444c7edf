/*
 * Keeps a device id across runs, hands out a fresh random token at each successful registration,
 * and records reminders in a JSON list. InitializeClient settles the id on disk, while the token
 * lives only in memory. Registration reports its outcome through the two events.
 */
#include "platform/push/PushClient.h"

#include "engine/async/UnixTime.h"
#include "engine/crypto/Digest.h"
#include "engine/data/Json.h"
#include "engine/runtime/Runtime.h"
#include "engine/storage/Files.h"

COMPONENT(platform::PushClient);

namespace platform {
using engine::Json;

namespace {
constexpr std::size_t ID_BYTES = 16;

engine::Path RemindersFile() { return engine::Runtime::Current().DataFolder() / "reminders.json"; }
}  // namespace

void PushClient::InitializeClient() {
    const engine::Path file = engine::Runtime::Current().DataFolder() / "push-device.txt";
    _deviceId = engine::ReadFile(file).value_or("");
    // Each of the 16 bytes takes two hex digits, so only a text of 32 characters is accepted. A
    // missing or cut-off file therefore leads to a new id.
    if (_deviceId.size() == 2 * ID_BYTES) return;
    _deviceId = engine::RandomSecretHex(ID_BYTES);
    engine::WriteFile(file, _deviceId);
}

engine::Flow PushClient::RegisterDevice() {
    co_await engine::NextFrame();
    if (ApplicationCode->empty() || SenderId->empty())
        co_return onRegistrationFailed.Raise("The application code or the sender is missing");
    _token = engine::RandomSecretHex(ID_BYTES);
    onRegistered.Raise(_token);
}

void PushClient::ScheduleLocalNotification(const std::string& text, int seconds) {
    const Json stored = Json::TryParse(engine::ReadFile(RemindersFile()).value_or("[]")).value_or(Json());
    Json reminders = Json::Array(stored.Items());
    // The due time is absolute: 60 seconds scheduled at Unix time 1000 are stored as 1060.
    reminders.Add(Json::Object({{"text", text}, {"seconds", seconds}, {"dueAt", engine::UnixTime() + seconds}}));
    engine::WriteFile(RemindersFile(), reminders.ToText());
}

void PushClient::ClearLocalNotifications() {
    if (std::filesystem::exists(RemindersFile())) engine::WriteFile(RemindersFile(), "[]");
}
}  // namespace platform
