#include <random>

#include "InShop.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/shops/ParameterMaxima.h"
#include "game/features/hangar/shops/boxes/HangarBuyingBox.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/hangar/shops/pools/VehiclePool.h"
#include "game/state/project/MainVehicle.h"
#include "game/ui/indicators/DeltaProgressBar.h"
#include "platform/Build.h"
#include "platform/Device.h"

using namespace Novaru::Global::Messages;
using backend::Fault;
using Novaru::Http::Error;
using testing::Contains, testing::ElementsAre;
using UnitParameter = UserVehicle::UnitParameter;

TEST_F(InShop, ABoughtSoldierIsArmedAndInstalledAndTheOldOneCanComeBack) {
    Open();
    const auto& bought = Heard<UnitBoughtMessage>();
    EXPECT_THAT(SoundsOf([&] { Take("--click btnVehicle_2"); }), ElementsAre(Sound::SoldierSelect));
    EXPECT_EQ(Box(), "Scout|Light infantry|BUY|4,500");

    Take("--click btnBuy");
    EXPECT_EQ(bought.at(0).UnitId, 2);
    EXPECT_EQ(std::tuple(Box(), Cell(1), Cell(2)),
              std::tuple("Scout|Light infantry|On duty", "Ranger|Owned", "Scout|On duty"));
    EXPECT_EQ(Shop::CurrentVehicle->Upgrades().OwnedDecals().size(), 1u);
    EXPECT_EQ(std::pair(Account()["CurrentTank"], Profile().Silver()), std::pair(engine::Json(2), 4'995'500));

    Take("--click btnVehicle_1 --click btnInstall --click btnVehicle_12 --click btnBack");
    EXPECT_THAT(Stand(), ElementsAre(1));
    EXPECT_EQ(Text("lblVehicleName"), "Ranger");
    EXPECT_THAT(Read(), testing::Not(Contains("text: On duty")));
}

TEST_F(InShop, TheBoughtSoldierGoesIntoBattle) {
    Open();
    Take("--click btnVehicle_7 --click btnBuy --click btnBack");
    Take("--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle");
    EXPECT_EQ(MainVehicle::Chosen->vehicleUpgrades.vehicleId, 7);
    EXPECT_EQ(MainVehicle::Chosen->mainVehicleParameters.at(UnitParameter::Armor), 2100);
}

TEST_F(InShop, EachKindOfUnitGetsItsCellAndBox) {
    SetInCatalogue(2, "comingSoon", 1);
    SetInCatalogue(3, "special", 1);
    SetInCatalogue(4, "availabilityLevel", 31);
    SetInCatalogue(5, "hidden", 1);
    SetInCatalogue(6, "tankGroup", 9);
    SetInCatalogue(9, "availabilityLevel", 40);
    SetInCatalogue(10, "id", 77);  // has no model
    Open();
    EXPECT_FALSE(VehicleShop::FindCell(5) || VehicleShop::FindCell(77));
    const std::tuple<int, const char*, const char*> cases[] = {
        {2, "Scout|Coming soon", "Scout|Light infantry|Coming soon"},
        {3, "Sapper|In a kit", "Sapper|Heavy infantry|In a kit"},
        {4, "Gunner|Level 31", "Gunner|Heavy infantry|From level 31"},
        {6, "Medic|200|2d 23h", "Medic|Light infantry|Also in a kit at the bank|BUY|200"},
        {9, "Grenadier|For VIP", "Grenadier|Heavy infantry|BUY|950"}};
    for (const auto& [unitId, cell, box] : cases) {
        Take(fmt::format("--click btnVehicle_{}", unitId));
        EXPECT_EQ(std::pair(Cell(unitId), Box()), (std::pair<std::string, std::string>(cell, box)));
    }
    EXPECT_TRUE(MenuController::CurrentActionBox()->Owner().Below("sprVip")->IsActiveInScene());
    const auto isDimmed = [](int unitId) {
        return VehicleShop::FindCell(unitId)->Owner().Below("sprImage")->Place().alpha < 1;
    };
    EXPECT_TRUE(isDimmed(4) && !isDimmed(9)) << "a VIP unit needs no level";
    for (const int unitId : {0, 5}) VehicleShop::Instance->ShowVehicle(unitId, true, true);
    EXPECT_THAT(Stand(), ElementsAre(9));
    EXPECT_EQ(VehicleShop::Selectors().size(), 10u);
}

