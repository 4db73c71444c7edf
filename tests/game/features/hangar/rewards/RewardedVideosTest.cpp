/*
 * Checks the rewards that are paid for watching a video: the doubled battle income, a module
 * delivery, the calendar's extra and a spin of the wheel. The tests of RewardedVideos start in the
 * hangar after the mediation has had time to load, while AfterBattleVideo plays a whole battle
 * under different faults. Outcomes are judged by the offered buttons, by the counts of finished
 * and canceled reports, which add up over a test, and by the profile. Two tests also check that
 * neither the log nor the network connections give anything away.
 */
#include "InRewards.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/modules/ModuleShop.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"
#include "game/features/report/BattleServer.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/network/startup/NetworkData.h"
#include "support/Battle.h"
#include "support/Connections.h"

using engine::Json;
using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr const char* FINISHED = "/ads/watching/finished";
constexpr const char* CANCELED = "/ads/watching/canceled";

std::string SdkKey(backend::LocalServer& server) {
    std::string key;
    server.Visit([&](backend::World& world) {
        key = world.options["AdsVideoSettings"][0uz]["appIDs"][0uz]["secret_key"].AsString();
    });
    return key;
}

bool IsOffered(Game& game, const std::string& button) {
    return std::ranges::count(game.Read(), "button: " + button) > 0;
}

void ExpectNothingLeaked(Game& game) {
    // Looks for connections outside this machine, and for the SDK key and the session token in
    // each log line, so it belongs at the end of a test, when all traffic and logging have
    // happened.
    EXPECT_THAT(ConnectionsBeyondLoopback(), IsEmpty());
    EXPECT_THAT(game.log, Each(Not(HasSubstr(SdkKey(game.server)))));
    EXPECT_THAT(game.log, Each(Not(HasSubstr(game.Get<Novaru::Core::Network::NetworkData>().SessionToken()))));
}

/// A veteran in the hangar, once the mediation has its videos.
struct RewardedVideos : InRewards {
    void SetUp() override { Take("--until menu --wait 15"); }
    /// As after a battle that has paid so much.
    void ComeBackWith(int silver) {
        // The same income is written twice: to the server's account as the last income, and to the
        // client's battle result. Both have to be in place before the battle is left, because the
        // results page is built from there on.
        server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(Profile().profileId).value();
            account.profile.Edit("RewardState")
                .Set("lastIncome", Json::Object({{"Experience", 10}, {"Silver", silver}}));
            world.accounts.Store(account);
        });
        Get<Http::BattleServer>().result.load(
            Json::Object({{"stats", Json::Object({{"experienceBase", 10}, {"silverBase", silver}})}}));
        Leave();
        Until("results").Run(1);
    }
};

}  // namespace

TEST_F(RewardedVideos, ABattleIsPaidAgainOnceAndOnlyForAWatchedVideo) {
    Leave();
    Until("results").Run(1);
    EXPECT_FALSE(IsOffered(*this, "btnGetDoubleReward")) << "nothing was earned";

    ComeBackWith(300);
    const int silver = Profile().Silver();
    // Closing the video early is reported as canceled, pays nothing and uses up the offer for this
    // battle.
    Take("--click btnGetDoubleReward --click btnCloseAd --wait 1");
    EXPECT_EQ(std::tuple(server.Count(CANCELED), server.Count(FINISHED), Profile().Silver()), std::tuple(1, 0, silver));
    EXPECT_FALSE(IsOffered(*this, "btnGetDoubleReward"));

    ComeBackWith(300);
    Take("--click btnGetDoubleReward --wait 5");
    EXPECT_EQ(std::tuple(server.Count(CANCELED), server.Count(FINISHED), Profile().Silver()),
              std::tuple(1, 1, silver + 300));
    // The page shows the 300 earned and the 300 paid again as one sum, while the profile has grown
    // by just the second 300.
    EXPECT_THAT(Read(), Contains("text: +600"));
    EXPECT_FALSE(IsOffered(*this, "btnGetDoubleReward"));

    // Leaves once more without a new income. The button is offered again, but the server refuses,
    // and the silver stays as it was.
    Leave();
    Until("results");
    Take("--click btnGetDoubleReward --wait 5");
    EXPECT_THAT(Read(), Contains("text: This reward has been paid already."));
    EXPECT_EQ(Profile().Silver(), silver + 300);

    Change(R"({"Ads":{"afterBattleScreen":{"show":false}}})");
    Leave();
    Until("results");
    EXPECT_FALSE(IsOffered(*this, "btnGetDoubleReward"));
}

TEST_F(RewardedVideos, OneThatDoesNotComeIsToldOf) {
    ComeBackWith(300);
    // Makes the mediation fail when the video is to be shown, after the button has already been
    // offered.
    settings.LayOver(Json::Parse(R"({"ads":{"faults":{"Show":"fail"}}})"));
    Take("--click btnGetDoubleReward --wait 12");
    EXPECT_THAT(Read(), Contains("text: No video is available right now."));
}

TEST_F(RewardedVideos, TheAwaitedModuleIsDeliveredWhicheverIsInView) {
    Take("--click btnArmory --click btnArmor --click btnBuy");
    // The free delivery is offered only near the end of the waiting time: not with 1900 seconds
    // left, but with 1700.
    Shop::CurrentVehicle->Upgrades().moduleReadyTime = GameTimeStamp{GameData::CurrentTimeStamp().seconds + 1900};
    EXPECT_FALSE(IsOffered(*this, "btnDeliverFree"));
    Shop::CurrentVehicle->Upgrades().moduleReadyTime = GameTimeStamp{GameData::CurrentTimeStamp().seconds + 1700};
    Take("--click btnDeliverFree --wait 1");
    // The player leaves the shop before the finished video is reported, and the module must still
    // reach the tank it was bought for.
    GUIPager::ToMainMenu();
    RunUntil([this] { return server.Count(FINISHED) == 1; }, 5);
    Take("--wait 1 --read");
    EXPECT_EQ(Shop::CurrentVehicle->GetModuleLevel(ModuleShop::ModuleType::Armor), 1);
    EXPECT_EQ(server.Count(CANCELED), 0);
}

TEST_F(RewardedVideos, OneEarnsTheDaysExtraAndOneComesBeforeASpin) {
    Change(R"({"DailyBattleBonus":{"isAvailable":true,"day":1,"isAdsAvailable":true}})");
    WaitFor("DailyBonus");
    Take("--wait 1.5 --click btnReceiveAdsBonus --wait 5");
    EXPECT_EQ(std::pair(server.Count(FINISHED), server.Count("/player/getDailyBattleBonus")), std::pair(1, 1));

    Take("--click btnPullPanel --click btnWheelOfFortune");
    WheelOfFortuneData::Instance->SetTimeToNextAttemptOnServer(0);
    Take("--click btnSpin");
    // The click itself must not roll the wheel. The roll follows within the next four seconds,
    // while the count of finished reports stays at the 1 from the calendar.
    EXPECT_EQ(server.Count("/gamble/wheel/roll"), 0);
    Take("--wait 4");
    EXPECT_EQ(std::pair(server.Count(FINISHED), server.Count("/gamble/wheel/roll")), std::pair(1, 1));
    ExpectNothingLeaked(*this);
}

// ---- a whole battle, with a mediation that works or does not

struct Misbehaviour {
    const char* faults;
    bool hasVideo;
};
struct AfterBattleVideo : testing::TestWithParam<Misbehaviour> {};

TEST_P(AfterBattleVideo, NothingDelaysTheResultsAndNothingLeaks) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.settings.LayOver(Json::Parse(fmt::format(R"({{"ads":{{"faults":{}}}}})", GetParam().faults)));
    battle.Enter().Run(15);
    battle.Get<Http::BattleServer>().Kill(5, 20);
    BattleController::EndBattle(EndBattleCause::Timeouted);
    battle.Until("score").Take("--click btnEnd");
    // Time is measured from the end of the score page, so a mediation that hangs may not hold the
    // results back for 12 seconds.
    const double start = engine::Time().scaled;
    battle.Until("results");
    EXPECT_LT(engine::Time().scaled - start, 12);

    const ProfileInfo& profile = battle.Get<ProfileInfo>();
    // The number is copied before the click, whereas the profile is a reference and shows the
    // later value. Experience must grow exactly when a video was available.
    const int experience = profile.Experience();
    EXPECT_EQ(IsOffered(battle, "btnGetDoubleReward"), GetParam().hasVideo);
    if (GetParam().hasVideo) battle.Take("--click btnGetDoubleReward --wait 5");
    EXPECT_EQ(battle.server.Count(FINISHED), GetParam().hasVideo ? 1 : 0);
    EXPECT_EQ(profile.Experience() > experience, GetParam().hasVideo);
    ExpectNothingLeaked(battle);
}

// Without faults, or with meaningless events, the video still comes. If initializing fails or
// loading hangs, there is no offer and no report.
INSTANTIATE_TEST_SUITE_P(Each, AfterBattleVideo,
                         testing::Values(Misbehaviour{"{}", true}, Misbehaviour{R"({"events":"babble"})", true},
                                         Misbehaviour{R"({"Initialize":"fail"})", false},
                                         Misbehaviour{R"({"Load":"hang"})", false}));
