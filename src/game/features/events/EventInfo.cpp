#include "game/features/events/EventInfo.h"

#include "game/common/logging/legacy/DT.h"
#include "game/features/events/EventPayloads.h"

std::shared_ptr<EventInfo> EventInfo::CommonDeserialize(EventId id, realtime::ByteView bytes) {
    std::shared_ptr<EventInfo> payload;
    const auto makeIfBelow = [&]<class Payload>(PayloadRange<Payload> range) {
        if (int(id) < range.end) payload = std::make_shared<Payload>();
        return payload != nullptr;
    };
    if (!std::apply([&](auto... range) { return (makeIfBelow(range) || ...); }, PAYLOAD_RANGES)) {
        DT::LogError("Dispatcher: unknown event id ({0})", int(id));
        return nullptr;
    }
    payload->Deserialize(bytes);
    return payload;
}
