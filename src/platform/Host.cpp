#include "platform/Host.h"

#include "engine/storage/Settings.h"

namespace platform {

Host Host::Current() {
    const engine::Json& host = engine::Settings::Current()["host"];
    return {host["key"].StringOr(""), host["digest"].StringOr(""), host["isChanged"].BoolOr(false),
            host["isAtHome"].BoolOr(false)};
}

std::string Host::KeyOf(std::string_view preference) const {
    return std::string(preference).append(Name().empty() ? "" : " ").append(Name());
}

}  // namespace platform
