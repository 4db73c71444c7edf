/*
 * Follows the hangar from scene load to running menu: what a start shows, saves and announces,
 * what can stop or delay it, and how fuel grows with time. Most tests play to a stage, change the
 * profile, the shops or the clock there, and go on to the menu to read the outcome. Many turn on
 * the gap between the stages \"hangar\" and \"menu\", since changes made in it meet a start that
 * is still under way. Fuel tests set the last visit or the date and compare the credited cans with
 * the time per can.
 */
#include "InHangar.h"
#include "backend/World.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/shops/ShopManager.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/profile/VehicleUpgrades.h"

using namespace Novaru::Global::Messages;
using testing::ElementsAre;
using testing::IsEmpty;

/// Shops that never finish loading, or fail at it.
struct BadShops : ShopManager {
    engine::Task<> Load_Async(engine::CancelToken) override {
        // Failing throws at once; otherwise the load takes 1000 seconds, far beyond the time the
        // hangar is willing to wait for its shops.
        if (isFailing) throw std::runtime_error("no shelves");
        co_await engine::Seconds(1000);
    }
    bool isFailing = false;
};
COMPONENT(BadShops);

using HangarStart = InHangar;
using HangarFuel = InHangar;

TEST_F(HangarStart, ShowsANewPlayerTheirSoldierAndMoneyAndLogsNoError) {
    // Both recordings begin before the game is played, so that messages sent during the start are
    // caught.
    const auto& inits = Heard<AfterHangarInitMessage>();
    const auto& queueStarts = Heard<OnReadyToStartWindowsQueueMessage>();
    Play("menu").Run(5);

    EXPECT_EQ(std::pair(inits.size(), queueStarts.size()), std::pair(1uz, 1uz));
    EXPECT_EQ(Text("lblUserName"), Profile().PlayerName());
    EXPECT_EQ(Text("lblVehicleName"), "Ranger");
    EXPECT_EQ(Text("lblSilver"), "5,000");
    EXPECT_TRUE(scenes.Find("1_Soldier_Ranger"));
    EXPECT_EQ(server.Count("/player/save"), 1);
    EXPECT_EQ(Logged("Operation completed: ShopManager_Load"), 1);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(HangarFuel, ComesBackWhileTheComputerSleeps) {
    Play("menu");
    Profile().SetFuel(0);
    // Passes 8 * 3600 = 28,800 seconds along with a single frame, which is more than enough to
    // fill an empty tank. The two seconds after it give the hangar time to credit them.
    loop.RunFrame(engine::Clock::LONGEST_FRAME, 8 * 3600);
    Run(2);
    EXPECT_TRUE(Profile().IsFullTank());
}

TEST_F(HangarStart, TheStandFollowsTheCurrentUnit) {
    Play("menu");
    Profile().ApplyProfileChanges(engine::Json::Parse(R"({"CurrentTank":5,"Rozar":{"5":{"tankId":5}}})"));
    EXPECT_TRUE(scenes.Find("5_Soldier_Sniper") && !scenes.Find("1_Soldier_Ranger"));
    EXPECT_EQ(Text("lblVehicleName"), "Sniper");

    // The profile holds no unit 99. The stand has to be cleared and the name blanked, without an
    // error, rather than keep the sniper on show.
    Profile().ApplyProfileChanges(engine::Json::Parse(R"({"CurrentTank":99})"));
    EXPECT_FALSE(scenes.Find("5_Soldier_Sniper"));
    EXPECT_EQ(Text("lblVehicleName"), "");
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(HangarStart, WithoutTheServersDataItTurnsBackAndIsStillAFirstEntry) {
    const auto& inits = Heard<AfterLocalizationLoadMessage>();
    // Loads the scene directly, without the server's data having arrived. The hangar must go back
    // to the loading scene and leave FirstEnter set, or the proper entry that follows would no
    // longer count as the first.
    scenes.Load(GameData::HangarSceneName());
    RunUntil([this] { return scenes.ActiveName() == "LoadingScene"; });
    EXPECT_TRUE(inits.empty() && *HangarController::FirstEnter);

    Until("menu");
    EXPECT_EQ(server.Count("/player/save"), 1);
}

TEST_F(HangarStart, OnlyABlankProfileGetsTheDefaults) {
    Play("menu");
    // Blank means neither a unit nor silver: {0, 0} receives START_SILVER, while {1, 0} keeps its
    // 0 and {0, 7} its 7. One of the two values is enough to protect a profile from being
    // overwritten.
    for (const auto [unit, silver, expected] : {std::array{0, 0, ProfileInfo::START_SILVER}, {1, 0, 0}, {0, 7, 7}}) {
        Leave();
        Until("hangar");
        HangarController::HangarReenter();
        // The values are put in while the hangar is starting, because the rest of the start
        // decides on the defaults.
        Profile().ApplyProfileChanges(engine::Json::Object({{"CurrentTank", unit}, {"Silver", silver}}));
        Until("menu");
        EXPECT_EQ(Profile().Silver(), expected) << unit << " " << silver;
    }
}

TEST_F(HangarStart, AForcedUpdateEndsItBeforeTheTimer) {
    const auto& demands = Heard<GameUpdateRequiredMessage>();
    Play("hangar");
    bool hasTicked = false;
    HangarController::OnTimerTick->Add(engine::On([&] { hasTicked = true; }));
    Profile().SetImportantUpdate(true);
    // Stops short of one second, while the overlay is still up. After five more seconds the
    // overlay is gone, yet the hangar is neither initialized nor ticking: the demand for an update
    // has ended the start.
    Run(0.9);
    EXPECT_TRUE(NovaruSplashScreen::IsShowed());
    Run(5);
    EXPECT_EQ(demands.size(), 1u);
    EXPECT_FALSE(NovaruSplashScreen::IsShowed() || Hangar().IsInitialized() || hasTicked);
}

TEST_F(HangarStart, GoesOnWhateverBecomesOfTheShops) {
    Play("hangar");
    // Three starts follow, each with other trouble: no shops at all, shops that throw, and shops
    // that never finish. The hangar has to reach the menu in all three.
    ShopManager::Instance->DestroyNow();
    Until("menu", 1);
    EXPECT_EQ(Logged("[HangarController] ShopManager.Instance is null!"), 1);

    Leave();
    Until("hangar").Add<BadShops>().isFailing = true;
    ComeBackToMenu(1);
    EXPECT_EQ(Logged("[HangarController] ShopManager loading failed: no shelves"), 1);

    Leave();
    Until("hangar").Add<BadShops>();
    // At 29 seconds the hangar is still waiting for the shops; the wait runs out shortly
    // afterwards.
    Run(29);
    EXPECT_FALSE(Hangar().IsInitialized());
    ComeBackToMenu(2);
    EXPECT_EQ(Logged("ShopManager loading timed out"), 1);
    // One completion for each of the three starts, so the operation is closed even when the shops
    // were missing, failed or timed out.
    EXPECT_EQ(Logged("Operation completed: ShopManager_Load"), 3);
}

TEST_F(HangarStart, EndsWithTheSceneWhileItsSaveGoesOn) {
    Play("menu");
    Leave();
    EXPECT_FALSE(*HangarController::FirstEnter);
    // Stops as soon as the hangar is initialized instead of going on to the menu, so that the
    // scene is left before the second save has reached the server.
    RunUntil([] { return HangarController::Instance && Hangar().IsInitialized(); });
    // Without a listener of its own the test could not tell that the end of the scene clears the
    // timer's listeners.
    HangarController::OnTimerTick->Add(engine::On([] {}));

    Loading::GoToEmptyScene();
    RunUntil([this] { return server.Count("/player/save") == 2; }, 3);
    EXPECT_TRUE(NovaruSplashScreen::IsShowed());
    EXPECT_FALSE(HangarController::OnTimerTick->HasListeners());
}

TEST_F(HangarStart, AReloadSkipsTheResultsOfTheBattle) {
    Play("menu");
    // Either flag alone asks for a reload, and the start that answers it must reset that flag, or
    // every later entry would be a reload as well.
    for (bool* isRequired : {&*HangarController::IsHangarReloadRequired, &*SocialSettings::IsHangarReloadRequired}) {
        Leave();
        *isRequired = true;
        const auto& queueStarts = Until("hangar").Heard<OnReadyToStartWindowsQueueMessage>();
        Until("menu");
        EXPECT_FALSE(*isRequired);
        EXPECT_EQ(queueStarts.size(), 1u);
    }
    // Three entries have run by now, and the line appears once among them, so the reloads do not
    // each add another.
    EXPECT_EQ(Logged("adsCanBeShowed"), 1);
}

TEST_F(HangarStart, TheMainMenuStaysAsItIsBehindTheQuestionWhetherToQuit) {
    Veteran().Take("--until menu --wait 1");
    // Maps the name of every active tile to its place. Comparing two such maps reveals a tile that
    // moved, vanished or was added.
    const auto tiles = [this] {
        std::map<std::string, glm::vec3> places;
        for (const char* group : {"people", "shops"})
            for (const engine::SceneObject* tile : Find(group).Children())
                if (tile->IsActive()) places[tile->Name()] = tile->WorldPosition();
        return places;
    };
    const auto before = tiles();
    // Makes sure that tiles were found at all, since two empty maps would compare equal and prove
    // nothing.
    EXPECT_TRUE(before.contains("btnSquad"));
    Take("--hold Escape 0.1 --wait 0.5");
    EXPECT_EQ(Page(), "QuitGame");
    EXPECT_EQ(tiles(), before);
    Take("--click btnNo --wait 0.5");
    EXPECT_EQ(tiles(), before);
}

TEST_F(HangarStart, TheDoubleExperienceMarkOfTheFirstMenuStays) {
    Play("menu").Run(3);
    EXPECT_TRUE(Hangar().Owner().Below("doubleExpWrapper")->IsActiveInScene());
}

TEST_F(HangarFuel, TheTankFitsWhatThePlayerOwns) {
    struct Case {
        bool ownsUnit, isVip;
        int before, after;
    };
    Play("menu");
    server.Script("/player/save", backend::Fault::Answer(R"({"status":1})"));  // or the server corrects the tank
    // Owning the unit lifts a tank of 10 to 12 but leaves a larger one of 15 alone. Without the
    // unit 12 falls back to 10, unless the player is a VIP, who keeps the 12.
    for (const Case each :
         {Case{true, false, 10, 12}, {true, false, 15, 15}, {false, false, 12, 10}, {false, true, 12, 12}}) {
        Leave();
        // Removes what an earlier case may have added, so that ownership depends on the present
        // case alone.
        Profile().vehicleUpgrades.erase(GameData::EXTRA_FUEL_VEHICLE_ID);
        const auto upgrades = Profile().vehicleUpgrades.at(1);
        if (each.ownsUnit) Profile().vehicleUpgrades[GameData::EXTRA_FUEL_VEHICLE_ID] = upgrades;
        Profile().SetVipExpirationDate(each.isVip ? INT_MAX : 0);
        Profile().SetMaxFuel(each.before);
        ComeBackToMenu();
        EXPECT_EQ(Profile().MaxFuel(), each.after) << each.ownsUnit << each.isVip << each.before;
    }
}

TEST_F(HangarFuel, TheTimeAwayIsCreditedOnceAndNeverTakenAway) {
    struct Case {
        int secondsPerCan;
        double secondsAway, fuel;
    };
    Play("menu").Run(600);
    server.Script("/player/save", backend::Fault::Answer(R"({"status": 1})"));  // or its answer would correct the fuel
    // An hour at 600 seconds per can is 3600 / 600 = 6 cans, and 2 + 6 = 8. A million seconds stop
    // at the full tank of 10, and a last visit in the future takes nothing away. A time per can of
    // 0 or less credits nothing, even for -3600 / -5, whose quotient of 720 is positive and would
    // fill the tank.
    for (const Case each : {Case{600, 3600, 8}, {600, 1e6, 10}, {600, -3600, 2}, {0, 3600, 2}, {-5, -3600, 2}}) {
        Leave();
        // Leaving has just stamped the last visit with the present, so subtracting secondsAway
        // below gives exactly the absence the case wants.
        EXPECT_NEAR(Profile().lastVisit - GameData::CurrentTimeStamp(), 0, 1);
        Get<GameData>().refuellingTime = each.secondsPerCan;
        Profile().SetFuel(2);
        Profile().lastVisit.seconds -= each.secondsAway;
        ComeBackToMenu();
        EXPECT_NEAR(Profile().Fuel(), each.fuel, 0.02) << each.secondsPerCan << " " << each.secondsAway;
    }
}

TEST_F(HangarFuel, TheServersNewsOfTheLastVisitCreditTheTimeSince) {
    Until("options").Load("timer: HangarTimer");
    Get<GameData>().refuellingTime = 600;
    // 1800 / 600 = 3 cans on top of 2 make 5, while 90,000 / 600 = 150 is cut to the tank's 10. A
    // visit dated in the future leaves the 2 cans.
    for (const auto [secondsAway, cans] : {std::pair(1800, 5), {90'000, 10}, {-1800, 2}})
        for (const bool isWholeProfile : {true, false}) {
            Profile().SetMaxFuel(10);
            Profile().SetFuel(2);
            // Keeps a copy of the date because crediting must not move it; the check at the end
            // compares the two.
            const auto lastVisit = Profile().lastVisit = GameData::CurrentTimeStamp() - secondsAway;
            if (isWholeProfile) Publish(ApplyLoadedDataMessage{JsonPrefs(engine::Json::Object())});
            else Publish<LastVisitUpdatedMessage>();
            EXPECT_EQ(int(Profile().Fuel()), cans);
            EXPECT_EQ(Profile().lastVisit, lastVisit);
        }
}

TEST(HangarFuelOverRuns, TheNextStartHasRefuelled) {
    const TempFolder device;
    double secondsPerCan = 0;
    engine::Date end;
    {
        // The inner scope destroys the first game before the second opens the same folder, as when
        // a player closes the game and starts it again later.
        Game game(device.path);
        auto& profile = game.Play("menu").Get<ProfileInfo>();
        // Writes the fuel and the date of the visit straight into the server's account, which
        // gives the next start a known amount to count from.
        game.server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(profile.profileId).value();
            account.profile.Set("Fuel", 2);
            account.profile.Set("LastVisit", world.calendar.GameTimeStamp());
            world.accounts.Store(account);
        });
        game.Run(2);
        secondsPerCan = game.Get<GameData>().refuellingTime;
        end = engine::Now();
    }
    Game game(device.path);
    // The time of 3.5 cans passes between the games, so 2 + 3.5 = 5.5 cans are expected. The
    // tolerance is what 15 seconds of refuelling bring.
    engine::SetNow(end + std::chrono::seconds(int(3.5 * secondsPerCan)));
    EXPECT_NEAR(game.Play("menu").Get<ProfileInfo>().Fuel(), 5.5, 15 / secondsPerCan);
}

TEST(HangarDate, AMachineWhoseClockStandsIn1970GetsThereToo) {
    Game game;
    // Five minutes after the epoch, subtracting any longer span from the present gives a date
    // before 1970, and the start has to cope with it.
    engine::SetNow(engine::Date(std::chrono::minutes(5)));
    EXPECT_NO_THROW(game.Play("menu"));
}

TEST_F(HangarFuel, FillsByTheSecondAndIsShownInWholeCans) {
    Play("menu");
    Get<GameData>().refuellingTime = 10;
    Profile().SetFuel(2);
    std::vector<double> stamps;
    HangarController::OnTimerTick->Add(engine::On([&](double stamp) { stamps.push_back(stamp); }));

    // At 10 seconds per can, 19 seconds add 1.9 to the 2 cans. The bar rounds 3.9 down to 3, and
    // the timer has ticked once a second, 19 times.
    Run(19);
    EXPECT_NEAR(Profile().Fuel(), 3.9, 0.01);
    EXPECT_EQ(FuelBarManager::Instance->FilledCanAmount(), 3);
    ASSERT_EQ(stamps.size(), 19u);
    EXPECT_NEAR(stamps.back(), GameData::CurrentTimeStamp().seconds, 1.1);
}

TEST_F(HangarStart, ANewDayDoublesTheExperienceOfEveryUnit) {
    Play("menu");
    Profile().doubleExpVehicles = {7};
    // Puts the next day five seconds ahead: after three seconds the old list must still stand, and
    // after eight it has been replaced. Unit 7 then drops out instead of staying beside unit 1.
    Profile().nextDayServerTime = GameData::CorrectedCurrentTimeStamp().seconds + 5;
    Run(3);
    EXPECT_THAT(Profile().doubleExpVehicles, ElementsAre(7));
    Run(5);
    EXPECT_THAT(Profile().doubleExpVehicles, ElementsAre(1));
}