TEST_F(InShop, WhatCannotBeBoughtSaysWhyAndLeavesTheHangarFree) {
    settings.LayOver(engine::Json::Parse(R"({"store":{"faults":{"Init":"fail"}}})"));  // so there is no bank to go to
    SetInCatalogue(3, "price", engine::Json::Parse(R"({"value":7001,"currency":"Gold"})"));
    Open();
    server.Script("/shop/buyTank", Fault::Refuse(Error::INTERNAL_INVALID_PARAMETERS));
    for (const auto& [unitId, reason] : {std::pair{9, "Only VIP players can buy this."},
                                         {3, "You do not have enough money."},
                                         {2, "This is not available to you right now."}}) {
        EXPECT_EQ(server.Count("/shop/buyTank"), 0);
        Take(fmt::format("--click btnVehicle_{} --click btnBuy --wait 10", unitId));
        EXPECT_THAT(Read(), Contains(fmt::format("text: {}", reason)));
        Take("--click okButton");
    }
    EXPECT_FALSE(Hangar().isWaitingForSaving);
    EXPECT_THAT(Read(), Contains("button: btnBuy"));
}

TEST_F(InShop, ASlowAnswerInstallsTheSoldierThatWasBoughtWhereverThePlayerHasGone) {
    Open();
    server.Script("/shop/buyTank", Fault::Delay(3));
    for (const int unitId : {2, 3}) {
        Take(fmt::format("--click btnVehicle_{}", unitId));
        Tap("btnBuy");
        Tap("btnVehicle_4");
        if (unitId == 3) GUIPager::Back();
        RunUntil([&] { return Shop::CurrentVehicleId() == unitId; });
        Run(1);
        EXPECT_THAT(Stand(), ElementsAre(unitId));
        EXPECT_EQ(Shop::VehicleInViewId(), unitId);
    }
    EXPECT_EQ(Account()["Rozar"].Size(), 3u);
}

TEST_F(InShop, ALateInstallationLeavesTheBoxAndTheBarsOfAnotherShopAlone) {
    Open();
    server.Script("/shop/installTank", Fault::Delay(2).Times(1));
    Take("--click btnVehicle_2");
    Tap("btnBuy");
    GUIPager::ToMainMenu();
    GUIPager::SetActivePage("Armory");
    RunUntil([] { return Shop::CurrentVehicleId() == 2; });
    Run(1);
    EXPECT_THAT(Box(), testing::HasSubstr("BUY"));
    EXPECT_GT(MenuController::Instance->attackBar->SecondaryValue, MenuController::Instance->attackBar->PrimaryValue);
    Take("--click btnBack --click btnShopWindow");
    EXPECT_EQ(Box(), "Scout|Light infantry|On duty");
}

TEST_F(InShop, ABadRecordCostsOnlyItsSoldier) {
    SetInCatalogue(1, "price", engine::Json::Parse(R"({"value":5,"currency":"shells"})"));
    SetInCatalogue(2, "price", engine::Json());
    SetInCatalogue(4, "armorUpgrades", engine::Json::Array());
    Open();
    EXPECT_EQ(VehicleShop::Selectors().size(), 11u);
    for (const auto& [unitId, box] : {std::pair(2, ""), {4, "Gunner|Heavy infantry|BUY|22,000"}}) {
        Take(fmt::format("--click btnVehicle_{}", unitId));
        EXPECT_EQ(Box(), box);
    }
    Take("--click btnBack --click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle");
    EXPECT_THAT(Read(), Contains("text: Your soldier is not available at the moment. Please choose another one."));
}

TEST_F(InShop, WithoutTheModulesCatalogueTheOtherShopsWork) {
    server.Visit([](backend::World& world) { world.options.Edit("TanksData").Set("modules", engine::Json::Array()); });
    Open();
    EXPECT_EQ(VehicleShop::Selectors().size(), 12u);
}

