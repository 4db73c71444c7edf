/*
 * Logs errors in a running game and reads back the crash reports that reach the disk. TakeReports
 * is the last step of each test, since it ends the reporting service to get at the file; errors
 * logged after it would not be collected.
 */
#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/features/diagnostics/SentryDataProxy.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/LocalCrashReports.h"
#include "support/Game.h"

using engine::Json;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Analysis::Sentry::SentryDataProxy;

namespace {

/// Those whose message holds this text. It ends the service, which writes what is still waiting.
Json::List TakeReports(Game& game, std::string_view text) {
    game.Get<platform::LocalCrashReports>().DestroyNow();
    // A file that was never written counts as empty and gives an empty list.
    const std::string file = engine::ReadFile(game.DataFolder() / "crash-reports.jsonl").value_or("");
    Json::List reports;
    for (auto line : engine::Split(file, '\n', engine::EmptyParts::Drop)) reports.push_back(Json::Parse(line));
    // Reports of other errors in the same run are dropped, so that the counts concern the test's
    // own messages.
    std::erase_if(reports, [&](const Json& report) { return !report["message"].AsString().contains(text); });
    return reports;
}

TEST(CrashReports, AnErrorForReleaseIsReportedWithPlayerServerAndScene) {
    Game game;
    game.Get<ProfileInfo>().profileId = 42;
    SentryDataProxy::SetServerName("Europe");
    game.scenes.Load("EmptyScene");
    game.RunFrames(2);

    // Without the second argument an error makes no report of its own, but it shows up as a
    // breadcrumb in the next one.
    Log::Error("nearly broke");
    Log::Error("it broke", true);

    const Json::List reports = TakeReports(game, "broke");
    ASSERT_EQ(reports.size(), 1);
    EXPECT_EQ(reports[0]["message"], "it broke");
    EXPECT_EQ(reports[0]["user"]["id"], "42");
    EXPECT_EQ(reports[0]["serverName"], "Europe");
    EXPECT_EQ(reports[0]["tags"].ToText(), R"({"game.scene":"EmptyScene","store":"RuStore"})");
    EXPECT_EQ(reports[0]["environment"], "prod");
    EXPECT_THAT(reports[0]["breadcrumbs"].Items(), testing::Contains("[ERROR] nearly broke"));
    EXPECT_GT(reports[0]["stackTrace"].Size(), 0);
}

TEST(CrashReports, NameNoPlayerAndNoServerBeforeThereAreAny) {
    Game game;
    // Asking for the proxy brings it into being, while no profile or server name has been set.
    game.Get<SentryDataProxy>();
    Log::Error("it broke", true);

    const Json report = TakeReports(game, "broke").at(0);
    EXPECT_TRUE(report["user"].IsNull());
    EXPECT_EQ(report["serverName"], "Unknown");
}

TEST(CrashReports, AreNotStartedWithoutAnAddress) {
    Game game;
    // Laid over before the first frame runs, as the empty address has to be there when the service
    // would start.
    game.settings.LayOver(Json::Parse(R"({"crashReports": {"dsn": ""}})"));
    game.RunFrames();
    EXPECT_EQ(game.Logged("[SentryInstaller]    _InstallBindings_    Sentry not initialized! Dsn is empty!"), 1);
    Log::Error("it broke", true);
    EXPECT_TRUE(TakeReports(game, "broke").empty());
}

}  // namespace
