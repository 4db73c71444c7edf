#include "game/features/events/EventInfo.h"

#include "game/common/logging/legacy/DT.h"
#include "game/features/events/EventPayloads.h"

namespace {

template <class Payload> std::shared_ptr<EventInfo> Make() { return std::make_shared<Payload>(); }

/// The payload of the ids from the range before up to `end`, which is not among
/// them.
struct IdRange {
    int end;
    std::shared_ptr<EventInfo> (*makePayload)();
};

constexpr IdRange ID_RANGES[] = {
    {10, Make<EventInfo_I>},     {200, Make<EventInfo_SimpleEvent>}, {300, Make<EventInfo_I>},
    {400, Make<EventInfo_II>},   {500, Make<EventInfo_IV>},          {600, Make<EventInfo_III>},
    {700, Make<EventInfo_IIIV>}, {800, Make<EventInfo_S>},           {900, Make<EventInfo_IIII>},
    {1000, Make<EventInfo_B>},   {1100, Make<EventInfo_IID>},        {1200, Make<EventInfo_IE>},
    {1300, Make<EventInfo_IB>},  {1400, Make<EventInfo_IIIIV>},      {1500, Make<EventInfo_BIIII>},
    {1700, Make<EventInfo_U>},   {1800, Make<EventInfo_IIB>},        {1900, Make<EventInfo_V>},
};

}  // namespace

std::shared_ptr<EventInfo> EventInfo::CommonDeserialize(EventId id, realtime::ByteView bytes) {
    const IdRange* range = std::ranges::upper_bound(ID_RANGES, int(id), {}, &IdRange::end);
    if (range == std::end(ID_RANGES)) {
        DT::LogError("Dispatcher: unknown event id ({0})", int(id));
        return nullptr;
    }
    std::shared_ptr<EventInfo> payload = range->makePayload();
    payload->Deserialize(bytes);
    return payload;
}
