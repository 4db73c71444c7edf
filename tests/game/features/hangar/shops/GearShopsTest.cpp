#include "InShop.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/hangar/shops/bodykits/BonusFormatters.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/features/soldier/Modules.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/ui/indicators/DeltaProgressBar.h"

using namespace Novaru::Global::Messages;
using testing::HasSubstr;

namespace {

struct GearShops : InShop {
    std::string Showcase() {
        for (const std::string& line : Read())
            if (line.starts_with("showcase:")) return line;
        return {};
    }
    engine::Json Record() { return Account()["Rozar"]["1"]; }
};

}  // namespace

TEST_F(GearShops, ATrialEndsWithThePageAndARentStays) {
    Take("--until menu --click btnPattern --click btnBodykit_3");
    EXPECT_THAT(Showcase(), HasSubstr("pattern=3"));
    Take("--click btnBack --click btnWeapon --click btnBodykit_4");
    EXPECT_THAT(Showcase(), HasSubstr("weapon=4 pattern=0"));
    Take("--click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("weapon=1 pattern=0"));

    Take("--click btnPattern --click btnBodykit_2 --click btnRent --click btnBack");
    Take("--click btnWeapon --click btnBodykit_3 --click btnRent --click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("weapon=3 pattern=2"));
    Take("--click btnWeapon --click btnBodykit_1 --click btnResumeRenting --click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("weapon=1 pattern=2"));
    EXPECT_EQ(Record()["ownedDecals"].Size(), 2u);
}

TEST_F(GearShops, ADoubleClickPaysOnceAndTheAnswerIsForTheItemThatWasAskedFor) {
    Take("--until menu --click btnPattern --click btnBodykit_2");
    const auto& bought = Heard<CamouflageBoughtMessage>();
    const std::int64_t silver = Account()["Silver"].AsInteger();
    Click("btnRent");
    Click("btnRent");
    PatternShop::Instance->SelectBodyKit(3);
    GUIPager::ToMainMenu();
    RunUntil([&] { return !bought.empty(); }, 5);
    ASSERT_EQ(bought.size(), 1u);
    EXPECT_EQ(bought[0].BodyKitId, 2);
    EXPECT_EQ(Account()["Silver"], silver - 900);
    EXPECT_THAT(Showcase(), HasSubstr("pattern=2"));
    EXPECT_FALSE(Hangar().isWaitingForSaving);
}

TEST_F(GearShops, ARentThatEndsOnItsPageBecomesAnOffer) {
    Take("--until menu --click btnPattern --click btnBodykit_2 --click btnRent");
    EXPECT_THAT(Box(), HasSubstr("In use"));
    Shop::CurrentVehicle->Upgrades().OwnedCamouflages() = {PurchasedPattern(2, 1. / 3600)};
    Take("--wait 4");
    EXPECT_THAT(Box(), HasSubstr("RENT|900"));
}

TEST_F(GearShops, AModuleArrivesOnceByTimeOrForGold) {
    Take("--until menu --click btnArmory --click btnArmor");
    const auto& received = Heard<ModuleReceivedMessage>();
    EXPECT_THAT(Showcase(), HasSubstr("modules=0,0,1,0,0"));
    Take("--click btnBuy --click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("modules=0,0,0,0,0"));
    Take("--wait 12");
    EXPECT_THAT(Showcase(), HasSubstr("modules=0,0,1,0,0"));

    const std::int64_t gold = Account()["Gold"].AsInteger();
    Take("--click btnArmory --click btnArmor");
    for (const auto& [button, level] : {std::pair("lblModuleLevelPrev", "1"), {"lblModuleLevelNext", "2"}}) {
        Take(fmt::format("--click {}", button));
        EXPECT_THAT(Showcase(), HasSubstr(fmt::format("modules=0,0,{},0,0", level)));
        EXPECT_THAT(Read(), testing::Contains(fmt::format("text: Level {}", level)));
    }
    Take("--click btnBuy");
    const int price = MenuController::Instance->deliverBox->Price().value;
    EXPECT_GT(price, 0);
    Take("--click btnDeliver --click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("modules=0,0,2,0,0"));
    EXPECT_EQ(Account()["Gold"], gold - price);
    EXPECT_EQ(received.size(), 2u);
}

TEST_F(GearShops, WhoGoesOnPressingBuyPaysForNoQuickDelivery) {
    Take("--until menu --click btnArmory --click btnArmor --wait 1");
    const std::int64_t gold = Account()["Gold"].AsInteger();
    engine::Input& input = engine::Input::Current();
    input.ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(Find("btnBuy")).Middle()));
    for (int press = 0; press < 8; ++press) {
        for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
        Run(.24);
    }
    EXPECT_EQ(std::pair(server.Count("/shop/buyModule"), Account()["Gold"].AsInteger()), std::pair(1, gold));
}

TEST_F(GearShops, WhoClicksOnWhereARowHasMovedOnChoosesNoOtherCell) {
    Take("--until menu --click btnPattern --wait 1");
    const auto place = [this] { return ui::RectOf(Find("btnBodykit_6")).Middle(); };
    const glm::vec2 before = place();
    engine::Input& input = engine::Input::Current();
    const auto clickAfter = [&](double pause) {
        Run(pause);
        for (const bool isHeld : {true, false}) input.ReportKey(engine::Key::MouseLeft, isHeld);
        RunFrames(2);
    };
    input.ReportMouse(engine::Screen::Current().ToPixels(before));
    for (const double pause : {.5, .1, .2, .3}) clickAfter(pause);
    EXPECT_THAT(Showcase(), HasSubstr("pattern=6"));
    EXPECT_NE(place(), before) << "it comes to the middle";
    clickAfter(1);
    input.ReportMouse(engine::Screen::Current().ToPixels(place()));
    EXPECT_THAT(Showcase(), HasSubstr("pattern=7")) << "he has seen what lies there now";
    clickAfter(1);
    input.ReportMouse(engine::Screen::Current().ToPixels(ui::RectOf(Find("btnBodykit_8")).Middle()));
    clickAfter(.35);
    EXPECT_THAT(Showcase(), HasSubstr("pattern=8")) << "he has moved his hand to another";
}

TEST_F(GearShops, ACellThatTheEdgeCutsOffComesIntoViewWithItsNeighbours) {
    Take("--until menu --click btnShopWindow --wait 1");
    const glm::vec2 half = Get<ui::Interface>().Size() / 2.f;
    const glm::vec2 place(half.x - 12, ui::RectOf(Find("btnVehicle_1")).Middle().y);
    const std::string cell = Get<ui::Interface>().Find(place)->Name();
    engine::Input::Current().ReportMouse(engine::Screen::Current().ToPixels(place));
    Take("--wait 0.5 --hold Mouse0 0.1 --wait 1");
    EXPECT_LT(ui::RectOf(Find(cell)).max.x, half.x);
}

TEST_F(GearShops, TheBarsCountAModuleThatArrivesWhileGearIsTriedOn) {
    Take("--until menu --click btnArmory --click btnArmor --click btnBuy --click btnBack --click btnPattern");
    const DeltaProgressBar& armor = *MenuController::Instance->armorBar;
    const float before = armor.PrimaryValue;
    Take("--wait 12");
    EXPECT_GT(armor.PrimaryValue, before);
}

TEST_F(GearShops, GearForVipsNeedsItsLevelToo) {
    server.Visit([](backend::World& world) {
        world.options.Edit("TanksData")
            .Edit("decals")
            .Edit(2)
            .Merge(engine::Json::Parse(R"({"vip":1,"availabilityLevel":40})"));
    });
    Take("--until menu");
    for (const int vipEnd : {0, INT_MAX}) {
        Profile().SetVipExpirationDate(vipEnd);
        Take("--click btnWeapon --click btnBodykit_3");
        EXPECT_THAT(Texts(DecalShop::FindCell(3)->Owner()), HasSubstr("|Level 40"));
        EXPECT_THAT(Box(), HasSubstr("From level 40"));
        Take("--click btnBack");
    }
}

TEST_F(GearShops, ALevelThatIsReachedOpensItsGearAtOnce) {
    server.Configure(engine::Json::Parse(R"({"newProfile":{"Experience":0}})"));
    Take("--until menu --click btnWeapon");
    const auto lastWeapon = [] { return Texts(DecalShop::FindCell(3)->Owner()); };
    EXPECT_THAT(lastWeapon(), HasSubstr("|Level "));
    Profile().ApplyProfileChanges(engine::Json::Parse(R"({"Experience":16383600})"));
    EXPECT_THAT(lastWeapon(), testing::Not(HasSubstr("|Level ")));
}

TEST_F(GearShops, ASecondModuleWaitsAndThePageReturnsToTheFirst) {
    Take(
        "--until menu --click btnArmory --click btnTracks --click btnBuy --click btnEngine --click btnBuy --click "
        "okButton");
    EXPECT_EQ(ModuleShop::Instance->ModuleInView(), ModuleShop::ModuleType::Tracks);
    EXPECT_EQ(Record()["awaitedModule"], "Tracks");
}

TEST_F(GearShops, WhatWasBoughtGoesIntoBattleAsTheBarsShowedIt) {
    Take("--until menu --click btnPattern --click btnBodykit_1 --click btnRent --click btnBack");
    Take("--click btnWeapon --click btnBodykit_3 --click btnRent --click btnBack --click btnArmory --click btnArmor");
    const float armor = MenuController::Instance->armorBar->SecondaryValue;
    const float damage = MenuController::Instance->attackBar->SecondaryValue;
    Take("--click btnBuy --wait 12 --click btnBack");
    Take("--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle");
    const VehicleController& soldier = *BattleController::MyVehicle();
    EXPECT_NEAR(soldier.Data().maxArmor, armor, 1);
    EXPECT_NEAR(soldier.Data().attack, damage, 1);
    EXPECT_EQ(std::pair(soldier.Data().patternId, soldier.Data().decalId), std::pair(1, 3));
    EXPECT_EQ(soldier.Owner().Get<Modules>()->HighestShown(Modules::ModuleType::Armor), 1);
}

TEST_F(GearShops, BonusTextsListOnlyImprovements) {
    Take("--until menu");
    Pattern& pattern = *PatternPool::Find(1);
    const std::tuple<float, float, const char*> cases[] = {
        {0, -.1f, ""}, {.15f, 0, "\n+15% armor"}, {.125f, .05f, "\n+12.5% armor\n+5% reload time"}};
    for (const auto& [armor, reload, text] : cases) {
        pattern.armorGain = armor;
        pattern.reloadGain = reload;
        EXPECT_EQ(PatternBonusFormatter().GetFormattedBonus(pattern), text);
    }

    const DecalBonusFormatter formatter(*Novaru::Core::UPC::UnitParameterCalculator::Instance, nullptr);
    EXPECT_EQ(formatter.GetFormattedBonus(*DecalPool::Find(1)), "");
    Decal& weapon = *DecalPool::Find(2);  // it also lowers the damage
    weapon.magazineGain = 1.25f;
    weapon.reloadGain = -.1f;
    EXPECT_EQ(formatter.GetFormattedBonus(weapon), "\n-0.24 reload time\n+1.3 rounds\n+54 rate of fire");
}
