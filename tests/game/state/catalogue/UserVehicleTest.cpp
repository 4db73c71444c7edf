#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/soldier/BodykitController.h"
#include "game/state/catalogue/crews/ICrewSelection.h"
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/PatternInEditor.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/IModuleReceiver.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorEx.h"
#include "game/ui/pages/GUIPager.h"
#include "support/Catalogue.h"

using namespace Novaru::Core;
using namespace Novaru::Core::UPC::UnitParameterCalculatorEx;
using namespace Novaru::Global::Messages;
using enum UnitParameter;
using engine::Json;
using testing::ElementsAre;

namespace {

template <class TBodykit> struct Pool : ShopItemPool<TBodykit> {
    ShopItemPool<TBodykit>::ItemList GetItems() override { return items; }
    ShopItemPool<TBodykit>::ItemList items;
};

struct Painter : BodykitController {
    void DrawCamouflage(std::shared_ptr<Pattern> camo, int tankId) override {
        drawn.push_back(fmt::format("pattern {} on {}", camo ? camo->id : 0, tankId));
    }
    void ResetCamouflageTexture() override { drawn.emplace_back("no pattern"); }
    void DrawDecal(int decalId, HangarVehicle&) override { drawn.push_back(fmt::format("weapon {}", decalId)); }
    void DrawDecal(std::shared_ptr<Decal> decal) override {
        drawn.push_back(fmt::format("decal {}", decal ? decal->id : 0));
    }
    void ResetDecal() override { drawn.emplace_back("no decal"); }
    void RefreshDefaultMaterials() override {}
    void RefreshCurrentMaterials() override {}
    std::vector<std::string> drawn;
};

struct Armory : engine::Component, IModuleReceiver {
    void OnWake() override { IModuleReceiver::Current = this; }
    void ModuleReceived(UserVehicle&, ModuleType type) override { received.push_back(type); }
    std::vector<ModuleType> received;
};

struct ShopWithCrew : Shop {
    std::optional<Novaru::SubCore::Crews::UserCrew> GetInstalledCrew() const override { return crew; }
    std::optional<Novaru::SubCore::Crews::UserCrew> crew;
};

struct CrewInView : Crews::ICrewSelection {
    const Item* CurrentItem() const override { return &item; }
    Item item;
};

/// Unit 7, whose armor and tracks both raise its armor, with patterns 3 and 5 and decals 2 and 4 in the shops.
struct Units : testing::Test {
    Units() {
        info->LoadFromDictionary(Json::Parse(R"({"id":7,"tankGroup":2,"price":{"currency":"Gold"},
            "baseArmor":100,"baseDamage":50,"baseSpeed":40,"baseMagazine":30,
            "cannonUpgrades":[{"primaryGain":4,"secondaryGain":1},{"primaryGain":9,"secondaryGain":2}],
            "armorUpgrades":[{"primaryGain":20}],"tracksUpgrades":[{"primaryGain":15}]})"));
        TankModules::Set(ModuleType::Cannon, {.primaryParameter = Damage, .secondaryParameter = RocketDamage});
        TankModules::Set(ModuleType::Armor, {.primaryParameter = Armor});
        TankModules::Set(ModuleType::Tracks, {.primaryParameter = Armor});
        game.Add<Pool<Pattern>>().items = {Make<Pattern>(R"({"id":3,"armorGain":0.1,"magazineGain":0.1})"),
                                           Make<Pattern>(R"({"id":5,"speedGain":0.5})")};
        game.Add<Pool<Decal>>().items = {Make<Decal>(R"({"id":2,"armorGain":0.05,"magazineGain":5,"lifetime":1})"),
                                         Make<Decal>(R"({"id":4})")};
    }

