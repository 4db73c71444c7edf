#include "platform/Host.h"

#include "engine/storage/Settings.h"

namespace platform {

Host Host::Current() {
    const engine::Json& host = engine::Settings::Current()["host"];
    return {host["name"].StringOr(""), host["isChanged"].BoolOr(false)};
}

std::string Host::KeyOf(std::string_view preference) const {
    return std::string(preference).append(name.empty() ? "" : " ").append(name);
}

}  // namespace platform
