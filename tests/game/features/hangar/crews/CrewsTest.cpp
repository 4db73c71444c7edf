#include "../shops/InShop.h"
#include "engine/graphics/Screen.h"
#include "engine/interface/documents/StyleSheet.h"
#include "game/common/prices/CrewPrices.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/features/hangar/crews/CrewsVM.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/features/hangar/crews/views/CrewSceneView.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/MainVehicle.h"
#include "game/ui/indicators/DeltaProgressBar.h"

using namespace Novaru::Core::Crews;
using namespace Novaru::SubCore::Crews;
using engine::Json;
using Novaru::Core::UnitsData::Common::UnitParameter;
using testing::Contains, testing::HasSubstr, testing::Not;
using Views::CrewFlags, Views::CrewsVM;

namespace {

constexpr const char* TO_BATTLE = "--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle";

struct Crews : InShop {
    void OpenCrews() { Take("--until menu --click btnCrews"); }
    void SetInCrew(std::size_t crewId, const char* key, const Json& value) {
        server.Visit([&](backend::World& world) {
            world.options.Edit("TanksData").Edit("crews").Edit("info").Edit(crewId - 1).Set(key, value);
        });
    }
    /// Lays members over the client's profile, as an answer does.
    void Merge(const std::string& changes) { Profile().ApplyProfileChanges(Json::Parse(changes)); }
    /// Gives the first unit a crew. The times count from now; 0 is none.
    void Serve(int crewId, int trainingSeconds, int serviceSeconds, int awaitedLevel = 2) {
        const auto at = [](int seconds) { return seconds ? GameData::CurrentTimeStamp().seconds + seconds : 0; };
        Merge(fmt::format(R"({{"Rozar":{{"1":{{"tankId":1,"crew":{{"crewId":{0}}}}}}},"Crews":[{{"crewId":{0},"level":1,
            "awaitedLevel":{3},"levelUpTime":{1},"deathTime":{2},"ownedDecorations":[]}}]}})",
                          crewId, at(trainingSeconds), at(serviceSeconds), awaitedLevel));
    }

    static CrewsVM& Model() { return *CrewsVM::Instance; }
    static const CrewsVM::Item& Item(int crewId) { return *Model().Items().at(crewId); }
    static std::pair<float, float> Bar(const engine::Ref<DeltaProgressBar>& bar) {
        return {bar->PrimaryValue, bar->SecondaryValue};
    }
    static std::pair<float, float> Armor() { return Bar(MenuController::Instance->armorBar); }
    std::string Panels() { return Texts(Find("cs-panels")); }
    bool HasClass(std::string_view element, std::string_view name) {
        return Find(element).Get<ui::StyleSheet>()->HasClass(name);
    }
    static float StandHeight() { return HangarVehiclesHolder::Instance->Owner().WorldPosition().y; }
};

}  // namespace

TEST_F(Crews, AHiredCrewIsInstalledAndTrainedForGold) {
    OpenCrews();
    EXPECT_THAT(Read(), testing::IsSupersetOf({"page: CrewsShopWindow", "crew: none", "button: btnCrew_3"}));
    EXPECT_THAT(Read(), Not(Contains("button: btnCrew_4")));
    EXPECT_LT(StandHeight(), -100);
    Take("--click btnCrew_3");
    EXPECT_THAT(Panels(), testing::AllOf(HasSubstr("<s>180</s>"), HasSubstr("|126")));
    const auto [plain, withCrew] = Armor();
    EXPECT_FLOAT_EQ(withCrew, plain * 1.14f);

    EXPECT_THAT(SoundsOf([&] { Take("--click btnBuyCrew"); }),
                testing::ElementsAre(Sound::Buying, Sound::SoldierInstall));
    EXPECT_THAT(Read(), Contains("crew: id=3 level=1"));
    EXPECT_EQ(Account()["Gold"], 5000 - 126);
    EXPECT_EQ(Armor().first, withCrew);

    Take("--click btnCrewLevel --click btnCrew_1 --click btnBuyCrew --click btnCrewLevel");
    EXPECT_THAT(Read(), Contains("text: Another crew is training. Wait for it to finish."));
    Take("--click okButton");
    EXPECT_EQ(Model().CurrentItem(), &Item(3));
    Take("--click btnCrewLevel --click btnInstallCrew --click btnBack");
    EXPECT_THAT(Read(), Contains("crew: id=3 level=2"));
    EXPECT_EQ(Account()["Gold"], 5000 - 126 - 6);
    EXPECT_GT(StandHeight(), -1);
    EXPECT_TRUE(HasClass("cb-root", "cb-flag-installed"));
    EXPECT_EQ(Logged("[ERROR]"), 0);
}