    template <class TBodykit> std::shared_ptr<TBodykit> Make(std::string_view json) {
        auto& definition = game.Add<PatternInEditor>();
        definition.textureMask = "woodland";
        definition.LoadFromDictionary(Json::Parse(json));
        return std::make_shared<TBodykit>(definition);
    }
    engine::Owned<UserVehicle> NewUnit() { return engine::Owned<UserVehicle>(game.services.Create<UserVehicle>(info)); }
    /// Pattern 3 and decal 2, each for an hour.
    void Dress() {
        upgrades->OwnedCamouflages().emplace_back(3, 1);
        upgrades->SetCamouflageId(3);
        upgrades->OwnedDecals().emplace_back(2, 1);
        upgrades->SetDecalId(2);
    }
    void InstallArmorAndTracks() {
        upgrades->SetModuleLevel(ModuleType::Armor, 1);
        upgrades->SetModuleLevel(ModuleType::Tracks, 1);
    }
    void TickAfterHours(double hours) {
        game.SetTime(game.START + std::int64_t(hours * 3600));
        HangarController::OnTimerTick->Raise(GameData::CurrentTimeStamp().seconds);
    }

    GameWithClock game;
    UPC::UnitParameterCalculator& calculator = game.Get<UPC::UnitParameterCalculator>();
    std::shared_ptr<VehicleInfo> info = std::make_shared<VehicleInfo>();
    std::shared_ptr<VehicleUpgrades> upgrades = std::make_shared<VehicleUpgrades>(7);
    std::shared_ptr<Crews::CrewInfo> crew = std::make_shared<Crews::CrewInfo>(JsonPrefs(R"({"baseArmorGain":1.2})"));
    engine::SceneObject& object = game.Load("7_Soldier_Marine: HangarVehicle, Painter");
    HangarVehicle& inHangar = *object.Get<HangarVehicle>();
    std::vector<std::string>& drawn = object.Get<Painter>()->drawn;
    engine::Owned<UserVehicle> unit = NewUnit();
};

}  // namespace

COMPONENT(Pool<Pattern>);
COMPONENT(Pool<Decal>);
COMPONENT(Painter);
COMPONENT(Armory);
COMPONENT(ShopWithCrew);

TEST_F(Units, TheCalculatorJoinsFiveInputsAndLetsTheLaterModuleDecide) {
    Dress();
    InstallArmorAndTracks();
    Shop::CurrentVehicle = &unit->SetUp(upgrades);
    CrewInView crews;
    crews.item = {crew, {.Level = 1}};

    const ParameterTable table = calculator.NewCalculationByCurrentUnit(&crews).Calculate();
    EXPECT_EQ(table.size(), 8u);
    EXPECT_FLOAT_EQ(table.at(Armor), 100 * 1.2f + 15 + 10 + 5);
    EXPECT_FLOAT_EQ(table.at(Magazine), 30 + 3 + 5);
    EXPECT_EQ(table.at(Speed), 40);
    EXPECT_EQ(calculator.FillCrewGains(crew.get(), 0).Calculate().at(Armor), 130);
    EXPECT_EQ(calculator.FillPatternGains(99).Calculate().at(Armor), 120);
    EXPECT_EQ(calculator.NewCalculation().Calculate().at(Armor), 100);
    EXPECT_EQ(unit->GetParameterValue(Armor), 130);
    EXPECT_THROW(unit->GetParameterValue(FireRange), std::out_of_range);
}

TEST_F(Units, APreviewChangesOnlyWhatItsModuleRaises) {
    Dress();
    upgrades->SetModuleLevel(ModuleType::Cannon, 1);
    Shop::CurrentVehicle = &unit->SetUp(upgrades);
    ParameterTable expected, previewed;
    calculator.NewCalculationByCurrentUnit(nullptr)
        .Calculate(expected)
        .FillModuleGain(*info, *upgrades, ModuleType::Cannon, 2)
        .Calculate(previewed);
    EXPECT_FALSE(ExEquals(expected, previewed));

    expected[Damage] = 59;
    expected[RocketDamage] = 2;
    EXPECT_TRUE(ExEquals(expected, previewed)) << ExToString(previewed, ' ');
    for (int level : {0, 3})
        EXPECT_EQ(calculator.FillModuleGain(*info, *upgrades, ModuleType::Cannon, level).Calculate(), expected);
}

TEST(ParameterTables, AreWrittenInOrderAndComparedWhole) {
    const ParameterTable table{{Speed, 7.5f}, {Armor, 150}};
    EXPECT_EQ(ExToString(table, ' '), "Armor: 150.0000; Speed: 7.5000;");
    EXPECT_TRUE(ExEquals(table, {{Speed, 7.500001f}, {Armor, 150}}));
    EXPECT_FALSE(ExEquals(table, {{Speed, 7.5f}}));
}

