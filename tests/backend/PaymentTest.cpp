#include "Customer.h"
#include "backend/Call.h"
#include "backend/Goods.h"
#include "game/common/prices/ShopPrices.h"
#include "platform/store/StandInToken.h"
#include "support/Fuzz.h"

using engine::Json;
using platform::StandInToken;

namespace {

struct Payment : Customer {
    Payment() {
        server.Configure(Json::Parse(R"({"options":{"DiscountOfferItems":{"BankOffers":[],"VIPOffers":[]}}})"));
    }

    std::string TokenFor(const std::string& item) { return StandInToken::Make(item, server.UnixTime()); }
    static Json Validate(BareClient& client, const std::string& item, const std::string& token) {
        return client.Post("/billing/rustore/purchase/validate", {{"itemId", item}, {"purchaseToken", token}});
    }
    Json Buy(const std::string& item) { return Validate(caller, item, TokenFor(item)); }
    std::int64_t VipDaysLeft() { return (Profile()["VipExpiration"].AsInteger() - server.UnixTime() + 60) / DAY; }

    void GiveGoods(const backend::Goods& goods) {
        server.Visit([&](backend::World& world) {
            backend::Call call(world, {{"token", caller.token}});
            backend::Give(call, goods);
            world.accounts.Store(call.Player());
        });
    }
};

}  // namespace

TEST_F(Payment, GivesItsGoodsOnceAndTheNextSaveGetsTheWholeProfile) {
    caller.Save("{}", 100, 0);
    const std::string token = TokenFor("novaru_550_gold");
    for (int round = 0; round < 2; ++round) {
        const Json answer = Validate(caller, "novaru_550_gold", token);
        EXPECT_EQ(answer["payment"], 1);
        EXPECT_EQ(answer["profileChanges"]["Gold"], 550);
    }
    EXPECT_EQ(caller.Save("{}", 101, 100)["data"]["Gold"], 550);
    EXPECT_TRUE(caller.Save("{}", 102, 101).IsNull());
    for (const auto& file : std::filesystem::directory_iterator(DataFolder() / "server"))
        EXPECT_FALSE(engine::ReadFile(file.path()).value_or("").contains(token)) << file.path();
}

TEST_F(Payment, SwitchesANetworksAdvertisingOffForTheDaysThatItPromises) {
    server.Configure(Json::Parse(R"({"options":{"AdsServices":{"ApplovinMax":{"freeAdsDays":3},"EngineAds":{}}}})"));
    const auto networks = [this] { return caller.LogIn()["options"]["AdsServices"].ToText(); };
    const std::string all = networks();
    Buy("novaru_250_gold");
    EXPECT_EQ(networks(), R"({"EngineAds":{}})");
    server.SetDaysAhead(4);
    EXPECT_EQ(networks(), all);
}

TEST_F(Payment, ABadOneGetsZeroAndNoError) {
    BareClient stranger(*this, server.ClientSettings());
    stranger.LogIn();
    const std::string strangers = TokenFor("novaru_250_gold");
    ASSERT_EQ(Validate(stranger, "novaru_250_gold", strangers)["payment"], 1);

    const std::pair<std::string, std::string> cases[] = {{"novaru_250_gold", strangers},
                                                         {"novaru_7000_gold", TokenFor("novaru_250_gold")},
                                                         {"novaru.250_gold", TokenFor("novaru.250_gold")},
                                                         {"moon", TokenFor("moon")},
                                                         {"novaru_250_gold", "novaru_250_gold:1:abc"},
                                                         {"", ""}};
    for (const auto& [item, token] : cases) {
        const Json answer = Validate(caller, item, token);
        EXPECT_EQ(std::pair(answer["status"], answer["payment"]), std::pair(Json(1), Json(0))) << item;
    }
    EXPECT_EQ(Profile()["Gold"], 0);
}

TEST_F(Payment, AClosedStoreTakesNoNewOneAndTellsItsClients) {
    const std::string old = TokenFor("novaru_250_gold");
    Validate(caller, "novaru_250_gold", old);
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    EXPECT_EQ(Buy("novaru_250_gold")["payment"], 0);
    EXPECT_EQ(Validate(caller, "novaru_250_gold", old)["payment"], 1);
    EXPECT_EQ(Profile()["Gold"], 250);
    EXPECT_EQ(server.ClientSettings()["store"]["acceptStandIn"], false);
}

