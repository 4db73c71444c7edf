#pragma once
#include <optional>
#include <string>

#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"

namespace Novaru::SubCore::SpecialOffers {

/// One offer as the server lists it. A shop's item is known by `Id`, a product of the store by `NovaruKey`.
struct SpecialOfferData {
    int Id = -1;
    std::string NovaruKey;
    std::optional<Core::Prices::Common::Price> Price;
    int Discount = -1;     // in per cent
    int DurationDiff = 0;  // extra days of VIP
    UnixTimeStamp EndTime{-1};
};

}  // namespace Novaru::SubCore::SpecialOffers
