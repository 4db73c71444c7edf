#include "game/state/config/GameData.h"

#include "engine/graphics/Quality.h"
#include "game/state/config/OwnServer.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Activity.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace std::chrono;
using platform::Device;

namespace {

constexpr std::int64_t YEAR = 31'536'000;
constexpr std::int64_t NEW_YEAR_2027 = 1'798'761'600;

/// A phone on which only the plainest way to close works.
struct StubbornActivity : platform::LocalActivity {
    void Call(std::string_view method) override {
        calls.emplace_back(method);
        if (method != "finish") throw std::runtime_error("no such method");
    }
    std::vector<std::string> calls;
};

}  // namespace

TEST(ServerClock, CountsOnFromTheServersTimeOnBothScales) {
    Game game;
    auto& gameData = game.Get<GameData>();
    EXPECT_EQ(GameData::CorrectedCurrentTimeStamp().seconds, YEAR);
    game.Until("options");

    game.Get<ProfileInfo>().lastProfileSaveTimestamp = 5;
    GameData::TakeServerTime(NEW_YEAR_2027);
    ASSERT_TRUE(gameData.StartClock());
    game.Run(30.5);
    EXPECT_NEAR(GameData::CurrentTimeStamp().seconds, NEW_YEAR_2027 - YEAR + 30, 0.1);
    EXPECT_EQ(GameData::CorrectedCurrentTimeStamp().seconds, std::floor(GameData::CurrentTimeStamp().seconds) + YEAR);
    EXPECT_EQ(game.Get<ProfileInfo>().lastProfileSaveTimestamp, 0);

    GameData::TakeServerTime(0);
    EXPECT_FALSE(gameData.StartClock());
    game.Run(10);
    EXPECT_NEAR(GameData::CurrentTimeStamp().seconds, NEW_YEAR_2027 - YEAR + 40, 0.1)
        << "a refused time leaves the clock alone";

    gameData.DestroyNow();
    game.Run(5);
    EXPECT_NEAR(GameData::CurrentTimeStamp().seconds, NEW_YEAR_2027 - YEAR + 45, 0.1);
}

TEST(ServerClock, RefusesLastYearOnlyOnceTheNewOneIsADayOld) {
    Game game;
    auto& gameData = game.Get<GameData>();
    GameData::TakeServerTime(NEW_YEAR_2027 - 2);
    for (auto [ahead, isAccepted] : {std::pair(0h, true), {25h, false}, {23h, true}}) {
        engine::SetNow(sys_days(2027y / 1 / 1) + ahead);
        EXPECT_EQ(gameData.StartClock(), isAccepted);
        EXPECT_EQ(gameData.timeGettingError, !isAccepted);
    }
}

TEST(ServerClock, FollowsTheGamesOwnServerWhenTheMachineGetsAnotherDate) {
    Game game;
    *OwnServer::UnixTime = [&] { return game.server.UnixTime(); };
    game.Until("options");
    for (const auto jump : {20h, -25h}) {
        engine::SetNow(engine::Now() + jump);
        game.Run(2);
        EXPECT_NEAR(GameData::CorrectedCurrentTimeStamp().seconds, double(game.server.UnixTime()), 2) << jump;
    }
}

TEST(ServerClock, CorrectedGameTimeCountsPauses) {
    Game game;
    game.Until("options");
    const float before = GameData::GetCorrectedTime();
    game.SetPaused(true);
    for (int frame = 0; frame < 160; ++frame) game.loop.RunFrame(.25);
    game.SetPaused(false);
    EXPECT_NEAR(GameData::GetCorrectedTime() - before, 40, 0.01) << "not twice, though frames went on";
    EXPECT_NEAR(GameData::GetCorrectedTime() - engine::Time().scaled, 40, 0.01);
}

