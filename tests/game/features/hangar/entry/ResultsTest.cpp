#include "../lobby/InHangar.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/features/report/BattleServer.h"
#include "game/features/report/BattleStanding.h"
#include "game/state/project/ProjectData.h"
#include "support/FakeAds.h"
#include "support/FakeNetwork.h"

using namespace testing;
using Novaru::Core::Enums::GameMode;

namespace {

struct Results : InHangar {
    void SetUp() override { Veteran().Play("menu"); }
    /// What the next hangar's window says, once its numbers have counted up.
    std::vector<std::string> ComeBackWith(std::string_view answer) {
        Get<Http::BattleServer>().result.load(engine::Json::Parse(answer));
        Leave();
        Until("results").RunFrames(125);
        return Read();
    }
};

TEST_F(Results, TheOutcomeDependsOnTheEndTheBattlesModeAndTheScores) {
    struct Case {
        bool isTeamBattle, isProper, hasPlayers;
        float ownScore;
        std::string text;
        bool showsAward;
        int place = 3;
    };
    for (const Case& each : {Case{false, false, true, 0, "The battle was not finished", false},
                             {false, true, false, 0, "Too few players for a ranking", true},
                             {false, true, true, 0, "Place 3", true},
                             {false, true, true, 0, "Place 11", true, 11},
                             {true, true, true, 0, "Your team has lost", false},
                             {true, true, true, 1, "Your team has won", true}}) {
        struct Standing : BattleStanding {
            using BattleStanding::SetTeamBattle, BattleStanding::SetTeamScores;
        };
        Standing::SetTeamBattle(each.isTeamBattle);
        Get<Novaru::ProjectLayer::ProjectData>().SetMode(each.isTeamBattle ? GameMode::Deathmatch : GameMode::Team);
        Standing::SetTeamScores(each.ownScore, 0);
        const auto lines = ComeBackWith(fmt::format(
            R"({{"result": {{"place": {}, "isProperBattleEnd": {}, "isEnoughPlayers": {}, "award": {{"currency": "silver", "value": 1700}}}}}})",
            each.place, each.isProper, each.hasPlayers));
        EXPECT_THAT(lines, Contains("text: " + each.text));
        EXPECT_THAT(lines, Contains(HasSubstr("1,700")).Times(each.showsAward)) << each.text;
    }
}

TEST_F(Results, OnlyWhatHappenedHasARowAndReturnLeadsToTheMenu) {
    const auto lines = ComeBackWith(R"({"stats": {"shoots": 7, "hits": 5, "givenDamage": 5000000, "experienceBase": 17,
        "experienceVIP": 25, "silverBase": 1200, "silverVIP": 1800}})");
    EXPECT_THAT(lines, IsSupersetOf({"text: 71", "text: Shots", "text: +15", "text: +25", "text: +1,800"}));
    EXPECT_THAT(lines, Not(Contains(AnyOf("text: Damage dealt", "text: Kills", "text: Gold"))));
    EXPECT_FALSE(Hangar().Owner().Below("commonIncomeFrame/dimmerBackground")->IsActive());
    EXPECT_TRUE(Hangar().Owner().Below("vipIncomeFrame/dimmerBackground")->IsActive());
    Take("--hold Return 0.1 --until menu");
}

TEST_F(Results, SilverIsNamedByWhatItIsPaidFor) {
    const auto lines = ComeBackWith(
        R"({"result": {"place": 3, "isProperBattleEnd": true, "isEnoughPlayers": true, "award": {"currency": "silver", "value": 1400}},
            "stats": {"gold": 4, "questGold": 3, "silverBase": 450, "silverVIP": 1300, "questSilverBase": 300, "questSilverVIP": 450}})");
    EXPECT_THAT(lines,
                IsSupersetOf({"text: 1,400", "text: Silver on top of the award", "text: +150", "text: +850",
                              "text: For a task", "text: +300", "text: +450", "text: +1", "text: +3", "text: +10"}));
}

struct Sharing : Results {
    FakeNetwork network;
};

TEST_F(Sharing, OnePostIsUnderWayAtATime) {
    ComeBackWith("{}");
    network.BecomeCurrent();
    Hangar().Owner().Below("btnShare")->SetActive(true);
    for (const auto [isPosted, pause] : {std::pair{false, 0.2}, {true, 7.2}}) {
        for (int press = 0; press < 2; ++press) Tap("btnShare");
        Run(1);
        ASSERT_EQ(network.posts.size(), 1u);
        network.posts.clear();
        network.answerPost(isPosted);
        Run(pause);
        if (!isPosted) Take("--click okButton");
        EXPECT_THAT(Read(), Contains("button: btnShare"));
    }
}

struct RewardButton : InHangar {};

TEST_F(RewardButton, AppearsOnlyWhileItsVideoIsReady) {
    using namespace Novaru::Core::Enums;
    FakeAds::Use(*this);
    Veteran().Play("menu");
    for (const bool isReady : {true, false}) {
        FakeAds::isReady = isReady;
        Get<Novaru::Exchange::IMessageBrokerHangar>().Publish(
            Novaru::Hangar::Messages::FromRewardedVideoControllerMessage{GamePlacementID::AfterBattle,
                                                                         AdsType::Rewarded, true});
        EXPECT_EQ(Hangar().Owner().Below("btnGetDoubleReward")->IsActive(), isReady);
    }
}

}  // namespace
