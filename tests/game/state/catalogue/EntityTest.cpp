/*
 * Parses rewards from JSON and checks the text and the picture each would show, along with its
 * shares for VIPs and for watching advertisements. Two reward types read the same JSON side by
 * side, and their results agree except where a case names another picture. Consumable rewards are
 * looked up in the game's data, so the fixture loads the catalogue before a test runs.
 */
#include "game/common/localization/Clock.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/rewards/Entity.h"
#include "game/state/catalogue/rewards/EntityCommon.h"
#include "support/Catalogue.h"

using engine::Json;
using Novaru::Core::Entity::Common::EntityVipWithAdsCommon;

namespace {

// The culture is fixed as well, because amounts are written in its style: 1500 has to come out as
// "1,500".
struct Rewards : testing::Test {
    Rewards() {
        gameData.consumables = ConsumableCatalog::LoadConsumableInfos(ServerOptions()["TanksData"]).value();
        gameData.cultureInfo = engine::Culture::Named("en-US").value();
    }

    // Must stay above the reference below, which is taken from it during construction in the order
    // of declaration.
    Game game;
    GameData& gameData = game.Get<GameData>();
};

}  // namespace

TEST_F(Rewards, ShowATextAndAPictureForEachKind) {
    struct Case {
        // The older picture repeats the newer one unless a case gives its own, which works because
        // sprite is declared before it.
        std::string json, text, sprite, olderSprite = sprite;
    };
    // Only the camouflage differs between the two types: the number 7 is padded to "007" in one
    // and "07" in the other. A kind may be a name or a number, as the decal's 4 shows, and money
    // without a record counts as 0 silver.
    const Case CASES[] = {
        {R"({"type":"money","price":{"value":1},"money":{"value":500,"currency":"Silver"}})", "500", "silver_0"},
        {R"({"type":"money"})", "0", "silver_0"},
        {R"({"type":"consumable","consumable":{"id":2,"amount":1500}})", "1,500", "grenade"},
        {R"({"type":"cam","camouflage":{"id":7,"lifetime":86400}})", Clock::GetTimerString(86400, true), "007", "07"},
        {R"({"type":4,"decal":{"id":123,"lifetime":90}})", Clock::GetTimerString(90, true), "123"},
        {R"({"type":"tank","price":{"value":5}})", "", ""}};
    for (const Case& each : CASES) {
        const EntityVipWithAdsCommon reward(Json::Parse(each.json));
        EXPECT_EQ(std::pair(reward.Text(), reward.GetSprite(true)), std::pair(each.text, each.sprite)) << each.json;
        const Novaru::Entity older(Json::Parse(each.json));
        EXPECT_EQ(std::pair(older.Text(), older.GetSprite(true, gameData)), std::pair(each.text, each.olderSprite))
            << each.json;
    }
}

TEST_F(Rewards, HaveSharesForVipsAndAdvertisements) {
    // No VIP share is given, so it reads "0". The share for advertisements has its own currency,
    // and its picture follows that one.
    const EntityVipWithAdsCommon money(
        Json::Parse(R"({"type":"money","money":{"value":10},"adsMoney":{"value":2000,"currency":"Gold"}})"));
    EXPECT_EQ(std::pair(money.VipText(), money.AdsBonusText()), std::pair(std::string("0"), std::string("2,000")));
    EXPECT_THAT(money.GetSpriteForAds(), testing::StartsWith("gold"));

    // For a consumable the lifetime fields carry the amounts: 3 ordinarily and 6 for VIPs.
    const EntityVipWithAdsCommon items(
        Json::Parse(R"({"type":"consumable","consumable":{"id":1,"amount":3,"vipAmount":6,"adsAmount":1}})"));
    EXPECT_EQ(std::tuple(items.Lifetime, items.VipText(), items.VipLifetime, items.AdsBonusText()),
              std::tuple(3, "6", 6, "1"));

    // A decal has real lifetimes and no amount, so Amount stays 0.
    const EntityVipWithAdsCommon decal(
        Json::Parse(R"({"type":"decal","decal":{"lifetime":1,"vipLifetime":2,"adsLifetime":3}})"));
    EXPECT_EQ(std::tuple(decal.Lifetime, decal.VipLifetime, decal.AdsLifetime, decal.Amount), std::tuple(1, 2, 3, 0));
}

TEST_F(Rewards, OfAnUnknownKindOrConsumableAreLoggedAndGiveNothing) {
    // The id 99 isn't in the catalogue, so the amount of 3 is dropped to 0 and no picture is
    // given.
    const Novaru::Entity unknown(Json::Parse(R"({"type":"consumable","consumable":{"id":99,"amount":3}})"));
    EXPECT_EQ(unknown.amount, 0);
    EXPECT_EQ(unknown.GetSprite(false, gameData), "");
    EXPECT_EQ(game.Logged("Reference for unknown consumable! id = 99"), 1);

    // A kind that can't be read leaves the reward as money worth 0 silver, which is why the log
    // names money and not the word from the JSON.
    EXPECT_EQ(Novaru::Entity(Json::Parse(R"({"type":"pony"})")).Price(), Silver(0));
    EXPECT_EQ(game.Logged("Entity parsing errors!!! type  = money"), 1);
}