TEST(GameData, ChoosesAtlasAndQualityByTheDevice) {
    struct Case {
        int width, memory, frequency;
        bool hasChosenBefore;
        std::string atlas;
        bool isLowered;
    };
    for (const Case& each : {Case{1280, 3073, 1501, false, "2x", false},
                             {1279, 3072, 2000, false, "1x", true},
                             {1280, 700, 2000, true, "2x", false},
                             {1280, 699, 2000, false, "1x", true},
                             {1920, 8000, 1500, false, "2x", true}}) {
        Game game;
        Device().screenWidth = each.width;
        Device().memoryMB = each.memory;
        Device().processorFrequency = each.frequency;
        if (each.hasChosenBefore) game.preferences.SetInt("GraphicsLevel", 3);
        game.Get<GameData>().SetGuiAtlasAccordingRamAndRes();

        EXPECT_EQ(ui::Image::Variant(), each.atlas) << each.width << " " << each.memory;
        EXPECT_EQ(game.preferences.GetInt("GraphicsLevel", -1) == 0, each.isLowered) << each.memory;
        EXPECT_EQ(engine::Quality::Current().Level() == 0, each.isLowered) << each.memory;
    }
}

TEST(GameData, ReadsTheSystemsDescription) {
    Stage stage;
    for (auto [system, level, isGingerbread] : {std::tuple("Android OS 13 / API-33 (TP1A)", 33, false),
                                                {"Android OS 2.3.6 / API-10", 10, true},
                                                {"Other 2.3.6 API-x1", 0, false},
                                                {"Android 2.3.", 0, false}}) {
        Device().operatingSystem = system;
        EXPECT_EQ(GameData::GetSDKLevel(), level) << system;
        EXPECT_EQ(GameData::IsAndroidGingerBread(), isGingerbread) << system;
    }
    EXPECT_EQ(stage.Logged("apiLevelString"), 2);
}

TEST(GameData, ShowsNumbersInTheDevicesCultureOrElseInEnglish) {
    for (auto [locale, culture] : {std::pair("de-DE", "de-DE"), {"", "en-US"}, {"qq-ZZ", "en-US"}}) {
        Game game;
        Device().locale = locale;
        EXPECT_EQ(game.Get<GameData>().cultureInfo.Name(), culture);
    }
}

TEST(GameData, AsksThePackageManagerAndForgetsOnlyUpdatesThatAreOlder) {
    Game game;
    game.settings.LayOver(
        engine::Json::Parse(R"({"package": {"name": "com.novaru.beta", "installed": ["com.other"]}})"));
    auto& gameData = game.Get<GameData>();
    EXPECT_EQ(GameData::GetBundleId(), "com.novaru.beta");
    EXPECT_EQ(GameData::GetBundleVersion(), "1.0.0");
    EXPECT_TRUE(GameData::IsPackageIntalled("com.other"));
    EXPECT_FALSE(GameData::IsPackageIntalled("com.unknown"));

    auto& profile = game.Get<ProfileInfo>();
    for (auto [offered, isKept] : {std::pair("0.9.7", false), {"1", true}, {"1.0.1", true}, {"next", true}}) {
        profile.SetVersion(offered);
        gameData.RemoveUpdateVersionIfCurrentIsNewer();
        EXPECT_EQ(!profile.Version().empty(), isKept) << offered;
    }
}

TEST(GameData, QuitsByWhicheverWayWorks) {
    Game game;
    const auto activity = std::make_shared<StubbornActivity>();
    platform::Activity::SetCurrent(activity);
    game.Get<GameData>().OnQuitGame.Add(engine::On([&] { activity->calls.push_back("listener"); }));

    GameData::QuitGame();
    EXPECT_TRUE(game.IsQuitting());
    EXPECT_THAT(activity->calls,
                testing::ElementsAre("listener", "finishAndRemoveTask", "finishAffinity", "finish", "closeAllPanels"));
    EXPECT_EQ(game.Logged("closeAllPanels failed"), 1);
}

TEST(GameData, TheSlowQuitEmptiesTheSceneFirst) {
    Game game;
    game.Get<GameData>().AndroidQuit();
    game.Run(0.9);
    EXPECT_EQ(game.scenes.ActiveName(), "EmptyScene");
    EXPECT_FALSE(game.IsQuitting());
    game.Run(0.2);
    EXPECT_TRUE(game.IsQuitting());
}