TEST_F(Crews, WhoClicksOnAfterATrainingBeganPaysNoGoldForItsEnd) {
    OpenCrews();
    Take("--click btnBuyCrew --wait 1");
    auto& interface = Get<ui::Interface>();
    const glm::vec2 hand = Find("btnCrewLevel").WorldPosition();
    for (int press = 0; press < 20; ++press) {
        interface.Press(0, hand);
        interface.Release(0);
        Run(.2);
    }
    EXPECT_LT(Account()["Silver"].AsInteger(), 5000000);
    EXPECT_EQ(Account()["Gold"], 5000);
}

TEST(CrewInBattle, TrainedByTheClockItGivesWhatTheBarsShowedAfterARestart) {
    const TempFolder device;
    float armor = 0, damage = 0;
    {
        Game game(device.path);
        game.Veteran().Take("--until menu --click btnCrews --click btnBuyCrew --click btnCrewLevel");
        armor = MenuController::Instance->armorBar->SecondaryValue;
        damage = MenuController::Instance->attackBar->SecondaryValue;
        EXPECT_GT(armor, MenuController::Instance->armorBar->PrimaryValue);
    }
    Game game(device.path);
    game.server.SetDaysAhead(1);
    game.Veteran().Take("--until menu").Take(TO_BATTLE);
    const TankData& soldier = BattleController::MyVehicle()->Data();
    EXPECT_NEAR(soldier.maxArmor, armor, 1);
    EXPECT_NEAR(soldier.attack, damage, 1);
    EXPECT_EQ(soldier.crewData, (CrewData{1, 2}));
    EXPECT_EQ(CrewsVM::Instance->CurrentItem()->State.Level, 2);
}

TEST_F(Crews, ACrewThatWasOnlyLookedAtNeverCounts) {
    OpenCrews();
    Take("--click btnCrew_3 --click btnBuyCrew --click btnCrew_2 --click btnBuyCrew --click btnCrew_3");
    const float plain = Shop::CurrentVehicle->GetParameterValue(UnitParameter::Armor);
    EXPECT_GT(Armor().first, plain);
    GameManager::SetMainVehicle(*Shop::CurrentVehicle, false);
    EXPECT_EQ(MainVehicle::Chosen->mainVehicleParameters.at(UnitParameter::Armor), plain);
    GameManager::SetMainVehicle(*Shop::CurrentVehicle, true);
    EXPECT_FLOAT_EQ(MainVehicle::Chosen->mainVehicleParameters.at(UnitParameter::Armor), plain * 1.02f);

    Take("--click btnBack --click btnArmory");
    EXPECT_EQ(Armor().first, plain);
    EXPECT_GT(Bar(MenuController::Instance->speedBar).first,
              Shop::CurrentVehicle->GetParameterValue(UnitParameter::Speed));
}

TEST_F(Crews, AnOwnedCrewServesBelowTheLevelFromWhichItIsSold) {
    SetInCrew(2, "availabilityLevel", 50);
    Take("--until menu");
    Serve(2, 0, 0);
    EXPECT_EQ(Model().InstalledItem(), &Item(2));
}

TEST_F(Crews, BarsAndTileFollowTheEndOfAService) {
    SetInCrew(4, "forAllUnits", true);
    Take("--until menu");
    const float plain = Shop::CurrentVehicle->GetParameterValue(UnitParameter::Damage);
    Serve(4, 0, 3);
    Run(1);
    EXPECT_TRUE(HasClass("cb-root", "cb-flag-temporary"));
    Run(4);
    EXPECT_FALSE(HasClass("cb-root", "cb-flag-installed"));
    EXPECT_EQ(Model().CurrentItem(), nullptr);

    for (const char* page : {"PatternShop", "Armory", "CrewsShopWindow"}) {
        Serve(4, 0, 3);
        GUIPager::SetActivePage(page);
        Run(1);
        EXPECT_GT(Bar(MenuController::Instance->attackBar).first, plain) << page;
        Run(4);
        EXPECT_EQ(Bar(MenuController::Instance->attackBar).first, plain) << page;
    }
    EXPECT_THAT(Read(), testing::IsSupersetOf({"crew: none", "button: btnBuyCrew"}));
}

