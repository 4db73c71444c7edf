#include "Customer.h"
#include "game/common/prices/Discounts.h"
#include "platform/store/StandInToken.h"

using engine::Json;
using platform::StandInToken;

namespace {

/// A player of level 30, in the week of the first set.
struct SalesOfServer : Customer {
    SalesOfServer() { Give(R"({"Experience":16383600,"Gold":1000,"Silver":0})"); }

    Json LogIn() { return caller.LogIn()["options"]["DiscountOfferItems"]; }
    std::string Pay(const std::string& item) { return StandInToken::Make(item, server.UnixTime()); }
    Json Validate(const std::string& item, const std::string& token) {
        return caller.Post("/billing/rustore/purchase/validate", {{"itemId", item}, {"purchaseToken", token}});
    }
    Json Buy(const std::string& item) { return Validate(item, Pay(item))["profileChanges"]; }
    Json BuyUnit(int id) { return caller.Post("/shop/buyTank", {{"tankId", std::to_string(id)}})["profileChanges"]; }
};

}  // namespace

TEST(Discounts, UnitsAndGearRoundInTheirOwnPrecision) {
    EXPECT_EQ(std::pair(Discounts::OffUnit(1000, 7), Discounts::OffBodykit(1000, 7)), std::pair(929, 930));
    EXPECT_EQ(std::pair(Discounts::OffUnit(150, 22), Discounts::OffBodykit(150, 22)), std::pair(117, 116));
    EXPECT_EQ(std::pair(Discounts::OffUnit(150, -5), Discounts::OffBodykit(150, 150)), std::pair(150, 0));
}

TEST_F(SalesOfServer, EachWeekHasItsOwnSetWithAllKindsAndNothingOfABaseKit) {
    std::vector<Json> lots;
    for (std::int64_t week = 0; week < 5; ++week) {
        server.SetDaysAhead(7 * week);
        const Json answer = caller.LogIn();
        const Json &options = answer["options"], &sale = options["DiscountOfferItems"];
        const std::int64_t end = sale["endTime"].AsInteger();
        EXPECT_NEAR(double(end - server.UnixTime()), 6.5 * DAY, 60);
        for (const char* list : {"BankOffers", "VIPOffers", "TankOffers", "CrewOffers", "PatternOffers", "DecalOffers"})
            EXPECT_EQ(sale[list][0uz]["endTime"], end) << list;
        EXPECT_TRUE(sale.ToText().contains("\"Gold\"") && sale.ToText().contains("\"Silver\""));
        for (const Json& kit : options["Kits"]["Base"].Items()) {
            EXPECT_EQ(Discounts::Running(sale["PatternOffers"], kit["camouflageId"].IntegerOr(-1), 0), 0);
            EXPECT_EQ(Discounts::Running(sale["DecalOffers"], kit["decalId"].IntegerOr(-1), 0), 0);
        }
        lots.push_back(sale["BankOffers"][0uz]["price"]);
    }
    EXPECT_EQ(std::ranges::count(lots, lots[0]), 2);
    EXPECT_EQ(lots[0], lots[4]);
}

TEST_F(SalesOfServer, ASessionKeepsItsSetUntilThatEnds) {
    Give(R"({"Silver":200000})");
    server.SetDaysAhead(7);
    EXPECT_EQ(BuyUnit(3)["Gold"], 1000 - 120);
    EXPECT_EQ(BuyUnit(4)["Silver"], 200'000 - 22'000);  // the new week's offer, which the client has not seen
    LogIn();
    EXPECT_EQ(BuyUnit(8)["Silver"], 178'000 - Discounts::OffUnit(120'000, 7));
}

TEST_F(SalesOfServer, EachKindGivesItsExtraTwiceInOneSale) {
    EXPECT_FALSE(Buy("novaru_250_gold").Has("IsGoldDiscountLimitReached"));
    EXPECT_EQ(Buy("novaru_250_gold")["IsGoldDiscountLimitReached"], true);
    EXPECT_EQ(Buy("novaru_250_gold")["Gold"], 1000 + 350 + 350 + 250);
    EXPECT_EQ(Buy("novaru_25000_silver")["Silver"], 175'000);
    for (int round = 0; round < 3; ++round) Buy("novaru_7_vip");
    EXPECT_EQ((Profile()["VipExpiration"].AsInteger() - server.UnixTime() + 60) / DAY, 10 + 10 + 9);

    for (const auto& [daysAhead, isReached] : {std::pair{1, true}, {7, false}, {0, true}}) {
        server.SetDaysAhead(daysAhead);
        LogIn();
        EXPECT_EQ(Profile()["IsGoldDiscountLimitReached"], isReached) << daysAhead;
    }
}

TEST_F(SalesOfServer, ALotGivesWhatItDidWhenItWasPaid) {
    const std::string token = Pay("novaru_250_gold");
    server.SetDaysAhead(7);
    EXPECT_EQ(Buy("novaru_250_gold")["Gold"], 1250);
    LogIn();
    EXPECT_EQ(Validate("novaru_250_gold", token)["profileChanges"]["Gold"], 1600);
}

TEST_F(SalesOfServer, AFlashSaleComesOnceAWeekAndLastsADayOrUntilItIsBought) {
    EXPECT_FALSE(Profile().Has("FlashSale"));  // he logged in at level 1
    Give(R"({"weeklyAwards":{}})");
    LogIn();
    EXPECT_FALSE(Profile().Has("FlashSale"));
    caller.Save("{}", 1, 0);  // whose answer tells of the tournament
    LogIn();
    const Json sale = Profile()["FlashSale"];
    EXPECT_EQ(sale["id"], "novaru.250_gold");
    EXPECT_NEAR(sale["lifetimeEnd"].AsDouble(), double(server.UnixTime() + DAY), 60);
    EXPECT_EQ(BuyUnit(3)["FlashSale"], sale);
    const Json squadNews = caller.Post("/platoons/add/platoon", {{"roomName", "squad_77"}})["profileChanges"];
    EXPECT_EQ(squadNews["FlashSale"], sale) << "a change without it would end the sale";

    server.SetDaysAhead(2);
    EXPECT_FALSE(Buy("novaru_10000_silver").Has("FlashSale"));
    LogIn();
    EXPECT_FALSE(Profile().Has("FlashSale"));

    server.SetDaysAhead(7);
    LogIn();
    EXPECT_EQ(Buy("novaru_250_gold")["FlashSale"]["id"], "novaru.550_gold");
    EXPECT_FALSE(Buy("novaru_550_gold").Has("FlashSale"));
    LogIn();
    EXPECT_FALSE(Profile().Has("FlashSale"));
}

TEST_F(SalesOfServer, AFlashSaleEndsWithTheWeeksOfferAtTheLatest) {
    server.SetDaysAhead(6);
    const Json end = LogIn()["endTime"];
    EXPECT_EQ(Profile()["FlashSale"]["lifetimeEnd"], end);
}

TEST_F(SalesOfServer, AClosedStoreHasNoOffersAndNoFlashSale) {
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    const Json sale = LogIn();
    EXPECT_EQ(sale["BankOffers"].Size() + sale["VIPOffers"].Size(), 0u);
    EXPECT_EQ(sale["TankOffers"].Size(), 2u);
    EXPECT_FALSE(Profile().Has("FlashSale"));
}
