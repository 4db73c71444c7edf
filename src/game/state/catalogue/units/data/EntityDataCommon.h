#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::UnitsData::Common {

/// The fields that all catalogue items share.
struct EntityDataCommon {
    explicit EntityDataCommon(const JsonPrefs& item);

    int Id;
    int AvailabilityLevel;
    int Position;  // in its shop
    bool IsHidden;
    bool IsVip;
    bool IsComingSoon;
    bool IsSpecial;
    std::string InnapId;  // the store's product, if money buys the item directly
    std::optional<Prices::Common::Price> Price;
};

}  // namespace Novaru::Core::UnitsData::Common
