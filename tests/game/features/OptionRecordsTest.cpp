// Options that the features keep as JSON until they need them.
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/features/battle/bots/settings/BotSettings.h"
#include "game/features/hangar/bank/vip/VipPrice.h"
#include "game/features/hangar/leaderboards/tournament/WeeklyAwardsInfo.h"
#include "game/features/hangar/promotion/GamePromo.h"
#include "game/features/hangar/wheel/disc/RoulettItemInfo.h"
#include "game/features/matchmaking/MatchmakerRule.h"
#include "game/state/catalogue/offers/GameOfferCommon.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

namespace {
/// A record that cannot be read is refused with a reason.
void Read(const auto& read) {
    // An exception derived from std::exception counts as a refusal, and a reader that accepts the
    // record passes too. Anything else that is thrown escapes.
    try {
        read();
    } catch (const std::exception& refusal) {
        EXPECT_STRNE(refusal.what(), "");
    }
}
}  // namespace

// Each record goes to all eight readers, so one with the shape for one of them also tries how the
// others take missing or foreign fields.
FUZZ(
    OptionRecords, Read, R"({"id": 1, "price": {"value": 50, "currency": "Gold"}, "duration": 86400})",
    R"({"battlesLimit": 10, "normalRoomChance": 100, "targetBotNormalRoomChance": 50})",
    R"({"id": "Marrowgate", "displayName": "M", "webUrls": {"Vkontakte": "https://example.com"}})",
    R"({"sector": 2, "backColor": "green", "type": "consumable", "consumable": {"id": 1, "amount": 3}})",
    R"({"sector": 4, "backColor": "red", "type": "cam", "camouflage": {"id": 2, "lifetime": 86400}})",
    R"({"world": [{"place": 1, "name": "World", "price": {"value": 500, "currency": "Gold"}}]})",
    R"({"enabled": true, "displayName": "V", "bundleId": "com.v", "url": "market://v", "price": {"value": 2, "currency": "Gold"}})",
    R"({"useConsumables": true, "consumables": [{"id": 1, "chance": 15}], "maxTurretRotation": 30, "showingMode": "Always"})") {
    const LogRecord quiet;
    // Text that is not JSON becomes a default record, so the readers still run on it.
    const engine::Json record = engine::Json::TryParse(input).value_or(engine::Json());
    // Each reader has a Read of its own, since an exception would otherwise skip the readers after
    // it. Where ParseOffers returns nothing, a default offer has its duration computed instead.
    Read([&] { VipOffer::ParseOffers(record).value_or(VipOffer()).DurationInDays(); });
    Read([&] { EXPECT_FALSE(Matchmaking::MatchmakerRule::FromDictionary(record).ToString().empty()); });
    Read([&] { GamePromo::fromDictionary(record); });
    Read([&] { RoulettItemInfo{record}; });
    Read([&] { WeeklyAwardsInfo::AwardsFromJSONPrefs(JsonPrefs(record)); });
    Read([&] { Novaru::Core::NovaruOffer::Commoon::GameOfferCommon::FromDictionary("v", record); });
    Read([&] { ThirdPartyAdsService::AdsSettings::Parse(record); });
    // The record is taken in twice, by the constructor through JsonPrefs and then by SetSettings,
    // which so meets an object that already has its values.
    Read([&] { BotSettings(JsonPrefs(record)).SetSettings(record); });
}
