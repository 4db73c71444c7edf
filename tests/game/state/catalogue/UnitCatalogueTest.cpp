#include "game/common/prices/Price.h"
#include "game/features/hangar/shops/ShopManager.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/TankModules.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "support/Catalogue.h"

using namespace Novaru::Core::UnitsData::Common;
using engine::Json, engine::Ref;
using Novaru::Core::Prices::Common::Price;

namespace {

Json Unit(std::string_view members) {
    return Json::Parse(fmt::format(R"({{"price":{{"value":5,"currency":"gold"}},{}}})", members));
}

template <class T> std::vector<Ref<T>> AllBelow(const engine::SceneObject& root) {
    const std::vector<T*> all = root.GetAllBelow<T>();
    return {all.begin(), all.end()};
}

}  // namespace

TEST(VehicleInfo, RoundsWhatIsWholeAndRewritesTheRecordsLevels) {
    const Stage stage;
    Json record =
        Unit(R"("id":3,"baseArmor":120.7,"baseDamage":120.5,"baseSpeed":7.5,"baseMagazine":30,"turretRotationSpeed":9,
                                "isHidden":true,"vip":2,"armorUpgrades":[{"primaryGain":5,"note":"x"}])");
    VehicleInfo info;
    info.LoadFromDictionary(record);

    EXPECT_EQ(std::tuple(info.baseArmor, info.baseDamage, info.baseSpeed), std::tuple(121, 120, 7.5));
    EXPECT_EQ(std::tuple(info.IsHidden(), info.IsForVip(), info.Price(), info.isLoadedFromServer),
              std::tuple(false, true, Gold(5), true));
    EXPECT_EQ(info.GetBaseParameterValue(UnitParameter::Magazine), 30);
    EXPECT_EQ(info.GetBaseParameterValue(UnitParameter::TurretRotationSpeed), 0);
    EXPECT_EQ(std::pair(info.GetMaxUpgradeLevel(ModuleType::Armor), info.GetMaxUpgradeLevel(ModuleType::None)),
              std::pair(1, 0));
    EXPECT_EQ(record["armorUpgrades"].ToText(), R"([{"primaryGain":5.0,"secondaryGain":0.0}])");
    EXPECT_EQ(record["cannonUpgrades"].ToText(), "[]");

    VehicleInfo copy;
    copy.LoadFromDictionary(info.ToDictionary());
    EXPECT_EQ(copy.ToDictionary(), info.ToDictionary());
    copy.baseArmor = 99.9f;
    EXPECT_EQ(copy.ToDictionary()["baseArmor"], Json(99));

    info.LoadFromDictionary(Json::Parse(R"({"id":4,"price":null})"));
    EXPECT_EQ(std::pair(info.id, info.Price()), std::pair(4, std::optional<Price>()));
    EXPECT_ANY_THROW(info.LoadFromDictionary(Json::Parse(R"({"id":4,"price":{"value":5,"currency":"shells"}})")));
    EXPECT_THROW(info.SetDiscount({}), std::logic_error);
}

TEST(VehicleInfo, IsLockedBelowItsLevelUnlessOwnedAndNewUntilSeen) {
    GameWithClock game;
    VehicleInfo info;
    info.LoadFromDictionary(Unit(R"("id":12,"availabilityLevel":10)"));
    game.ReachLevel(9);
    EXPECT_TRUE(info.LockCondition());
    game.Get<ProfileInfo>().vehicleUpgrades[12] = std::make_shared<VehicleUpgrades>(12);
    EXPECT_FALSE(info.LockCondition());

    EXPECT_TRUE(info.IsUnblockedRecently());
    info.SetIsUnblockedRecently(false);
    EXPECT_EQ(game.preferences.GetInt("recentlyUnblockedVehicle12", -1), 0);
    VehicleInfo again;
    again.LoadFromDictionary(Unit(R"("id":12)"));
    EXPECT_FALSE(again.IsUnblockedRecently());
}

TEST(TankModuleInfos, ChargesEachBandItsOwnRate) {
    Stage stage;
    auto& modules = stage.Add<TankModuleInfos>();
    EXPECT_FALSE(TankModuleInfos::GetQuickDeliveryPrice(5));

    modules.inventionTime = {60, 240, 720};
    modules.speedupPrices = {10, 30, 60};
    for (const auto& [minutes, gold] : {std::pair(0.f, 1), {6, 1}, {30, 5}, {60, 10}, {61, 8}, {1000, 83}})
        EXPECT_EQ(TankModuleInfos::GetQuickDeliveryPrice(minutes), gold) << minutes;
    EXPECT_EQ(std::pair(modules.DeliveryMinutes(1), modules.DeliveryMinutes(7)), std::pair(240.f, 720.f));

    modules.inventionTime = {20};
    for (const auto& [minutes, gold] : {std::pair(0.5f, 0), {5, 2}, {7, 4}})
        EXPECT_EQ(TankModuleInfos::GetQuickDeliveryPrice(minutes), gold) << minutes;
}

