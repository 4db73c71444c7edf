/*
 * Reads the fields shared by catalogue items, accepting either of two keys for the hidden and VIP
 * marks.
 */
#include "game/state/catalogue/units/data/EntityDataCommon.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::UnitsData::Common {

using Engine::GetFlag;

namespace {

// The flag key wins when both are present: with "hidden" in the record, "isHidden" is not looked
// at.
bool GetFlagOrBool(const JsonPrefs& item, std::string_view flagKey, std::string_view boolKey) {
    return item.Contains(flagKey) ? GetFlag(item, flagKey) : item.ValueBool(boolKey);
}

}  // namespace

EntityDataCommon::EntityDataCommon(const JsonPrefs& item)
    : Id(item.ValueInt("id")),
      AvailabilityLevel(item.ValueInt("availabilityLevel")),
      Position(item.ValueInt("position")),
      IsHidden(GetFlagOrBool(item, "hidden", "isHidden")),
      IsVip(GetFlagOrBool(item, "vip", "isVip")),
      IsComingSoon(GetFlag(item, "comingSoon")),
      IsSpecial(item.ValueBool("special")),
      InnapId(item.ValueString("innapId")) {
    // Price stays empty only if the key is absent.
    if (item.Contains("price")) Price = Prices::Common::Price::FromDictionary(item.ValueObjectDict("price"));
}

}  // namespace Novaru::Core::UnitsData::Common
