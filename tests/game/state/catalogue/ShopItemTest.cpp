#include "game/state/catalogue/crews/CrewInfo.h"
#include "game/state/catalogue/products/IProductStore.h"
#include "support/Catalogue.h"

using Novaru::Core::Crews::CrewInfo;
using Novaru::Core::Shops::DiscountInfo;
using Novaru::Core::UnitsData::Common::UnitParameter;  // NOLINT(misc-unused-using-decls): used below

namespace {

CrewInfo Crew(std::string_view json) { return CrewInfo(JsonPrefs(json)); }

DiscountInfo Discount(int percent, double endTime) {
    return DiscountInfo(JsonPrefs(engine::Json::Object({{"discount", percent}, {"endTime", endTime}})));
}

struct OneProductStore : engine::Component, IProductStore {
    void OnWake() override { Current = this; }
    bool IsOnSale(std::string_view id) const override { return isReady && id == "known"; }
    bool isReady = false;
};

}  // namespace

COMPONENT(OneProductStore);

TEST(DiscountInfo, RoundsUpInSinglePrecision) {
    const GameWithClock game;
    const std::array<int, 3> CASES[] = {{100, 30, 70}, {999, 50, 500}, {1000, 15, 850}, {3, 33, 3},
                                        {7, 50, 4},    {125, 52, 60},  {40, 150, 0}};
    for (const auto& [full, percent, reduced] : CASES)
        EXPECT_EQ(Discount(percent, 0).GetDiscountPrice(Gold(full)), Gold(reduced)) << full;
}

TEST(ShopItem, IsCheaperUntilLessThanASecondOfItsDiscountIsLeft) {
    GameWithClock game;
    CrewInfo crew = Crew(R"({"price":{"value":100,"currency":"Gold"}})");
    EXPECT_EQ(crew.DiscountVal(), 0);
    crew.SetDiscount(Discount(30, game.START + 10.5));
    game.SetTime(game.START + 9);
    EXPECT_EQ(crew.DiscountedPrice(), Gold(70));
    EXPECT_FALSE(crew.Discount->IsStateChanged());

    game.SetTime(game.START + 10);
    EXPECT_EQ(crew.DiscountedPrice(), Gold(100));
    EXPECT_TRUE(crew.Discount->IsStateChanged());
    EXPECT_EQ(crew.DiscountVal(), 30);

    CrewInfo priceless = Crew("{}");
    priceless.SetDiscount(Discount(30, game.START + 99));
    EXPECT_FALSE(priceless.DiscountedPrice());
}

TEST(ShopItem, OpensWithLevelAndVip) {
    GameWithClock game;
    const CrewInfo crew = Crew(R"({"availabilityLevel":5,"vip":1})");
    for (const auto& [level, isLocked, isAvailable] :
         {std::tuple(4, true, false), {5, false, false}, {6, false, true}}) {
        game.ReachLevel(level);
        EXPECT_EQ(std::pair(crew.LockCondition(), crew.IsAvailableByLevel()), std::pair(isLocked, isAvailable))
            << level;
    }
    EXPECT_FALSE(crew.VipCondition());
    EXPECT_TRUE(Crew(R"({"vip":0,"isVip":true})").VipCondition());
    game.Get<ProfileInfo>().SetIsPlayerVIP(true);
    EXPECT_TRUE(crew.VipCondition());
}

TEST(ShopItem, IsInTheStoreOnceThatIsReadyAndKnowsIt) {
    Stage stage;
    EXPECT_FALSE(Crew(R"({"innapId":""})").DirectInAppData());
    const auto product = Crew(R"({"innapId":"known"})").DirectInAppData().value();
    EXPECT_FALSE(product.IsAvailableFromStore());

    auto& store = stage.Add<OneProductStore>();
    EXPECT_FALSE(product.IsAvailableFromStore());
    store.isReady = true;
    EXPECT_TRUE(product.IsAvailableFromStore());
    EXPECT_FALSE(Crew(R"({"innapId":"other"})").DirectInAppData()->IsAvailableFromStore());
}

TEST(CrewInfo, MultipliesItsBaseGainsByThoseOfALevel) {
    const Stage stage;
    const CrewInfo crew = Crew(R"({"id":8,"icon":7,"type":"heavy","baseArmorGain":1.1,"baseSpeedGain":1.5,"gains":[
        {"level":1,"armorGain":1.2,"damageGain":2,"speedGain":0,"rofGain":1,"consumableEffectParametersGain":1,"consumableItemParametersGain":1},
        {"level":2,"armorGain":9}]})");

    EXPECT_EQ(crew.FinalGain(UnitParameter::Armor, 1), 1.1f * 1.2f);
    EXPECT_EQ(crew.FinalGain(UnitParameter::Speed, 1), 1.5f);
    EXPECT_EQ(crew.FinalGain(UnitParameter::Damage, 1), 0);
    EXPECT_EQ(crew.FinalGain(UnitParameter::Magazine, 1), 0);
    EXPECT_EQ(crew.FinalGains(2).at(UnitParameter::Armor), 1.1f);
    EXPECT_EQ(std::tuple(crew.CurrentCrewUpgradesMaxLevel(), crew.HangarShopItemSprite(), crew.TypeOfCrew),
              std::tuple(1, "007", CrewInfo::CrewType::Heavy));
    EXPECT_EQ(stage.Logged("Error while parsing 'gains' data in CrewInfo (Id = 8)"), 1);
    EXPECT_EQ(stage.Logged("Crew (Id = 8) gains count not equal upgrades prices count!"), 1);
}

TEST(CrewInfo, HasPricesByGroupAndLevel) {
    const GameWithClock game;
    CrewInfo crew = Crew(R"({"price":{"value":1,"currency":"Silver"},"upgradePriceRatio":1.5,
        "pricesToGroups":[{"group":2,"price":{"value":50,"currency":"gold"}},{"group":0,"price":{"value":9}}],
        "upgradesPrices":[{"level":2,"price":{"value":1,"currency":0}},{"level":2,"price":{"value":7,"currency":1}}]})");
    crew.SetDiscount(Discount(10, game.START + 5));

    EXPECT_EQ(crew.GetActualPrice(3), Gold(50));
    EXPECT_EQ(crew.GetActualDiscountPrice(3), Gold(45));
    EXPECT_EQ(crew.GetActualPrice(1), Silver(1));
    EXPECT_EQ(crew.GetPriceForNextUpgrade(2), Gold(10));
    EXPECT_FALSE(crew.GetPriceForNextUpgrade(3));
}
