#pragma once
#include "game/common/prices/Price.h"
#include "game/state/catalogue/kits/KitCommon.h"

namespace Novaru::Core::BankKits::Common {

/// A kit of gold or silver, paid out day by day.
class CurrencyKitCommon : public KitCommon {
public:
    CurrencyKitCommon(KitsType type, std::string key, const engine::Json& value,
                      Prices::Common::PriceCurrency currency);
    static bool Validate(const engine::Json& value);

    int DisplayedAmount;
    int DailyReward;
    int Duration;
    Prices::Common::PriceCurrency Currency;
};

}  // namespace Novaru::Core::BankKits::Common
