/*
 * Fills the fields that kits share and stores the sale window, which stays 0 to 0 until a subclass
 * sets it.
 */
#include "game/state/catalogue/kits/KitCommon.h"

namespace Novaru::Core::BankKits::Common {

// Keep kitPrefs declared before ItemID and NeedToShow, because their initializers read from it.
KitCommon::KitCommon(KitsType type, std::string key, const engine::Json& value)
    : KitEntity(std::move(key)),
      kitPrefs(value),
      ItemID(kitPrefs.ValueString("itemId")),
      NeedToShow(kitPrefs.ValueBool("needToShow")),
      kitType(type) {}

void KitCommon::SetSaleWindow(std::int64_t from, std::int64_t to) {
    _availableFrom = from;
    _availableTo = to;
}

}  // namespace Novaru::Core::BankKits::Common
