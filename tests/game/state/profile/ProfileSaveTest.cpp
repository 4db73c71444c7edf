#include "ProfileFixture.h"
#include "game/common/localization/Localizer.h"
#include "game/state/profile/BattleStatistics.h"
#include "support/NewPlayer.h"

using backend::Fault;
using engine::Json;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* SAVING = "/player/save";

bool SaveAndWait(Game& game) {
    auto isSaved = game.Get<ProfileInfo>().Save();
    game.RunUntil([&] { return isSaved.IsOver(); }, 300);
    return isSaved.Take();
}

engine::Flow Note(engine::Task<bool> save, std::function<void(bool)> onFinished) { onFinished(co_await save); }

class ProfileSave : public ProfileFixture {
protected:
    void Save(std::string name) {
        Note(profile.Save(),
             [this, name](bool isSuccess) { results.push_back(name + (isSuccess ? " saved" : " failed")); });
    }
    void AwaitResults(std::size_t count) {
        game.RunUntil([&] { return results.size() == count; }, 300);
    }
    backend::ReceivedRequest LastSave() const { return game.server.Received(SAVING).back(); }
    backend::ReceivedRequest AwaitReport() {
        game.RunUntil([&] { return game.server.Count("/player/log") == 1; });
        return game.server.Received("/player/log").back();
    }

    std::vector<std::string> results;
};

}  // namespace

TEST(ProfileStorage, TheNextStartGetsTheProgressBackThoughItSendsTheDefaults) {
    const TempFolder device;
    {
        NewPlayer game(Tutorials::battleTutorial, device.path);
        auto& profile = game.Until("options").Get<ProfileInfo>();
        ASSERT_TRUE(SaveAndWait(game));
        profile.launchesCount = 250;
        profile.accomplishedTutorials[Tutorials::battleTutorial] = true;
        profile.initialAcceleration = {0.25, 0, -1};
        profile.isInvert = true;
        profile.LanguageIndex = 4;
        BattleStatistics::OverallBattleStats()["BattlesCount"] = 3;
        game.Run(2);
        ASSERT_TRUE(SaveAndWait(game));
    }
    NewPlayer game(Tutorials::battleTutorial, device.path);
    auto& profile = game.Until("options").Get<ProfileInfo>();
    ASSERT_NE(profile.launchesCount, 250);

    ASSERT_TRUE(SaveAndWait(game));
    EXPECT_EQ(std::tuple(profile.launchesCount, profile.TutorialIndex(), profile.LanguageIndex), std::tuple(250, 1, 4));
    EXPECT_EQ(profile.initialAcceleration, glm::vec3(0.25, 0, -1));
    EXPECT_TRUE(profile.isInvert && profile.vehicleUpgrades.contains(1));
    EXPECT_EQ(BattleStatistics::BattlesCount(), 3);
    EXPECT_EQ(game.server.ProfileOf(profile.profileId)["LaunchesCount"], Json(250));
}

TEST_F(ProfileSave, EachSaveNamesTheTimeOfTheOneBefore) {
    ASSERT_TRUE(SaveAndWait(game));
    EXPECT_EQ(LastSave().Field("lastTimestamp"), "0");
    for (int save = 0; save < 2; ++save) {
        const std::string before = LastSave().Field("timestamp");
        game.Run(2);
        ASSERT_TRUE(SaveAndWait(game));
        EXPECT_EQ(LastSave().Field("lastTimestamp"), before);
    }
    EXPECT_EQ(game.Logged("Profile data load success"), 1) << "only the first is answered with the server's copy";
}

TEST_F(ProfileSave, TheFirstTellsTheServerTheLanguageOfTheDevice) {
    ASSERT_TRUE(SaveAndWait(game));
    EXPECT_EQ(Json::Parse(LastSave().Field("data"))["LanguageIndex"], int(Localizer::GetDefaultLanguage()));
}