TEST_F(InShop, TheFirstGunIsAskedForQuietly) {
    Open();
    Take("--click btnVehicle_2");
    VehicleShop::Instance->GetFirstGun();  // refused, since he is not owned
    EXPECT_TRUE(Hangar().isWaitingForSaving);
    RunUntil([&] { return !Hangar().isWaitingForSaving; }, 30);
    EXPECT_THAT(Read(), testing::Not(Contains("button: okButton")));

    server.Script("/shop/buyDecal", Fault::Refuse(Error::INTERNAL_INVALID_PARAMETERS).Times(3));
    Take("--click btnBuy --wait 10");
    EXPECT_EQ(Account()["Rozar"]["2"]["ownedDecals"].Size(), 0u);
    VehicleShop::Instance->GetFirstGun();
    Run(10);
    EXPECT_EQ(Shop::VehicleInView->Upgrades().OwnedDecals().size(), 1u);
}

TEST_F(InShop, TheBarsCompareWithTheInstalledSoldierAndStayInTheirFrames) {
    Open();
    EXPECT_EQ(Texts(*Find("parameters").Child("bars")),
              "Armor|1,000|=|Damage|70|=|Speed|38|=|Rate of fire|450|=|Reload time|2.4|=|Magazine size|30|=")
        << "nobody fires missiles";
    Shop::CurrentVehicle->PurschaseDecalById(2);  // with five rounds more, for him alone
    Shop::CurrentVehicle->Upgrades().SetDecalId(2);
    Take("--click btnVehicle_2");
    const MenuController& menu = *MenuController::Instance;
    EXPECT_EQ(Texts(menu.armorBar->Owner()), "Armor|880|−120");
    EXPECT_EQ(menu.armorBar->MaxValue, 1750);  // the best of the first five soldiers
    EXPECT_EQ(Texts(menu.magazineBar->Owner()), "Magazine size|32|−3");
    const auto colorOf = [](const DeltaProgressBar& bar) {
        return bar.Owner().Below<ui::Sprite>("deltaSprite").Color();
    };
    EXPECT_TRUE(colorOf(*menu.armorBar) == ui::Color("danger"));
    EXPECT_TRUE(colorOf(*menu.reloadSpeedBar) == ui::Color("good"));  // a shorter reload

    for (const float max : {10.f, 0.f}) {
        ParameterMaxima::FillParameterDelta(menu.armorBar.Get(), max, 5, 500, false);
        const engine::SceneObject& frame = *menu.armorBar->Owner().Below("bar");
        EXPECT_LE(ui::BoundsOf(frame).max.x, ui::RectOf(frame).max.x + .01f);
    }
}

TEST_F(InShop, TheScalesAddWhatTheShopLetsThePlayerChange) {
    using enum Shop::ItemType;
    Play("menu");
    const auto max = [](Shop::ItemType types, Shop::ItemType target, UnitParameter parameter) {
        ParameterMaxima::Instance->RecalcMaxStats(types, target);
        return ParameterMaxima::Instance->Max(parameter, 1);
    };
    EXPECT_EQ(max(None, None, UnitParameter::Armor), 0);
    EXPECT_EQ(max(Vehicle | Pattern, None, UnitParameter::Armor), 1280);
    const float upgraded = max(Module, None, UnitParameter::Armor);
    EXPECT_GT(upgraded, 1280);
    EXPECT_EQ(max(Vehicle | Module, None, UnitParameter::Armor), 1280 + upgraded);
    EXPECT_FLOAT_EQ(max(Vehicle | Pattern, Pattern, UnitParameter::Armor),
                    1280 * (1 + PatternPool::Current()->MaxArmorGain()));
    EXPECT_FLOAT_EQ(max(Decal, Decal, UnitParameter::Magazine), DecalPool::Current()->MaxMagazineGain());
    EXPECT_EQ(ParameterMaxima::Instance->Max(UnitParameter::Armor, 9), 0);
}

TEST_F(InShop, TheCatalogueOutlivesTheHangarAndTheCellsDoNot) {
    server.Visit(
        [](backend::World& world) { world.options.Edit("TanksData").Edit("decals").Edit(1).Set("hidden", true); });
    Play("menu");
    EXPECT_EQ(DecalPool::Current()->GetActualItems().size(), 7u);
    Leave();
    EXPECT_EQ(std::tuple(VehiclePool::Known().size(), PatternPool::Known().size(), DecalPool::Known().size()),
              std::tuple(12u, 8u, 8u));
    EXPECT_TRUE(VehicleShop::Selectors().empty());
    EXPECT_FALSE(Shop::GetVehicle(1));
}

