#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"

namespace Novaru::Core::Shops {

/// A percentage discount on one item, with its end time.
class DiscountInfo {
public:
    explicit DiscountInfo(const JsonPrefs& discount);

    /// The discount's remaining time in whole seconds; negative once it has expired.
    std::int64_t DiscountTimeRemain() const;
    bool IsActive() const { return DiscountTimeRemain() >= 1 && Value > 0; }
    bool IsStateChanged() const { return IsActive() != LastCheckDiscountState; }
    /// The discounted price, rounded up and never below 0.
    Prices::Common::Price GetDiscountPrice(const Prices::Common::Price& price) const;

    int Value;                    // in percent; -1 if none was given
    UnixTimeStamp EndTime;        // -1 if none was given
    bool LastCheckDiscountState;  // as of when the discount was read
};

}  // namespace Novaru::Core::Shops
