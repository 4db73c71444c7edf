/*
 * Chooses the device id for the login: in the editor a random one for this process, otherwise the
 * native id if it is valid, or else a random one kept in the preferences. The log shows only the
 * length of an id.
 */
#include "realtime/nakama/PeerOptions.h"

#include "engine/crypto/Digest.h"
#include "engine/storage/Preferences.h"
#include "realtime/wire/Envelope.h"

namespace Nakama::Realtime {

using namespace engine;

namespace {
constexpr std::string_view CUSTOM_DEVICE_ID_KEY = "nakama_custom_device_id";

std::string Masked(const std::string& id) { return fmt::format("<{} characters>", id.size()); }

std::string NewGuid() {
    return fmt::format("{}-{}-{}-{}-{}", RandomSecretHex(4), RandomSecretHex(2), RandomSecretHex(2), RandomSecretHex(2),
                       RandomSecretHex(6));
}

std::string EditorInstanceDeviceId() {
    static std::string id;
    // The id is assigned inside the argument of the log call, so that expression must survive if
    // the message is ever removed.
    if (id.empty()) LogInfo("NakamaPeer: Generated new Editor instance ID: {}", Masked(id = NewGuid()));
    return id;
}

std::string CustomDeviceId() {
    std::string id = Preferences::Current().GetString(CUSTOM_DEVICE_ID_KEY);
    // A stored id is checked like a native one, and overwritten if it fails.
    if (realtime::login::IsDeviceId(id)) {
        LogInfo("NakamaPeer: Retrieved stored custom device ID: {}", Masked(id));
        return id;
    }
    id = NewGuid();
    // Saved so that later starts log in as the same device.
    Preferences::Current().SetString(CUSTOM_DEVICE_ID_KEY, id);
    LogInfo("NakamaPeer: Generated and saved new custom device ID: {}", Masked(id));
    return id;
}
}  // namespace

std::string GetOrCreateDeviceId(const PeerOptions& options) {
    if (options.isEditor) return EditorInstanceDeviceId();
    const std::string& native = options.nativeDeviceId;
    if (realtime::login::IsDeviceId(native)) {
        LogInfo("NakamaPeer: Using native device ID: {}", Masked(native));
        return native;
    }
    LogWarning("NakamaPeer: Native device ID '{}' is invalid. Falling back to custom generated ID.", Masked(native));
    return CustomDeviceId();
}

}  // namespace Nakama::Realtime
