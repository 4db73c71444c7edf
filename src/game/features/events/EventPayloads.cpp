#include "game/features/events/EventPayloads.h"

using namespace Novaru::Core::Consumables::Common;
using namespace Novaru::Core::Enums;

realtime::Bytes EventInfo_IE::Serialize() const {
    realtime::ByteWriter writer;
    writer.Little<std::int32_t>(int1, effect.Id());
    writer.Little<std::uint8_t>(effect.Type(), effect.ModType());
    writer.Little<float>(effect.ModValue(), effect.Duration());
    writer.Little<double>(effect.StartTime());
    writer.Little<std::uint8_t>(effect.Source());
    writer.Little<std::int32_t>(effect.ConsumableId());
    return writer.Take();
}

void EventInfo_IE::Deserialize(realtime::ByteView bytes) {
    int id = 0, consumableId = 0;
    EffectDataParameterType type{};
    ModifierType modType{};
    float value = 0, duration = 0;
    double startTime = 0;
    BonusType source{};

    realtime::ByteReader reader(bytes);
    reader.Little<std::int32_t>(int1, id);
    reader.Little<std::uint8_t>(type, modType);
    reader.Little<float>(value, duration);
    reader.Little<double>(startTime);
    reader.Little<std::uint8_t>(source);
    reader.Little<std::int32_t>(consumableId);
    effect = VehicleEffect(id, type, modType, value, duration, startTime, source, IEIcon::None, consumableId);
}

realtime::Bytes EventInfo_U::Serialize() const { return realtime::Serialize(objects); }

void EventInfo_U::Deserialize(realtime::ByteView bytes) {
    realtime::Value value = realtime::Deserialize(bytes);
    if (auto* array = std::get_if<realtime::Array>(&value)) objects = std::move(*array);
    else if (std::holds_alternative<std::monostate>(value)) objects.clear();
    else throw realtime::UnreadableBytes("the payload is no array");
}

template <class Payload> realtime::Bytes EventInfoOf<Payload>::Serialize() const {
    realtime::ByteWriter writer;
    static_cast<const Payload&>(*this).Layout(writer);
    return writer.Take();
}
template <class Payload> void EventInfoOf<Payload>::Deserialize(realtime::ByteView bytes) {
    realtime::ByteReader reader(bytes);
    static_cast<Payload&>(*this).Layout(reader);
}
template class EventInfoOf<EventInfo_SimpleEvent>;
template class EventInfoOf<EventInfo_B>;
template class EventInfoOf<EventInfo_F>;
template class EventInfoOf<EventInfo_I>;
template class EventInfoOf<EventInfo_II>;
template class EventInfoOf<EventInfo_IB>;
template class EventInfoOf<EventInfo_IIB>;
template class EventInfoOf<EventInfo_IID>;
template class EventInfoOf<EventInfo_III>;
template class EventInfoOf<EventInfo_IIII>;
template class EventInfoOf<EventInfo_BIIII>;
template class EventInfoOf<EventInfo_IV>;
template class EventInfoOf<EventInfo_IIV>;
template class EventInfoOf<EventInfo_IIIV>;
template class EventInfoOf<EventInfo_IIIIV>;
template class EventInfoOf<EventInfo_V>;
template class EventInfoOf<EventInfo_V2>;
template class EventInfoOf<EventInfo_S>;

std::string EventInfo_B::ToString() const { return fmt::format("EventInfo_B: bool1 = {}", bool1); }
std::string EventInfo_F::ToString() const { return fmt::format("EventInfo_F: float1 = {}", float1); }
std::string EventInfo_I::ToString() const { return fmt::format("EventInfo_I: int1 = {}", int1); }
std::string EventInfo_II::ToString() const { return fmt::format("EventInfo_II: int1 = {}, int2 = {}", int1, int2); }
std::string EventInfo_IB::ToString() const { return fmt::format("EventInfo_IB: int1 = {}, bool1 = {}", int1, bool1); }
std::string EventInfo_IIB::ToString() const {
    return fmt::format("EventInfo_IIB: int1 = {}, int2 = {}, bool1 = {}", int1, int2, bool1);
}
std::string EventInfo_III::ToString() const {
    return fmt::format("EventInfo_III: int1 = {}, int2 = {}, int3 = {} ", int1, int2, int3);
}
std::string EventInfo_IIII::ToString() const {
    return fmt::format("EventInfo_IIII: int1 = {}, int2 = {}, int3 = {}, int4 = {}", int1, int2, int3, int4);
}