TEST_F(Crews, CountdownsBeginByThemselvesAndADiscountEnds) {
    Take("--until menu");
    Serve(2, 87002, 87002, 99);
    (*CrewsManager::Instance->Data())[3]->Discount->EndTime = GameData::CorrectedCurrentTimeStamp() + 602;
    EXPECT_EQ(Item(2).TimerFlags, CrewFlags::None);
    EXPECT_EQ(Item(2).State.NextLevelDeliveryProgress, 0);
    Run(5);
    EXPECT_EQ(Item(2).TimerFlags, CrewFlags::WaitingNextLevel | CrewFlags::WaitingServiceTimeEnd);
    EXPECT_EQ(Item(3).TimerFlags, CrewFlags::WaitingDiscountEnd);

    Merge(R"({"Crews":[]})");
    Run(.1);
    EXPECT_TRUE(HasClass("cb-root", "cb-flag-sale"));
    (*CrewsManager::Instance->Data())[3]->Discount->EndTime = GameData::CorrectedCurrentTimeStamp() + 1;
    Run(3);
    EXPECT_FALSE(HasClass("cb-root", "cb-flag-sale"));
    EXPECT_TRUE(CrewsExtensions::GetOffers(*CrewsManager::Instance->Data()).empty());
}

TEST_F(Crews, AFailedInstallOrLeavingThePageLeavesNothingBusy) {
    OpenCrews();
    Take("--click btnCrew_2");
    server.Script("/shop/crew/install", backend::Fault::Delay(2).Times(1));
    Tap("btnBuyCrew");
    GUIPager::ToMainMenu();
    RunUntil([] { return !Hangar().isWaitingForSaving; });
    EXPECT_FALSE(Model().IsIgnoreUpdate());
    EXPECT_EQ(Model().CurrentItem(), &Item(2));

    Take("--click btnCrews --click btnCrew_1");
    server.Script("/shop/crew/install", backend::Fault::Refuse(backend::Error::INTERNAL_INVALID_PARAMETERS));
    EXPECT_THAT(SoundsOf([&] { Take("--click btnBuyCrew"); }), testing::ElementsAre(Sound::Buying));
    Take("--click okButton");
    EXPECT_THAT(Read(), testing::IsSupersetOf({"crew: id=2 level=1", "button: btnInstallCrew"}));
    EXPECT_FALSE(Hangar().isWaitingForSaving || Model().IsIgnoreUpdate());
}

TEST_F(Crews, LeavingForABattleDuringAPurchaseKeepsTheCrewsFollowingTheProfile) {
    OpenCrews();
    server.Script("/shop/crew/buy", backend::Fault::Delay(60).Times(1));
    Tap("btnBuyCrew");
    GUIPager::ToMainMenu();
    Take(TO_BATTLE);
    EXPECT_FALSE(Model().IsIgnoreUpdate());
}

TEST_F(Crews, WhatCannotBeHiredSaysWhyAndSendsNothing) {
    SetInCrew(1, "availabilityLevel", 31);
    SetInCrew(2, "vip", true);
    SetInCrew(2, "icon", 77);
    SetInCrew(3, "hidden", true);
    OpenCrews();
    EXPECT_THAT(Panels(), HasSubstr("From level 31"));
    EXPECT_THAT(Read(), Not(Contains(testing::AnyOf("button: btnBuyCrew", "button: btnCrew_3"))));
    EXPECT_TRUE(HasClass("btnCrew_1", "csi-flag-lock") && HasClass("btnCrew_2", "csi-flag-vip"));
    Take("--click btnCrew_2 --click btnBuyCrew");
    EXPECT_EQ(server.Count("/shop/crew/buy"), 0);
    EXPECT_FALSE(Hangar().isWaitingForSaving);
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Crews, AnEmptyCatalogueAndAnUnknownCrewGiveAPageWithoutActions) {
    server.Visit(
        [](backend::World& world) { world.options.Edit("TanksData").Edit("crews").Set("info", Json::Array()); });
    Take("--until menu");
    Serve(99, 10, 10);
    Take("--click btnCrews");
    EXPECT_EQ(Panels(), "");
    EXPECT_EQ(Armor().first, Armor().second);
    Take("--click btnBack");
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Crews, SwitchedOffTheyLeaveShopsAndBattleWorking) {
    server.Visit([](backend::World& world) { world.options.Edit("Crews").Set("isEnabled", false); });
    Take("--until menu --click btnArmory --click btnBack --click btnPattern --click btnBack");
    EXPECT_FALSE(CrewsVM::Instance);
    EXPECT_EQ(Texts(Find("cb-root")), "Coming soon");
    Take(TO_BATTLE);
    EXPECT_FALSE(BattleController::MyVehicle()->Data().crewData);
}