TEST_F(InShop, AnImmediateFillingEndsTheSlowOneOfAWeakDevice) {
    Play("menu");
    platform::Device().memoryMB = 2048;
    const engine::Task<> filling = VehicleShop::ForcedFillPanel_Async();
    RunFrames();
    EXPECT_LT(VehicleShop::Selectors().size(), 12u);
    Publish<ShopInfoLoadedFromServerMessage>();
    Run(1);
    EXPECT_EQ(VehicleShop::Instance->ScrollableArea().Content().Children().size(), 12u);
    EXPECT_THAT(Stand(), ElementsAre(1));
}

TEST_F(InShop, TheMarkOfNewSoldiersGoesOnceAllWereLookedAt) {
    Open();
    const engine::SceneObject& mark = *Hangar().Owner().Below("newSoldiers");
    EXPECT_TRUE(mark.IsActive());
    for (int unitId = 2; unitId <= 12; ++unitId) Take(fmt::format("--click btnVehicle_{}", unitId));
    Take("--click btnBack");
    EXPECT_FALSE(mark.IsActive());
}

namespace {

NAMED_ENUM(Visit, int, First, Iphone, LittleMemory, Second)

struct ShopStorm : InShop, testing::WithParamInterface<Visit> {
    /// Clicks something that the page or its message box offers, or else opens the page.
    void ClickAtRandom() {
        const std::string names[] = {fmt::format("btnVehicle_{}", random() % 12 + 1), "btnBuy", "btnInstall", "btnBuy",
                                     fmt::format("btnVehicle_{}", random() % 4 + 1),  "btnBack"};
        std::string name = Page() == "VehicleShopWindow" ? names[random() % std::size(names)] : "btnShopWindow";
        for (ui::TouchItem* item : Hangar().Owner().GetAllBelow<ui::TouchItem>())
            if (item->Name() == name && item->IsWorking()) return item->Click();
    }
    void Misbehave() {
        const char* paths[] = {"/shop/buyTank", "/shop/installTank", "/shop/buyDecal"};
        const char* path = paths[random() % std::size(paths)];
        server.Script(
            path, random() % 2 ? Fault::Delay(1).Times(1) : Fault::Refuse(Error::INTERNAL_INVALID_PARAMETERS).Times(3));
    }

    std::mt19937 random{28};
};

}  // namespace

TEST_P(ShopStorm, RandomClicksEndWithOneSoldierAndTheServersMoney) {
    Play("hangar");
    if (GetParam() == Visit::Iphone) platform::Build().target = platform::Target::IOS;
    if (GetParam() == Visit::LittleMemory) platform::Device().memoryMB = 2048;
    Until("menu");
    if (GetParam() == Visit::Second) {
        Leave();
        ComeBackToMenu();
    }
    for (int click = 0; click < 500; ++click) {
        if (click % 50 == 0) Misbehave();
        ClickAtRandom();
        RunFrames(int(random() % 8));
    }
    GUIPager::ToMainMenu();
    Run(30);

    EXPECT_FALSE(Hangar().isWaitingForSaving);
    EXPECT_GT(Account()["Rozar"].Size(), 2u);
    EXPECT_THAT(Stand(), ElementsAre(Account()["CurrentTank"].AsInteger()));
    EXPECT_EQ(std::pair(Account()["Silver"], Account()["Gold"]),
              std::pair(engine::Json(Profile().Silver()), engine::Json(Profile().Gold())));
    EXPECT_THAT(Read(), testing::Contains(testing::ContainsRegex("^showcase: unit=[1-9].* weapon=1 ")));
    const auto isClone = [](engine::SceneObject& object) { return object.Name().contains("(Clone)"); };
    EXPECT_FALSE(HangarVehiclesHolder::Instance->Owner().FirstBelow(isClone));
}

INSTANTIATE_TEST_SUITE_P(Devices, ShopStorm, testing::ValuesIn(engine::ValuesOf<Visit>()),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });
