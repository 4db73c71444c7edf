#include "ProfileFixture.h"
#include "game/common/identity/SocialSettings.h"
#include "game/common/localization/Localizer.h"
#include "game/common/logging/legacy/DT.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/loading/Loading.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/IProfileCrews.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "game/state/project/ProjectData.h"
#include "game/state/quests/QuestsInfo.h"
#include "support/BareProfile.h"
#include "support/Fuzz.h"

using namespace Novaru::Global::Messages;
using engine::Json;
using Novaru::Core::Crews::IProfileCrews;
using Novaru::Core::Enums::GameMode;
using Novaru::Core::Messages::ProfileChangeMessage;
using Novaru::ProjectLayer::ProjectData;
using testing::ElementsAre;

namespace {

/// Notes what the profile tells the crews.
struct ListeningCrews : engine::Service, IProfileCrews, IProfileCrews::ProfileProxy {
    struct NotedState : State {
        void Set(int value) override { calls += fmt::format("set {};", value); }
        void Add(int unitId, int crewId) override { calls += fmt::format("add {} {};", unitId, crewId); }
        void Apply() override { calls += "apply;"; }
        void Actualize() override { calls += "seen;"; }
        std::string calls;
    };
    bool IsEnabled() const override { return true; }
    ProfileProxy& Profile() override { return *this; }
    Novaru::Core::Crews::CrewUpgradesTable GetCrewUpgradesDictFromJson(const JsonPrefs&) override {
        return {{{1, 2}, {}}};
    }
    const Novaru::Core::Engine::CrewsGroup* Data() const override { return nullptr; }
    State& InstallUnitState() override { return installed; }
    State& UnitsState() override { return units; }
    State& CrewsState() override { return crews; }
    NotedState installed, units, crews;
};

constexpr const char* FULL_PROFILE = R"({"Gold":12,"Silver":3400,"NickName":"Ada","Email":"ada@example.org",
    "Experience":2400,"Fuel":4.5,"MaxFuel":10,"LastVisit":100,"CurrentTank":3,"VipExpiration":2100000000,"VipExpRate":2,
    "IsPlayerVip":true,"IsFuelForInviteAvailable":false,"DoubleExpTanks":[3],"Kits":{"base":1},"GameMode":2,
    "Rozar":{"1":{"tankId":1},"3":{"tankId":3,"awaitedModule":"Armor","moduleReadyTime":5.5,"crew":{"crewId":"2"},
        "moduleLevels":{"Armor":2},"ownedDecals":[{"id":2,"lifetime":24,"deathTime":9}]}},
    "InitialAcceleration":{"x":0.5,"y":0,"z":-1},"SocialActivity":["joined","danced"],"Achievements":{"first":1},
    "Quests":[{"type":1}],"DailyTasks":{"tasks":[]},"OverallBattleStatisticsJson":"{\"BattlesCount\":7.5}",
    "Invert":true,"AvatarOption":2,"ControlOption":1,"LanguageIndex":3,"LaunchesCount":9,"EULA":true,
    "DailyBattleBonus":{"day":3,"missed":1,"isAvailable":true},"NovaruOffers":{"a":{"status":"INSTALLED"},"b":{"status":"x"}},
    "Consumables":{"0":{"id":1,"count":4}},"WheelOfFortune":{"attempts":2},"Notifications":[{"id":1}],"Ads":{"seen":1},
    "League":"gold","LastLeague":1,"FlashSale":{"id":5},"CompletedTutorials":{"goToBattle":false},"Platoons":[]})";

}  // namespace

using ProfileLoad = ProfileFixture;
using ProfileMerge = ProfileFixture;

TEST_F(ProfileLoad, TakesAWholeProfileAndAnnouncesIt) {
    const auto& loads = game.Heard<ApplyLoadedDataMessage>();
    const auto& shopMessages = game.Heard<ShopInfoLoadedFromServerMessage>();
    ASSERT_TRUE(
        profile.LoadProfile(Json::Object({{"data", Json::Parse(FULL_PROFILE)}, {"timestamp", 77}, {"playerId", 5}})));

    EXPECT_EQ(std::tuple(profile.profileId, profile.lastProfileSaveTimestamp, profile.Level()), std::tuple(5, 77, 5));
    EXPECT_EQ(std::tuple(profile.IsPlayerVIP(), profile.MaxFuel(), profile.Fuel()), std::tuple(true, 12, 4.5));
    EXPECT_EQ(std::pair(profile.VipExpRate(), profile.VipSilverRate()), std::pair(2.f, 1.2f));
    EXPECT_EQ(profile.vehicleUpgrades.at(3)->CrewID, 2);
    EXPECT_EQ(profile.initialAcceleration, glm::vec3(0.5, 0, -1));
    EXPECT_THAT(profile.socialActivity, ElementsAre(Novaru::Social::SocialAction::joined));
    EXPECT_THAT(profile.novaruOffers, ElementsAre(testing::Pair("a", ProfileInfo::NovaruOffersStates::Installed)));
    EXPECT_EQ(std::pair(int(profile.League()), int(profile.LastLeague())), std::pair(3, 1));
    EXPECT_EQ(std::pair(profile.dailyBonusDay, profile.roulettParams.at("attempts")), std::pair(3, 2));
    EXPECT_EQ(BattleStatistics::BattlesCount(), 8);
    EXPECT_EQ(game.Get<ProjectData>().Mode(), GameMode::Team);
    EXPECT_EQ(game.Logged("cant parse socialactivity: danced") + game.Logged("Can't parse offer state for game b"), 2);
    EXPECT_EQ(shopMessages.size(), 1u);
    ASSERT_EQ(loads.size(), 1u);
    EXPECT_EQ(loads[0].JsonPrefs.ValueInt("Kits/base"), 1);
}

TEST_F(ProfileLoad, MembersThatAreMissingOrNameNothingTakeTheirDefaults) {
    ASSERT_TRUE(profile.ApplyLoadedData(Json::Parse(FULL_PROFILE), 1));
    ASSERT_TRUE(Load(R"({"LanguageIndex":0,"GameMode":7,"AvatarOption":9,"League":12,"FlashSale":{}})"));
    EXPECT_EQ(profile.LanguageIndex, int(Localizer::GetDefaultLanguage()));
    EXPECT_EQ(game.Get<ProjectData>().Mode(), GameMode::Deathmatch);
    EXPECT_EQ(std::pair(int(profile.AvatarOption()), int(profile.League())), std::pair(0, 0));
    EXPECT_EQ(std::tuple(profile.launchesCount, profile.dailyBonusDay, profile.lastMapId), std::tuple(1, 0, 0));
    EXPECT_TRUE(profile.nickEntered && profile.nickRejected && profile.isPushForFuel && profile.flashSale.IsNull());
    EXPECT_FALSE(profile.isInvert || profile.IsPlayerVIP() || profile.IsEULAaccepted());
    EXPECT_EQ(profile.consumableInventory.at(1), 4) << "kept when it is not named";
}

TEST_F(ProfileLoad, ANullBalanceIsAFailedLoadAndAnEmptyPurseIsNot) {
    for (const char* key : {"Gold", "Silver"}) {
        EXPECT_FALSE(Load(fmt::format(R"({{"{}":null}})", key))) << key;
        EXPECT_EQ(game.Logged(fmt::format("Can't read {} value", key)), 1);
        EXPECT_EQ(profile.lastProfileSaveTimestamp, 0) << "the server must refuse the next save";
    }
    EXPECT_TRUE(Load(R"({"Gold":0,"Silver":0})"));
}

TEST_F(ProfileLoad, StopsAtANecessaryMemberAndNeverClaimsTheServersCopy) {
    const auto& loads = game.Heard<ApplyLoadedDataMessage>();
    EXPECT_FALSE(Load(R"({"Gold":100,"Silver":-5})"));
    EXPECT_EQ(std::tuple(profile.Gold(), profile.Silver(), profile.PlayerName()), std::tuple(100, -5, "Guest"));

    for (const char* key : {"Gold", "NickName", "Experience", "Fuel", "MaxFuel", "LastVisit", "CurrentTank", "Rozar"}) {
        Json data = DataWith();
        data.Remove(key);
        EXPECT_FALSE(profile.ApplyLoadedData(data, 77)) << key;
        EXPECT_EQ(game.Logged(fmt::format("Can't read {} value", key)), 1);
    }
    EXPECT_FALSE(profile.LoadProfile(Json::Object({{"data", DataWith()}, {"timestamp", 77}})));
    EXPECT_FALSE(profile.LoadProfile("text"));
    EXPECT_EQ(profile.lastProfileSaveTimestamp, 0);
    EXPECT_TRUE(loads.empty());
}

TEST_F(ProfileLoad, VipThatRanOutSinceTheStartDoesNotComeBack) {
    const std::string members = fmt::format(R"({{"VipExpiration":{}}})", UnixNow() + 5);
    ASSERT_TRUE(Load(members));
    EXPECT_TRUE(profile.IsPlayerVIP());
    game.Run(7);
    ASSERT_TRUE(Load(members));
    EXPECT_EQ(std::pair(profile.IsPlayerVIP(), profile.MaxFuel()), std::pair(false, 10));
}

TEST_F(ProfileLoad, TheStoredTutorialCountsOnceAndALevelAboveThreeEndsIt) {
    ASSERT_TRUE(Load(R"({"Experience":2400,"CompletedTutorials":{"goToBattle":false}})"));
    EXPECT_EQ(profile.TutorialIndex(), 2);
    EXPECT_TRUE(profile.IsTutorialAccomplished(Tutorials::buyCamouflage));
    EXPECT_FALSE(profile.IsTutorialAccomplished(Tutorials::buyVehicle)) << "with a single unit";

    Merge(R"({"CompletedTutorials":{"goToBattle":true}})");
    EXPECT_EQ(profile.TutorialIndex(), 2);
    ASSERT_TRUE(Load(R"({"Experience":2400,"CompletedTutorials":{"goToBattle":false}})"));
    EXPECT_EQ(profile.TutorialIndex(), 6);
}

TEST_F(ProfileLoad, TheInventorySkipsWhatIsWrongAndEndsAtWhatIsIncomplete) {
    ASSERT_TRUE(Load(R"({"Consumables":{"a":{"id":1,"count":4},"b":7,"c":{"id":1,"count":9},"d":{"id":2,"count":5},
        "e":{"id":3},"f":{"id":4,"count":1}}})"));
    EXPECT_EQ(profile.consumableInventory, (engine::OrderedMap<int, int>{{1, 4}, {2, 5}}));
    EXPECT_EQ(game.Logged("Error while parsing inventory data"), 2);
}

TEST_F(ProfileLoad, TheServerCanTurnTheLogToThePanel) {
    const engine::Finally backToTheLog([] { DT::useDebugPanelForLogging = false; });
    ASSERT_TRUE(Load(R"({"useDebugPanelForLogging":true})"));
    DT::LogError("For the panel");
    game.RunFrames(2);
    EXPECT_EQ(game.Logged("For the panel"), 0);
    EXPECT_EQ(game.Find("lines").Get<ui::TextMesh>()->Text(), "For the panel");
}

TEST_F(ProfileMerge, AnnouncesAsMuchAsHasChanged) {
    game.Play("menu");
    const auto& changes = game.Heard<ProfileChangeMessage>();
    const auto& inHangar = game.Heard<ProfileInfoLoadedFromServerMessage>();
    const auto& money = game.Heard<ProfileMoneyChangeMessage>();
    const auto& shops = game.Heard<ShopInfoLoadedFromServerMessage>();
    const auto counts = [&] { return std::array{changes.size(), inHangar.size(), money.size(), shops.size()}; };

    Merge(R"({"NickEntered":true,"Consumables":{}})");
    EXPECT_THAT(counts(), ElementsAre(1, 0, 0, 0));
    Merge(R"({"Gold":120})");
    EXPECT_THAT(counts(), ElementsAre(2, 1, 1, 0));
    Merge(R"({"CurrentTank":2})");
    EXPECT_THAT(counts(), ElementsAre(3, 2, 2, 1));
    EXPECT_EQ(std::tuple(profile.nickEntered, profile.Gold(), profile.Silver(), profile.CurrentVehicle()),
              std::tuple(true, 120, ProfileInfo::START_SILVER, 2));
}

