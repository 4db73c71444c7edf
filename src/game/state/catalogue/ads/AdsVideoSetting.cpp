/*
 * Reads one ad network's record into AdsVideoSetting: its own fields first, then the placements of
 * its applications, merged into one map.
 */
#include "game/state/catalogue/ads/AdsVideoSetting.h"

#include "engine/text/Strings.h"
#include "game/state/config/OptionRecords.h"

using namespace Novaru::Core;
using engine::Json;
using Enums::PlacementType;

namespace {

// A null text becomes an empty one instead of an error.
std::string TextOrNothing(const Json& record, std::string_view key) {
    return Engine::ReadAt(key, [&] { return record[key].IsNull() ? std::string() : record[key].AsString(); });
}

bool Switch(const Json& record, std::string_view key) {
    return Engine::ReadAt(key, [&] { return record[key].AsBool(); });
}

// Returns the list by value, so the loops below keep what they walk through alive.
Json::List List(const Json& record, std::string_view key) {
    return Engine::ReadAt(key, [&] { return record[key].AsArray(); });
}

// Takes a slot as a number or a name: "2" and "Rewarded1" mean the same, and "9" gives None.
PlacementType ParseSlot(std::string_view text) {
    if (auto number = engine::ParseInteger(text))
        return engine::FromNumber<PlacementType>(*number).value_or(PlacementType::None);
    return engine::FromName<PlacementType>(text).value_or(PlacementType::None);
}

}  // namespace

AdsVideoSetting::AdsVideoSetting(const Json& network)
    : AdsUnitId(TextOrNothing(network, "adsUnitID")),
      Priority(JsonPrefs(network).ValueInt("priority")),
      TypeAdsService(Engine::GetRequired<Enums::TypeAdsService>(network, "typeAdsService")),
      IsWheelEnabled(Switch(network, "wheelOfFortune")),
      IsBattleBonusEnabled(Switch(network, "dailyBattleBonus")) {
    for (const Json& application : List(network, "appIDs")) {
        for (const Json& entry : List(application, "placements")) {
            const JsonPrefs placement(entry);
            // The first id for a slot stays, across applications too. Unknown slots share None, so
            // only the first of them is kept.
            AdsPlacements.try_emplace(ParseSlot(placement.ValueString("type")), placement.ValueString("id"));
        }
        // Here the last application wins, even with an empty key.
        SecretKey = TextOrNothing(application, "secret_key");
    }
}