TEST_F(Units, OwnTablesAddModulesUpAndCountAPatternsMagazineInRounds) {
    Dress();
    InstallArmorAndTracks();
    unit->SetUp(upgrades);
    EXPECT_FLOAT_EQ(unit->GetRealParameters({}).at(Armor), 100 + 20 + 15 + 10 + 5);
    EXPECT_FLOAT_EQ(unit->GetRealParameters({}).at(Magazine), 30 + 0.1f + 5);
    EXPECT_FLOAT_EQ(unit->GetRealParameters({.decal = true, .modules = true}).at(Armor), 110);

    game.Add<ShopWithCrew>().crew = {.Info = crew};
    EXPECT_FLOAT_EQ(unit->GetParametersWith<Pattern>(5).at(Armor), 120 + 35 + 5);
    EXPECT_FLOAT_EQ(unit->GetParametersWith<Pattern>(5).at(Speed), 60);
    EXPECT_FLOAT_EQ(unit->GetParametersWith<Decal>(4).at(Armor), 120 + 35 + 10);

    ParameterTable table{{Damage, 50}, {RocketDamage, 5}};
    for (int level : {0, 2, 3}) unit->ApplyModule(table, ModuleType::Cannon, level, false);
    EXPECT_EQ(table, (ParameterTable{{Damage, 41}, {RocketDamage, 3}}));
}

TEST_F(Units, ADeliveryArrivesOnceHoweverManyShareTheRecord) {
    const auto& received = game.Add<Armory>().received;
    upgrades->awaitedModule = ModuleType::Cannon;
    upgrades->moduleReadyTime = {1000};
    const auto twin = NewUnit();
    unit->SetUp(inHangar, upgrades).SetUp(inHangar, upgrades);
    twin->SetUp(inHangar, upgrades);
    EXPECT_TRUE(*unit == *twin);

    HangarController::OnTimerTick->Raise(999);
    EXPECT_EQ(unit->GetModuleLevel(ModuleType::Cannon), 0);
    HangarController::OnTimerTick->Raise(1000);
    EXPECT_EQ(std::tuple(unit->GetModuleLevel(ModuleType::Cannon), upgrades->awaitedModule,
                         upgrades->moduleReadyTime.seconds),
              std::tuple(1, ModuleType::None, 3.4028234663852886e38));
    EXPECT_EQ(unit->GetParameterValue(Damage), 50);

    unit->ReceiveModule();
    upgrades->awaitedModule = ModuleType::Armor;
    upgrades->moduleReadyTime = {};
    HangarController::OnTimerTick->Raise(2000);
    EXPECT_THAT(received, ElementsAre(ModuleType::Cannon)) << "both have stopped listening";
}

TEST_F(Units, AUnitKeepsItsRecordAndListensOnlyWhileItIsHeld) {
    upgrades->awaitedModule = ModuleType::Cannon;
    unit->SetUp(inHangar, upgrades);
    unit = nullptr;
    HangarController::OnTimerTick->Raise(1);
    EXPECT_EQ(upgrades->awaitedModule, ModuleType::Cannon);

    unit = NewUnit();
    EXPECT_EQ(unit->SetUp(nullptr).GetParameterValue(Armor), 100);
    unit->SetUp(std::exchange(upgrades, nullptr)).ReceiveModule();
    EXPECT_EQ(unit->GetModuleLevel(ModuleType::Cannon), 1);
}

TEST_F(Units, AnExpiredPatternGivesWayToTheNext) {
    const auto& expired = game.Heard<PatternExpiredMessage>();
    upgrades->OwnedCamouflages() = {{3, 1}, {8, 2}, {5, 3}};
    upgrades->SetCamouflageId(8);
    game.SetTime(game.START + 3601);
    unit->SetUp(inHangar, upgrades);
    ASSERT_EQ(expired.size(), 1u);
    EXPECT_EQ(expired[0].PatternId, 8) << "another one went; the installed one is named";

    TickAfterHours(2.5);
    EXPECT_EQ(std::pair(expired.at(1).PatternId, upgrades->CamouflageId()), std::pair(0, 5));
    TickAfterHours(3.5);
    EXPECT_THAT(drawn, ElementsAre("pattern 0 on 7", "pattern 5 on 7", "pattern 0 on 7"));

    upgrades->OwnedCamouflages().emplace_back(3, 0);
    TickAfterHours(9);
    EXPECT_EQ(expired.size(), 3u) << "it stopped listening when none was left";
}