TEST_F(Crews, RecordsAreReadInTheExpectedFormAndBadOnesSkipped) {
    Take("--until menu");
    const std::string crews = R"({"Crews":[7,{"crewId":1,"level":1,"awaitedLevel":0,"levelUpTime":0},
        {"crewId":2,"level":1,"awaitedLevel":0,"levelUpTime":0,"ownedDecorations":[]},
        {"crewId":2,"level":3,"awaitedLevel":0,"levelUpTime":0,"ownedDecorations":[],"tankId":null}]})";
    CrewsManager::ProfileProxy& proxy = CrewsManager::Instance->Profile();
    Merge(crews);
    EXPECT_EQ(Logged("Error while parsing CrewUpgrades"), 2);
    EXPECT_EQ(proxy.TryGetUpgrade({-1, 2}).value().Level, 3);
    EXPECT_TRUE(proxy.CrewsState().IsChanged() && HasAny(Item(2).Flags, CrewFlags::UpgradedMaximally));
    Merge(crews);
    EXPECT_FALSE(proxy.CrewsState().IsChanged());
    Merge(R"({"Crews":{"a":{"crewId":2,"level":1,"awaitedLevel":0,"levelUpTime":0,"ownedDecorations":[]}}})");
    EXPECT_FALSE(proxy.ContainsUpgrade({-1, 2}));
}

TEST(CrewPrices, AQuickDeliveryIsPricedByItsBandAndIsFreeWithoutARate) {
    const std::vector<float> times{60, 240, 1440}, prices{10, 30, 720};
    for (const auto& [minutes, gold] : {std::pair(30.f, 5), {.1f, 1}, {200, 25}, {301, 150}, {303, 152}, {-1, 0}})
        EXPECT_EQ(CrewPrices::OfQuickDelivery(times, prices, minutes), gold) << minutes;
    EXPECT_EQ(CrewPrices::OfQuickDelivery(times, {}, 30), 0);
    EXPECT_EQ(CrewPrices::OfQuickDelivery(std::vector{0.f}, prices, 30), 0);
}

TEST_F(Crews, ThePictureStandsOnTheStandAtEveryWindowShape) {
    OpenCrews();
    const engine::SceneObject& picture = *Get<CrewSceneView>().Owner().Below("picture");
    EXPECT_EQ(picture.Get<ui::Sprite>()->ImageName(), "crew_001");
    for (const glm::ivec2& size : {glm::ivec2(2340, 1080), {1080, 1080}}) {
        engine::Screen::Current().SetSize(size);
        RunFrames(2);
        const glm::vec2 feet(picture.Position().x, ui::RectOf(picture).min.y);
        const glm::vec2 share = engine::Screen::Current().ToPixels(feet) / glm::vec2(size);
        EXPECT_NEAR(share.x, .5, .02);
        EXPECT_NEAR(share.y, .24, .04);
    }
    Take("--click btnBack");
    EXPECT_FALSE(picture.IsActive());
    EXPECT_NE(CrewDisplay::FindPreview("crew_preview_001"), nullptr);
    EXPECT_EQ(CrewDisplay::FindPreview("crew_preview_01@1x"), CrewDisplay::FindPreview("crew_preview_001@2x"));
}

TEST_F(Crews, TheOtherPanelsAndTheButtonWithASceneViewWork) {
    Take("--until menu --click btnCrews --click btnCrew_2 --click btnBuyCrew --click btnBack");
    engine::SceneObject& others = Hangar().GuiCamera()->Owner().Load("others: Crews/OtherPanels");
    Take("--click btnCrewLevel");
    EXPECT_THAT(Panels(), testing::MatchesRegex(R"(Outriders\|1\|[0-9].*Finish.*\|[67])"));
    EXPECT_THAT(Texts(*others.Below("tile")), testing::MatchesRegex(R"(Outriders\|1\|[0-9].*)"));
    Take("--click cb-toggle-group");
    EXPECT_TRUE(Get<CrewSceneView>().IsShow());
    Take("--click btnCrewLevel");
    EXPECT_THAT(Panels(), HasSubstr("Outriders|2|"));
}

TEST_F(Crews, OpeningThePageAgainLeavesNothingBehind) {
    Take("--until menu --wait 1");
    const auto visit = [this] {
        GUIPager::SetActivePage("CrewsShopWindow");
        RunFrames(2);
        GUIPager::ToMainMenu();
        RunFrames(2);
        return Hangar().Owner().GetAllBelow<engine::Component>(engine::Inactive::Too).size();
    };
    const std::size_t first = visit();
    for (int round = 0; round < 5; ++round) EXPECT_EQ(visit(), first);
    EXPECT_FALSE(Item(1).UpdateStateEvent.HasListeners() || Item(1).TickStateEvent.HasListeners());
    EXPECT_EQ(SoundsOf(visit).size(), 1u);
}