TEST(TankModuleInfos, PricesOnlyTheLevelsThatItLists) {
    Json record = Json::Parse(
        R"({"type":"Cannon","primaryParameter":"Damage","secondaryParameter":"None","priceRatio":1.333,"prices":[100,250]})");
    const auto module = TankModuleInfos::Module::FromDictionary(record);
    EXPECT_EQ(module.GetPrice(2), 333);
    EXPECT_FALSE(module.GetPrice(0) || module.GetPrice(3));
    EXPECT_EQ(module.ToDictionary()["priceRatio"], Json("1.33"));

    record.Set("type", "cannon");
    EXPECT_ANY_THROW(TankModuleInfos::Module::FromDictionary(record));
}

TEST(TankModules, OutliveTheHangarsCatalogue) {
    Stage stage;
    EXPECT_FALSE(TankModules::Find(ModuleType::Engine));
    auto& modules = stage.Add<TankModuleInfos>();
    EXPECT_ANY_THROW(HelpTools::ImportComponentsModuleInfos(modules, Json::Object(), "modules"));
    HelpTools::ImportComponentsModuleInfos(modules, ServerOptions()["TanksData"], "modules");
    EXPECT_EQ(modules.ToDictionary()["engineInfo"]["primaryParameter"], Json("Speed"));

    modules.DestroyNow();
    EXPECT_EQ(TankModules::Find(ModuleType::Engine)->primaryParameter, UnitParameter::Speed);
}

TEST(CatalogueImport, FindsUnitsByTheIdInTheirNames) {
    Stage stage;
    auto vehicles =
        AllBelow<HangarVehicle>(stage.Load("units\n  2_Soldier_Scout: HangarVehicle\n  5_Tank: HangarVehicle"));
    const Json broken = Json::Parse(R"({"id":5,"armorUpgrades":[7]})");
    const Json data =
        Json::Object({{"tanks", Json::Array({Unit(R"("id":9)"), 7, broken, Unit(R"("id":2,"tankName":"Scout")")})}});
    stage.Await(HelpTools::ImportComponentsVehicleInfo_Async(vehicles, data, "tanks"));
    EXPECT_EQ(stage.Logged("A VehicleInfo is left out"), 2);
    EXPECT_FALSE(vehicles[1]->Info()->isLoadedFromServer);
    EXPECT_EQ(vehicles[0]->Info()->vehicleName, vehicles[0]->TechnicalName());
    EXPECT_FALSE(vehicles[1]->Info()->Price());
    EXPECT_EQ(vehicles[1]->TechnicalName(), "");
    EXPECT_EQ(stage.Logged("VehicleInfo with id 9"), 1);

    vehicles.push_back(vehicles[0]);
    EXPECT_ANY_THROW(HelpTools::ImportComponentsVehicleInfo(vehicles, data, "tanks"));
}

TEST(CatalogueImport, FindsBodykitsByANumberOnEitherSideOfTheirNames) {
    Stage stage;
    const auto bodykits =
        AllBelow<BodykitInEditor>(stage.Load("kits\n  12_desert: BodykitInEditor\n  forest_3: BodykitInEditor\n  "
                                             "plain: BodykitInEditor\n  a_b: BodykitInEditor"));
    const Json data = Json::Parse(R"({"decals":[{"id":3,"position":2},{"id":12,"position":1},{"position":3}]})");
    HelpTools::ImportComponentsBodykitInEditor(bodykits, data, "decals");

    for (int index : {0, 1, 2}) EXPECT_EQ(bodykits[index]->ToDictionary()["position"], Json(index + 1));
    EXPECT_FALSE(bodykits[3]->isLoadedFromServer);
    EXPECT_EQ(stage.Logged("No id specified in game object name (plain)"), 1);

    HelpTools::ImportComponentsBodykitInEditor(bodykits, data, "patterns");
    EXPECT_EQ(stage.Logged("vehiclesDataStorage is corrupted in key 'patterns'!!!"), 1);
}

TEST(HangarUnits, EveryUnitOfTheServerHasItsObjectAndGrowsWithItsModules) {
    Game game;
    const Json catalogue = game.Until("options").Get<GameData>().vehiclesDataStorage;
    engine::Container hangar(&game.services);
    hangar.Install("SceneContext: HangarCustomInstallers\nunits: Hangar/Units");
    hangar.Start();
    game.Await(ShopManager::Instance->Load_Async());
    EXPECT_EQ(game.Logged("parsing error") + game.Logged("There is no"), 0);

    ASSERT_EQ(VehiclePool::Instance->Items().size(), catalogue["tanks"].Size());
    for (const auto& info : VehiclePool::Instance->Items()) {
        HangarVehicle& object = *HangarVehiclesHolder::Instance->GetByIdOrDefault(info->id);
        EXPECT_EQ(object.TechnicalName(), info->vehicleName);
        EXPECT_EQ(info->LockCondition(), info->id != 1);

        const auto unit = hangar.Get<UserVehicle::Factory>().Create(info);
        unit->SetUp(object, std::make_shared<VehicleUpgrades>(VehicleUpgrades::GetFullModuleUpgrades(*info)));
        using enum UnitParameter;
        for (UnitParameter parameter : {Armor, Damage, Speed, RoF, Magazine})
            EXPECT_GT(unit->GetParameterValue(parameter), info->GetBaseParameterValue(parameter)) << info->vehicleName;
    }
}