TEST_F(Units, AnExpiredDecalGoesAtOnceAndIsToldOfIfItWasInstalled) {
    const auto& expired = game.Heard<DecalExpiredMessage>();
    upgrades->OwnedDecals() = {{9, 1}, {2, 2}, {4, 5}};
    upgrades->SetDecalId(2);
    unit->SetUp(inHangar, upgrades);
    TickAfterHours(1.5);
    EXPECT_EQ(std::pair(upgrades->OwnedDecals().size(), expired.size()), std::pair(2uz, 0uz));

    TickAfterHours(2.5);
    ASSERT_EQ(expired.size(), 1u);
    EXPECT_EQ(std::pair(expired[0].OwnerUnitId, expired[0].DecalId), std::pair(7, VehicleUpgrades::STANDARD_DECAL));
    EXPECT_EQ(std::pair(upgrades->OwnedDecals().size(), upgrades->DecalId()), std::pair(1uz, 4));
    EXPECT_THAT(drawn, ElementsAre("decal 4"));
}

TEST_F(Units, TheStandardDecalStaysWhenOthersExpireThoughItIsNotListed) {
    upgrades->OwnedDecals() = {{9, 1}, {4, 5}};
    upgrades->SetDecalId(VehicleUpgrades::STANDARD_DECAL);
    unit->SetUp(inHangar, upgrades);
    TickAfterHours(1.5);
    EXPECT_EQ(std::pair(upgrades->OwnedDecals().size(), upgrades->DecalId()),
              std::pair(1uz, VehicleUpgrades::STANDARD_DECAL));
}

TEST_F(Units, GearIsDrawnOnlyInTheHangar) {
    unit->SetUp(upgrades).TryOnCamouflage(ShopItemPool<Pattern>::Find(5));
    unit->SetUp(inHangar, upgrades).SetItemCell();
    EXPECT_TRUE(drawn.empty());

    unit->PurschaseDecalById(2);
    upgrades->SetDecalId(2);
    unit->SetItemCell();
    unit->TryOnCamouflage(ShopItemPool<Pattern>::Find(5));
    unit->EndCamouflageTrialWith(nullptr);
    unit->TryOnDecal(4);
    unit->EndDecalTrialWith(nullptr);
    EXPECT_THAT(drawn, ElementsAre("decal 2", "pattern 5 on 7", "no pattern", "weapon 4", "no decal"));
}

TEST_F(Units, ABodykitIsNotForSaleToAGroupThatItHasNoPriceFor) {
    const auto pattern =
        Make<Pattern>(R"({"pricesToGroups":[{"value":1,"currency":"Gold"},{"value":2,"currency":"Gold"}]})");
    EXPECT_FALSE(pattern->Price());
    Shop::CurrentVehicle = unit.AsRef();
    EXPECT_EQ(pattern->Price(), Gold(2));
    for (int group : {0, 3}) {
        info->vehicleGroup = group;
        EXPECT_FALSE(pattern->Price());
    }
}

TEST_F(Units, WhatExpiresIsNotDrawnOverWhatItsShopShows) {
    game.Until("options").Show(
        "pager: GUIPager blackAlphaLayer=dim\n  pages\n    MainMenu: Page\n    PatternShop: Page\n  dim");
    game.RunUntil(GUIPager::HasInstance);
    GUIPager::SetActivePage("PatternShop");
    game.SetTime(game.START);
    Dress();
    unit->SetUp(inHangar, upgrades);

    TickAfterHours(2);
    EXPECT_TRUE(upgrades->OwnedCamouflages().empty());
    EXPECT_THAT(drawn, ElementsAre("decal 0"));
}
