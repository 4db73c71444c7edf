/*
 * Reads a discount from its record, measures its remaining time by the corrected server clock and
 * applies its percentage without changing the currency.
 */
#include "game/state/catalogue/items/DiscountInfo.h"

#include "game/common/prices/Discounts.h"
#include "game/state/config/ServerClock.h"

namespace Novaru::Core::Shops {

using Prices::Common::Price;

// IsActive() reads Value and EndTime, so LastCheckDiscountState must stay declared after both.
DiscountInfo::DiscountInfo(const JsonPrefs& discount)
    : Value(discount.ValueInt("discount", -1)),
      EndTime{discount.ValueDouble("endTime", -1)},
      LastCheckDiscountState(IsActive()) {}

std::int64_t DiscountInfo::DiscountTimeRemain() const {
    return engine::ToInt<std::int64_t>(EndTime - ServerClock::CorrectedCurrentTimeStamp());
}

Price DiscountInfo::GetDiscountPrice(const Price& price) const {
    return {Discounts::Apply(price.value, Value), price.currency};
}

}  // namespace Novaru::Core::Shops
