#include "backend/battle/PotGrants.h"

#include "game/features/events/EventId.h"
#include "game/state/catalogue/bonuses/BonusType.h"
#include "realtime/types/Value.h"

namespace backend {

using Novaru::Core::Enums::BonusType;

static constexpr std::int64_t LARGEST_POT = 1'000'000;  // beyond any rule
static constexpr std::size_t LEAST_BYTES = 12;          // the event's id and two numbers

std::optional<PotGrant> ReadPotGrant(const std::string& masterId, const std::vector<std::string>& receivers,
                                     const realtime::Value& content) {
    const auto* event = std::get_if<realtime::UnreadCustom>(&content);
    if (!event || event->bytes.size() < LEAST_BYTES) return {};
    realtime::ByteReader reader(event->bytes);
    const auto id = reader.Get<std::int32_t>(std::endian::little);
    if (id == int(EventId::TryingTakeItem)) return PotGrant{masterId, LARGEST_POT};
    if (id != int(EventId::ItemTaken) || receivers.size() != 1) return {};  // a bot's pick-up goes to nobody
    const auto kind = reader.Get<std::int32_t>(std::endian::big), amount = reader.Get<std::int32_t>(std::endian::big);
    return kind == int(BonusType::GoldRush) ? std::optional(PotGrant{receivers.front(), amount}) : std::nullopt;
}

}  // namespace backend