TEST_F(ProfileSave, AllRequestsDuringASaveMakeOneMoreWithTheProfileOfThen) {
    ASSERT_TRUE(SaveAndWait(game));
    for (const char* name : {"first", "second", "third"}) Save(name);
    profile.launchesCount = 9;
    AwaitResults(1);
    EXPECT_THAT(results, ElementsAre("first saved"));

    AwaitResults(3);
    game.Run(2);
    EXPECT_THAT(results, ElementsAre("first saved", "second saved", "third saved"));
    EXPECT_EQ(game.server.Count(SAVING), 3);
    EXPECT_EQ(game.server.ProfileOf(profile.profileId)["LaunchesCount"], Json(9));
}

TEST_F(ProfileSave, ASaveThatAWaitingCallerAsksForIsSent) {
    profile.SaveToServer();
    Note(profile.Save(), [&](bool) { Save("last"); });
    AwaitResults(1);
    EXPECT_EQ(game.server.Count(SAVING), 3);
}

TEST_F(ProfileSave, ABattleRefusesNewSavesAndFailsThoseThatWait) {
    Save("sent");
    Save("deferred");
    game.Get<GameData>().SetInBattle(true);
    Save("refused");
    EXPECT_FALSE(SaveAndWait(game));
    AwaitResults(3);
    EXPECT_THAT(results, ElementsAre("refused failed", "sent saved", "deferred failed"));
    EXPECT_EQ(game.server.Count(SAVING), 1);

    game.Get<GameData>().SetInBattle(false);
    EXPECT_TRUE(SaveAndWait(game));
    EXPECT_EQ(results.size(), 3u);
}

TEST_F(ProfileSave, ARefusedSaveIsReportedAndChangesNothing) {
    game.server.Script(SAVING, Fault::Answer(R"({"status":0,"error":1002})"));
    EXPECT_FALSE(SaveAndWait(game));
    EXPECT_EQ(profile.lastProfileSaveTimestamp, 0);
    EXPECT_EQ(game.Logged("Save profile data fail: INTERNAL_SERVER_ERROR"), 1);

    const auto report = AwaitReport();
    EXPECT_EQ(report.Field("location") + "/" + report.Field("action"), "profile/savingFailed");
    EXPECT_EQ(report.Field("clientData"), LastSave().Field("data"));
    EXPECT_EQ(report.Field("error"), "INTERNAL_SERVER_ERROR");
}

TEST_F(ProfileSave, ACopyThatCannotBeLoadedIsAskedForAgainAndNeverOverwritten) {
    ASSERT_TRUE(SaveAndWait(game));
    profile.launchesCount = 250;
    ASSERT_TRUE(SaveAndWait(game));
    profile.LoadDefaults();

    const std::string token = LastSave().Field("token");
    game.server.Script(
        SAVING, Fault::Amend(R"({"token":")" + token + R"(","profile":{"data":{"Gold":1,"Rozar":0}}})").Times(1));
    EXPECT_FALSE(SaveAndWait(game));
    EXPECT_THAT(AwaitReport().Field("response"), testing::AllOf(HasSubstr("Rozar"), testing::Not(HasSubstr(token))));
    EXPECT_EQ(game.Logged(token), 0);

    EXPECT_TRUE(SaveAndWait(game));
    EXPECT_EQ(profile.launchesCount, 250);
}

TEST_F(ProfileSave, DefaultsThatReplaceTheProfileDuringASaveDoNotReachTheServer) {
    ASSERT_TRUE(SaveAndWait(game));
    profile.launchesCount = 250;
    game.Run(2);
    Save("progress");
    Save("defaults");
    profile.LoadDefaults();
    AwaitResults(2);
    EXPECT_EQ(game.server.ProfileOf(profile.profileId)["LaunchesCount"], Json(250));
    EXPECT_EQ(profile.launchesCount, 250);
}

TEST_F(ProfileSave, AnyAnswerCanChangeTheProfile) {
    ASSERT_TRUE(SaveAndWait(game));
    game.server.Script(SAVING, Fault::Amend(R"({"profileChanges":{"Experience":915}})"));
    ASSERT_TRUE(SaveAndWait(game));
    EXPECT_EQ(profile.Level(), 3);
}
