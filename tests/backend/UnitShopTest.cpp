#include "Customer.h"

using engine::Json;

namespace {

struct UnitPaths : Customer {
    Json Post(const std::string& path, int unitId, int weaponId = 1) {
        return caller.Post("/shop/" + path,
                           {{"tankId", std::to_string(unitId)}, {"decalId", std::to_string(weaponId)}});
    }
    void SetPrice(std::string_view price) {
        server.Visit([&](backend::World& world) {
            world.options.Edit("TanksData").Edit("tanks").Edit(1).Set("price", Json::Parse(price));
        });
    }
    void Flag(std::size_t index, const char* flag) {
        server.Visit(
            [&](backend::World& world) { world.options.Edit("TanksData").Edit("tanks").Edit(index).Set(flag, 1); });
    }
};

}  // namespace

TEST_F(UnitPaths, ABoughtUnitIsPaidUnarmedAndEarnsDoubleExperience) {
    Give(R"({"Experience":1000})");
    const Json changes = Post("buyTank", 2)["profileChanges"];
    EXPECT_EQ(changes["Silver"], 500);
    EXPECT_EQ(changes["DoubleExpTanks"].ToText(), "[1,2]");
    EXPECT_EQ(changes["Rozar"].Size(), 2u);
    EXPECT_EQ(changes["Rozar"]["2"]["ownedDecals"].ToText(), "[]");
    EXPECT_EQ(Profile()["CurrentTank"], 1);

    const Json installed = Post("installTank", 2)["profileChanges"];
    EXPECT_EQ(installed["CurrentTank"], 2);
    EXPECT_EQ(installed["Rozar"], Profile()["Rozar"]);
}

TEST_F(UnitPaths, RefusalsSayWhyAndChangeNothing) {
    Give(R"({"Experience":100000,"Silver":999999,"Gold":80})");  // level 15
    Flag(3, "hidden");
    Flag(4, "special");
    Flag(6, "comingSoon");
    const Json before = Profile();
    const std::tuple<const char*, int, int> cases[] = {
        {"buyTank", 99, 12000}, {"buyTank", 3, 3000},     {"buyTank", 1, 1000}, {"buyTank", 4, 1000},
        {"buyTank", 5, 1000},   {"buyTank", 7, 1000},     {"buyTank", 8, 1000}, {"buyTank", 9, 1000},
        {"buyDecal", 2, 12000}, {"installTank", 2, 12000}};
    for (const auto& [path, unitId, code] : cases) EXPECT_EQ(Post(path, unitId)["error"], code) << path << unitId;
    for (const char* member : {"Gold", "Silver", "Rozar", "CurrentTank"}) EXPECT_EQ(Profile()[member], before[member]);
}

TEST_F(UnitPaths, AFaultyPriceSellsNothingAndPaysNothingOut) {
    Give(R"({"Experience":1000,"Gold":100})");
    for (const char* price :
         {R"({"value":-500,"currency":"Silver"})", R"({"value":5,"currency":"Gems"})",
          R"({"value":"5","currency":"Gold"})", R"({"currency":"Gold"})", R"({"value":5})", "null"}) {
        SetPrice(price);
        EXPECT_EQ(Post("buyTank", 2)["error"], 1000) << price;
    }
    SetPrice(R"({"value":5,"currency":" gold"})");
    Post("buyTank", 2);
    EXPECT_EQ(std::pair(Profile()["Gold"], Profile()["Silver"]), std::pair(Json(95), Json(5000)));
}

TEST_F(UnitPaths, AVipUnitNeedsVipButNoLevel) {
    Give(fmt::format(R"({{"Gold":950,"VipExpiration":{}}})", server.UnixTime() - 1));
    EXPECT_EQ(Post("buyTank", 9)["error"], 1000) << "the VIP account has run out";
    Give(fmt::format(R"({{"VipExpiration":{}}})", server.UnixTime() + 100));
    EXPECT_EQ(Post("buyTank", 9)["profileChanges"]["Gold"], 0);
}

TEST_F(UnitPaths, TheStandardWeaponIsFreeListedOnceAndDisplacesNothing) {
    Post("buyDecal", 1);
    const Json unit = Post("buyDecal", 1)["profileChanges"]["Rozar"]["1"];
    EXPECT_EQ(std::tuple(unit["decalId"], unit["ownedDecals"].Size(), Profile()["Silver"]),
              std::tuple(Json(1), 1u, Json(5000)));
    EXPECT_GT(unit["ownedDecals"][0uz]["deathTime"].AsInteger(), server.UnixTime() + 90LL * 365 * 86'400);

    Give(R"({"Rozar":{"1":{"decalId":3,"ownedDecals":[{"id":3,"lifetime":72,"deathTime":4000000000}]}}})");
    const Json armed = Post("buyDecal", 1)["profileChanges"]["Rozar"]["1"];
    EXPECT_EQ(std::pair(armed["decalId"], armed["ownedDecals"].Size()), std::pair(Json(3), 2uz));
}
