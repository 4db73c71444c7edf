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
