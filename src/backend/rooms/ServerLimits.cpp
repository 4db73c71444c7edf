#include "backend/rooms/ServerLimits.h"

#include <fmt/format.h>

#include "backend/SettingsCheck.h"

namespace backend {

using engine::Json;

ServerLimits ServerLimits::Read(const Json& section) {
    Json known = Json::Object();
    const auto read = [&]<class Number>(const char* name, Number& limit) {
        known.Set(name, true);
        if (!section.Has(name)) return;
        const double value = section[name].DoubleOr(0);
        if (value <= 0 || value > std::numeric_limits<int>::max())
            throw std::runtime_error(fmt::format("the rooms' limit \"{}\" needs a number above 0", name));
        limit = Number(value);
    };
    ServerLimits limits;
    read("sockets", limits.sockets);
    read("socketsOfAnAddress", limits.socketsOfAnAddress);
    read("sentBytesOfAnAddress", limits.sentBytesOfAnAddress);
    read("bytesPerSecond", limits.bytesPerSecond);
    read("relayedBytesPerSecond", limits.relayedBytesPerSecond);
    read("relayedBytesAtOnce", limits.relayedBytesAtOnce);
    read("players", limits.room.players);
    read("delay", limits.network.delay);
    read("jitter", limits.network.jitter);
    RequireNamesOf(known, section, "server.rooms");
    return limits;
}

}  // namespace backend