TEST_F(ProfileMerge, AHangarThatIsNotTheActiveSceneIsLoadedAnew) {
    game.Play("menu");
    const auto hangar = game.resources.Read(fmt::format("scenes/{}.scene", game.scenes.ActiveName()));
    game.scenes.Load("Hangar_Marrowgate_Premium", engine::Template::FromText("another hangar", hangar.value()));
    game.RunFrames();
    game.RunUntil([] { return HangarController::Instance->IsInitialized(); });
    const auto& money = game.Heard<ProfileMoneyChangeMessage>();
    Merge(R"({"Gold":120})");
    EXPECT_TRUE(*HangarController::IsHangarReloadRequired);
    EXPECT_EQ(*Loading::PreviousScene, game.Get<ProjectData>().HangarSceneName());
    EXPECT_TRUE(money.empty());
}

TEST_F(ProfileMerge, FuelIsTakenAsItComesAndAVipChangeHasTheLastWord) {
    const auto& fuelMessages = game.Heard<FuelUpdatedMessage>();
    Merge(R"({"Fuel":30.5})");
    EXPECT_EQ(std::pair(profile.Fuel(), fuelMessages.at(0).FuelFilledAmmount), std::pair(30.5, 30));
    Merge(R"({"IsPlayerVip":true,"MaxFuel":15,"Fuel":"much"})");
    EXPECT_EQ(std::pair(profile.MaxFuel(), profile.Fuel()), std::pair(12, 12.0));

    game.Play("menu");
    profile.SetFuel(1);
    Merge(fmt::format(R"({{"LastVisit":{}}})", std::int64_t(GameData::CurrentTimeStamp().seconds) - 90));
    EXPECT_NEAR((profile.Fuel() - 1) * game.Get<GameData>().refuellingTime, 90, 1);
}

TEST_F(ProfileMerge, TheFlashSaleAndTheDailyTasksEndUnlessTheyAreRepeated) {
    Merge(R"({"FlashSale":{"id":5},"DailyTasks":{"a":1},"DailyBattleBonus":{"day":3,"missed":1}})");
    EXPECT_EQ(profile.flashSale.Size() + profile.questsDict.Size(), 2u);
    Merge(R"({"Quests":[],"DailyBattleBonus":{"day":4}})");
    EXPECT_TRUE(profile.flashSale.IsNull());
    EXPECT_EQ(profile.questsDict, Json::Object());
    EXPECT_EQ(std::pair(profile.dailyBonusDay, profile.dailyBonusMissed), std::pair(4, 1));
}

TEST_F(ProfileMerge, NewUnitRecordsLeaveTheOldOnesToWhoHoldsThem) {
    Merge(R"({"Rozar":{"1":{"battlesCount":3}}})");
    const auto held = profile.vehicleUpgrades.at(1);
    Merge(R"({"Rozar":{"1":{"battlesCount":4},"two":{}}})");
    for (const char* useless : {R"({"Rozar":{}})", R"({"Rozar":7})", R"({"Rozar":{"1":null}})"}) Merge(useless);
    EXPECT_EQ(std::pair(held->battlesCount, profile.vehicleUpgrades.at(1)->battlesCount), std::pair(3, 4));
    EXPECT_EQ(profile.vehicleUpgrades.size(), 1u);
    EXPECT_EQ(game.Logged("No user vehicles loaded"), 3);
}

