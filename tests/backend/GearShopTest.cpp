#include "Customer.h"
#include "game/common/prices/CrewPrices.h"

using engine::Json;

namespace {

struct GearPaths : Customer {
    GearPaths() { Give(R"({"Experience":100000,"Silver":100000,"Gold":100})"); }  // level 15

    Json Post(const std::string& path, const std::string& item = "", int unitId = 1) {
        return caller.Post(
            "/shop/" + path,
            {{"tankId", std::to_string(unitId)}, {"camouflageId", item}, {"decalId", item}, {"module", item}});
    }
    /// So that the price of a quick delivery shows how much of it is left.
    void MakeQuickDeliveriesDear() {
        server.Visit([](backend::World& world) {
            world.options.Edit("TanksData").Edit("modules").Edit(0).Set("speedupPrices", Json::Parse("[1,4,10,30,60]"));
        });
    }
    static Json Unit(const Json& answer) { return answer["profileChanges"]["Rozar"]["1"]; }
};

}  // namespace

TEST_F(GearPaths, ARentIsPaidInstalledLengthenedAndEnds) {
    Post("buyCamouflage", "1");
    const Json first = Unit(Post("buyCamouflage", "2"));
    const Json second = Unit(Post("buyCamouflage", "2"));
    EXPECT_EQ(Profile()["Silver"], 100000 - 600 - 2 * 900);
    EXPECT_EQ(second["camouflageId"], 2);
    EXPECT_EQ(second["ownedCamouflages"][1uz]["deathTime"].AsInteger(),
              first["ownedCamouflages"][1uz]["deathTime"].AsInteger() + 72 * HOUR);
    EXPECT_EQ(Unit(Post("installCamouflage", "1"))["camouflageId"], 1);

    Wait(73 * HOUR);
    EXPECT_EQ(Post("installCamouflage", "1")["error"], 1000);
    EXPECT_EQ(Unit(Post("installDecal", "1"))["camouflageId"], 2);
}

TEST_F(GearPaths, RefusalsSayWhyAndChangeNothing) {
    Give(R"({"Silver":100,"Rozar":{"1":{"moduleLevels":{"Engine":5}}}})");
    server.Visit(
        [](backend::World& world) { world.options.Edit("TanksData").Edit("decals").Edit(1).Set("hidden", 1); });
    const Json before = Profile();
    const std::tuple<const char*, const char*, int> cases[] = {
        {"buyCamouflage", "1", 3000},  {"buyCamouflage", "7", 1000},  {"buyCamouflage", "8", 1000},
        {"buyCamouflage", "99", 1000}, {"buyDecal", "2", 1000},       {"installDecal", "3", 1000},
        {"buyModule", "Armor", 3000},  {"buyModule", "Engine", 1000}, {"buyModule", "Wings", 1000},
        {"deliverModule", "", 1000}};
    for (const auto& [path, item, code] : cases) {
        EXPECT_EQ(Post(path, item)["error"], code) << path << item;
        EXPECT_EQ(Post(path, item, 2)["error"], 12000) << path;
    }
    for (const char* member : {"Gold", "Silver", "Rozar"}) EXPECT_EQ(Profile()[member], before[member]);
}

TEST_F(GearPaths, OneModuleIsOnItsWayUntilItIsDueOrPaidFor) {
    MakeQuickDeliveriesDear();
    EXPECT_EQ(Unit(Post("buyModule", "Armor"))["awaitedModule"], "Armor");
    EXPECT_EQ(Profile()["Silver"], 100000 - 450);
    EXPECT_EQ(Post("buyModule", "Cannon")["error"], 1000);
    Wait(8);
    EXPECT_EQ(Unit(Post("deliverModule"))["moduleLevels"]["Armor"], 1);
    EXPECT_EQ(Profile()["Gold"], 100);

    Post("buyModule", "Armor");
    Wait(5 * 60);
    EXPECT_EQ(Unit(Post("deliverModule"))["moduleLevels"]["Armor"], 2);
    EXPECT_EQ(Profile()["Gold"], 97);  // 10 of the 15 minutes that cost 4, rounded up
}

TEST_F(GearPaths, AnOrderIsPaidOnlyAtThePriceThatWasShown) {
    MakeQuickDeliveriesDear();
    const auto order = [this](const std::string& path, engine::WebForm form, int price, const char* currency) {
        form.AddField("price", std::to_string(price));
        form.AddField("currency", currency);
        return caller.Post("/shop/" + path, form)["error"].IntegerOr(0);
    };
    const std::tuple<const char*, engine::WebForm, int> cases[] = {
        {"buyTank", {{"tankId", "2"}}, 4500},
        {"buyCamouflage", {{"tankId", "1"}, {"camouflageId", "2"}}, 900},
        {"buyConsumable", {{"consumableId", "1"}}, 600},
        {"buyModule", {{"tankId", "1"}, {"module", "Armor"}, {"level", "1"}}, 450}};
    for (const auto& [path, form, price] : cases) {
        const Json silver = Profile()["Silver"];
        for (const auto& [shown, currency] : {std::pair(price - 1, "Silver"), {price + 1, "Silver"}, {price, "Gold"}})
            EXPECT_EQ(order(path, form, shown, currency), 3001) << path;
        EXPECT_EQ(Profile()["Silver"], silver);
        EXPECT_EQ(order(path, form, price, "silver"), 0) << path;
        EXPECT_EQ(Profile()["Silver"], silver.AsInteger() - price);
    }
    Wait(12);
    EXPECT_EQ(order("buyModule", {{"tankId", "1"}, {"module", "Armor"}, {"level", "1"}}, 1350, "Silver"), 3001);
    EXPECT_EQ(order("buyModule", {{"tankId", "1"}, {"module", "Armor"}, {"level", "2"}}, 1350, "Silver"), 0);
    Wait(5 * 60 + 10);
    for (const auto& [shown, error] : {std::pair(1, 3001), {4, 3001}, {3, 0}})
        EXPECT_EQ(order("deliverModule", {{"tankId", "1"}}, shown, "Gold"), error) << shown;
}

TEST_F(GearPaths, WhoWaitsNeverPaysMoreToFinishADeliveryOrATrainingAtOnce) {
    Json catalogue;
    server.Visit([&](const backend::World& world) { catalogue = world.options["TanksData"]; });
    const auto expectFalling = [](const Json& bandList, const Json& priceList, auto priceOf) {
        std::vector<float> bands, prices;
        for (const Json& band : bandList.Items()) bands.push_back(float(band.AsDouble()));
        for (const Json& price : priceList.Items()) prices.push_back(float(price.AsDouble()));
        int last = std::numeric_limits<int>::max();
        for (float minutesLeft = bands.back(); minutesLeft > 0; minutesLeft -= .5f) {
            const int price = priceOf(bands, prices, minutesLeft);
            EXPECT_LE(price, last) << minutesLeft;
            last = price;
        }
    };
    const Json& modules = catalogue["modules"][0uz];
    expectFalling(modules["inventionTime"], modules["speedupPrices"],
                  [](const auto&... figures) { return ModulePrices::OfQuickDelivery(figures...).value(); });
    const Json& training = catalogue["crews"]["speedupUpgradesPrices"];
    expectFalling(training["inventionTime"], training["prices"], CrewPrices::OfQuickDelivery);
}
