/*
 * Reads a currency kit's amounts, duration and sale window from its JSON object, while the
 * currency comes from the caller.
 */
#include "game/state/catalogue/kits/CurrencyKitCommon.h"

namespace Novaru::Core::BankKits::Common {

CurrencyKitCommon::CurrencyKitCommon(KitsType type, std::string key, const engine::Json& value,
                                     Prices::Common::PriceCurrency currency)
    : KitCommon(type, std::move(key), value),
      DisplayedAmount(kitPrefs.ValueInt("displayedAmount")),
      DailyReward(kitPrefs.ValueInt("dailyReward")),
      Duration(kitPrefs.ValueInt("duration")),
      Currency(currency) {
    ReadSaleWindow();
}

// Covers the keys that the constructor reads beyond the base class's. It tests their presence, not
// the form of their values.
bool CurrencyKitCommon::Validate(const engine::Json& value) {
    return KitCommon::Validate(value) && HasSaleWindow(value) && value.Has("displayedAmount") &&
           value.Has("dailyReward") && value.Has("duration");
}

}  // namespace Novaru::Core::BankKits::Common
