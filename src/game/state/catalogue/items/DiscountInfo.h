#pragma once
#include "game/common/data/JsonPrefs.h"
#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"

namespace Novaru::Core::Shops {

/// So many percent off one item, until a time.
class DiscountInfo {
public:
    explicit DiscountInfo(const JsonPrefs& discount);

    /// In whole seconds; negative once it is over.
    std::int64_t DiscountTimeRemain() const;
    bool IsActive() const { return DiscountTimeRemain() >= 1 && Value > 0; }
    bool IsStateChanged() const { return IsActive() != LastCheckDiscountState; }
    /// Rounded up, and never below nothing.
    Prices::Common::Price GetDiscountPrice(const Prices::Common::Price& price) const;

    int Value;                    // in percent; -1 if none was given
    UnixTimeStamp EndTime;        // -1 if none was given
    bool LastCheckDiscountState;  // its holder keeps it up to date
};

}  // namespace Novaru::Core::Shops