TEST_F(ProfileMerge, FuelForAnInviteIsAnnouncedOnlyWhileSomebodyListens) {
    const auto& successes = game.Heard<FriendInviteSuccessMessage>();
    const auto switchOnAndOff = [&] {
        for (const bool isOn : {true, true, false})
            profile.ApplyProfileChanges(Json::Object({{"IsFuelForInviteAvailable", isOn}}));
    };
    switchOnAndOff();
    EXPECT_TRUE(successes.empty());

    int changes = 0;
    SocialSettings::OnLastInviteChanged->Add(engine::On([&] { ++changes; }));
    switchOnAndOff();
    EXPECT_EQ(std::pair(changes, int(successes.size())), std::pair(2, 1));
}

TEST_F(ProfileMerge, TheCrewsHearWhatChangedAndWhatDidNot) {
    auto& manager = game.services.Create<ListeningCrews>();
    IProfileCrews::Current = &manager;
    ASSERT_TRUE(Load(R"({"Crews":{},"Rozar":{"1":{},"3":{"crew":{"crewId":2}}}})"));
    Merge(R"({"CurrentTank":3})");
    EXPECT_EQ(profile.CrewUpgrades.size(), 1u);
    EXPECT_EQ(manager.installed.calls, "set 1;set 3;");
    EXPECT_EQ(manager.units.calls, "add 1 -1;add 3 2;apply;seen;");
    EXPECT_EQ(manager.crews.calls, "seen;");
}

TEST_F(ProfileMerge, ASaveHasItsMembersInTheirOrder) {
    std::vector<std::string> keys;
    for (const Json save = Json::Parse(profile.PrepareForSave()); const auto& [key, value] : save.Members())
        keys.push_back(key);
    EXPECT_THAT(keys, ElementsAre("Gold", "Silver", "Fuel", "MaxFuel", "DoubleExpTanks", "CompletedTutorials",
                                  "InitialAcceleration", "OverallBattleStatisticsJson", "LaunchesCount",
                                  "TutorialIndex", "Achievements", "Invert", "SliderControl", "FireOnDoubleTap",
                                  "HideMyFlag", "PushForDailyBonus", "PushForUpgrade", "PushForFuel", "VoiceDisabled",
                                  "CamToTankDistanceCheckbox", "AvatarOption", "ControlOption", "LanguageIndex",
                                  "GameMode", "LastMapId", "LastSessionVipStatus", "DidTapjoyEngagementSend"));
}

TEST(ProfileChanges, QuestsAndSquadsGetTheirShareOnlyWhenItIsNamed) {
    Game game;
    std::vector<std::size_t> chainLengths;
    const auto& squads = game.Until("options").Heard<Novaru::Global::Messages::SquadsUpdatedMessage>();

    for (const char* changes :
         {R"({"Quests":[1,{"quest":{"type":1}}],"Platoons":[2],"PlayerPlatoonData":{"platoonsInfo":[3]}})",
          R"({"Gold":1})", R"({"DailyTasks":{},"Platoons":[]})"}) {
        game.Get<ProfileInfo>().ApplyProfileChanges(Json::Parse(changes));
        chainLengths.push_back(QuestsInfo::Quests().size());
    }
    EXPECT_THAT(chainLengths, ElementsAre(1, 1, 0));
    EXPECT_THAT(squads, ElementsAre(testing::FieldsAre(Json::Array({2}), true, Json::Array({3})),
                                    testing::FieldsAre(Json::Array(), true, Json())));
}

// Whatever arrives, the player keeps a unit, and the profile can still be saved.
FUZZ(Profile, LoadAndMerge, FULL_PROFILE) {
    Stage stage;
    BindBareProfile(stage);
    auto& profile = stage.Get<ProfileInfo>();
    ASSERT_TRUE(profile.ApplyLoadedData(Json::Parse(FULL_PROFILE), 1));

    const Json data = Json::TryParse(input).value_or(Json());
    profile.LoadProfile(Json::Object({{"data", data}, {"timestamp", data["Gold"]}, {"playerId", data["Silver"]}}));
    profile.ApplyProfileChanges(data);
    EXPECT_FALSE(profile.UserTanksDict().Members().empty());
    EXPECT_TRUE(Json::TryParse(profile.PrepareForSave()));
}