TEST_F(Payment, TheStoreNeutralPathFollowsTheSameRules) {
    const std::string receipt = Json::Object({{"Payload", TokenFor("novaru.10000_silver")}}).ToText();
    for (int round = 0; round < 2; ++round)
        EXPECT_EQ(caller.Post("/billing/google/", {{"itemId", "novaru.10000_silver"}, {"receipt", receipt}})["payment"],
                  1);
    EXPECT_EQ(caller.Post("/billing/google/", {{"itemId", "novaru.10000_silver"}, {"receipt", "[["}})["payment"], 0);
    EXPECT_EQ(Profile()["Silver"], 55'000);
}

TEST_F(Payment, VipFillsALargerTankAndARenewalCountsByTheTimeOfPayment) {
    Give(R"({"Fuel":2})");
    const Json changes = Buy("novaru_3_vip")["profileChanges"];
    EXPECT_EQ(std::tuple(changes["IsPlayerVip"].AsBool(), changes["MaxFuel"].AsInteger(), changes["Fuel"].AsDouble()),
              std::tuple(true, 12, 12.));
    EXPECT_EQ(VipDaysLeft(), 3);

    Give(R"({"Fuel":2})");
    Buy("novaru_7_vip");
    EXPECT_EQ(VipDaysLeft(), 3 + 9);
    EXPECT_LT(Profile()["Fuel"].AsDouble(), 3);

    const std::string paidAsVip = TokenFor("novaru_1_vip");
    server.SetDaysAhead(20);
    caller.Save(R"({"MaxFuel":20})", 100, 0);
    EXPECT_EQ(std::pair(Profile()["MaxFuel"], Profile()["IsPlayerVip"]), std::pair(Json(10), Json(false)));
    Validate(caller, "novaru_1_vip", paidAsVip);
    EXPECT_EQ(VipDaysLeft(), 2);
}

TEST_F(Payment, AFullTankCostsThreeGoldTimesTheMultiplier) {
    server.Configure(Json::Parse(R"({"options":{"GameData":{"PricesMultipliers":
        {"isEnabled":true,"groups":[{"minExperience":0,"multiplier":2}]}}}})"));
    Give(R"({"Fuel":1,"Gold":5})");
    EXPECT_EQ(caller.Post("/shop/buyFullFuel")["error"], int(backend::Error::SHOP_NOT_ENOUGH_MONEY));
    Give(R"({"Gold":7})");
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(caller.Post("/shop/buyFullFuel")["profileChanges"]["Fuel"].AsDouble(), 10);
        EXPECT_EQ(Profile()["Gold"], 1);
    }
}

TEST_F(Payment, GoodsBringAnArmedSoldierOrHisPrice) {
    GiveGoods({.consumables = {{1, 5}, {999, 5}}, .soldier = 6, .pattern = 2, .weapon = 3, .crew = 1});
    const Json unit = Profile()["Rozar"]["6"];
    EXPECT_EQ(std::tuple(unit["camouflageId"], unit["decalId"], unit["ownedDecals"].Size()),
              std::tuple(Json(2), Json(3), 2u));
    EXPECT_EQ(Profile()["Consumables"].ToText(), R"({"1":{"id":1,"count":5}})");
    EXPECT_EQ(Profile()["MaxFuel"], 12);
    EXPECT_EQ(Profile()["Crews"].Size(), 1u);

    Json price;
    server.Visit([&](backend::World& world) { price = ShopPrices::OfUnit(world.options["TanksData"], 6); });
    Give(R"({"Gold":0,"Silver":0})");
    GiveGoods({.soldier = 6});
    EXPECT_EQ(Profile()["Gold"].AsInteger() + Profile()["Silver"].AsInteger(), price["value"].AsInteger());

    Give(R"({"Silver":0})");
    for (int gift = 0; gift < 2; ++gift) GiveGoods({.crew = 2});
    EXPECT_EQ(std::pair(Profile()["Crews"].Size(), Profile()["Silver"]), std::pair(2uz, Json(12000)));

    GiveGoods({.pattern = 2});
    const Json current = Profile()["Rozar"]["1"];
    EXPECT_EQ(std::pair(current["camouflageId"], current["ownedCamouflages"][0uz]["id"]), std::pair(Json(0), Json(2)));
}

FUZZ(StandInToken, Parse, "novaru_1_vip:1798310000:00112233445566778899aabbccddeeff") {
    if (const auto token = StandInToken::Parse(input)) EXPECT_TRUE(input.starts_with(token->productId + ':'));
}
