/*
 * Checks which lines the logging code writes, at what severity and in what exact form, through the
 * static Log calls, the numbered DT channels and the named channels of LogsManager. The fixtures
 * join test, Stage and SeverityRecord in one object: a test sets build flags or settings, logs,
 * and compares the recorded pairs of severity and text. Take() hands over the record and empties
 * it, so one test can check several rounds. The secrets test stands apart and works on plain
 * strings.
 */
#include "game/common/logging/Log.h"

#include "game/common/logging/Secrets.h"
#include "game/common/logging/legacy/DT.h"
#include "game/common/logging/legacy/LogsManager.h"
#include "platform/Build.h"
#include "support/Game.h"
#include "support/SeverityRecord.h"

using namespace testing;
using namespace NV::Logger;
using Novaru::Core::Analysis::Log;
using enum engine::Severity;

namespace {

// Polymorphic on purpose: a line logged with `this` names the dynamic type, ServerChooser, while
// typeid(Chooser) names the base even for the same object.
struct Chooser {
    virtual ~Chooser() = default;
    /// Answers the line of the first call.
    int Select() const {
        Log::Warning(this, "{0} stays");
        // Logged from inside a lambda, yet the expected text still names Select as the member.
        [this] { Log::Error(this, "no server", {.mark = "[NETWORK]"}); }();
        Log::Error(typeid(Chooser), "no id", {.isForRelease = true});
        // Counts back to the Warning call, the first of three on successive lines. Inserting a
        // line among them breaks this offset or the line + 1 and line + 2 that the test expects.
        return __LINE__ - 3;
    }
};
struct ServerChooser : Chooser {};

struct Logging : Test, Stage, SeverityRecord {};

TEST_F(Logging, AFormattedLineNamesLevelMarkClassMemberAndLine) {
    const int line = ServerChooser().Select();
    // The doubled braces come out of fmt as {0}: a message logged without arguments keeps its
    // placeholder. Without a mark, two spaces follow the level.
    EXPECT_THAT(
        Take(),
        ElementsAre(Pair(Plain, fmt::format("[WRN]  [ServerChooser] [Select:{}] {{0}} stays", line)),
                    Pair(Warning, fmt::format("[ERR] [NETWORK] [ServerChooser] [Select:{}] no server", line + 1)),
                    Pair(Error, fmt::format("[ERR]  [Chooser] [Select:{}] no id", line + 2))));
}

TEST_F(Logging, ErrorsAreWarningsOnDevicesUnlessTheyAreForRelease) {
    const std::runtime_error failure("why");
    const auto& lamp = *Load("door\n  lamp").Child("lamp");
    // Take() at the end empties the record, so each call compares just its own four lines.
    auto logAll = [&](bool isForRelease) {
        Log::Error("plain", isForRelease);
        Log::Error("dark", lamp, isForRelease);
        Log::Exception(failure, isForRelease);
        Log::Exception(failure, "while saving", isForRelease);
        return Take();
    };
    const auto asErrors = ElementsAre(Pair(Error, "plain"), Pair(Error, "dark (/door/lamp)"),
                                      Pair(Error, "runtime_error: why"), Pair(Error, "while saving\nwhy"));

    // On a device the severity drops to Warning and a prefix keeps the original level visible. The
    // plain overload writes [ERROR], the others [ERR], and the exception's type name is left out.
    EXPECT_THAT(logAll(false), ElementsAre(Pair(Warning, "[ERROR] plain"), Pair(Warning, "[ERR] dark (/door/lamp)"),
                                           Pair(Warning, "[ERR] why"), Pair(Warning, "[ERR] while saving\nwhy")));
    EXPECT_THAT(logAll(true), asErrors);
    // In the editor even errors not meant for release stay errors, with the same texts as release
    // ones.
    platform::Build().isEditor = true;
    EXPECT_THAT(logAll(false), asErrors);
}

TEST_F(Logging, LinesInTheEditorAreColoured) {
    platform::Build().isEditor = true;
    // Must stay directly above the Info call, whose line number it predicts.
    const int line = __LINE__ + 1;
    Log::Info(typeid(Chooser), "text", {.color = "cyan", .mark = "[ADS]"});
    EXPECT_THAT(log, ElementsAre(fmt::format("<color=#DCDCDC>[INF]</color> <color=cyan>[ADS] <color=white>[Chooser:{}]"
                                             "</color> [TestBody] text</color>",
                                             line)));
}

TEST_F(Logging, DebugLinesAreWrittenOnlyInDebugBuilds) {
    // The pass with isDebug false comes first and must leave nothing, so the two entries expected
    // below both stem from the second pass.
    for (bool isDebug : {false, true}) {
        platform::Build().isDebug = isDebug;
        Log::Debug(this, "one");
        Log::DebugArray(this, "list", std::array{1, 2}, [](int item) { return std::to_string(item); });
    }
    EXPECT_THAT(log, ElementsAre(AllOf(StartsWith("[DBG]"), EndsWith(" one")), EndsWith(" list\n1\n2")));
}

TEST_F(Logging, OnlyTheThirdNumberedChannelPassesUntilOthersAreSwitchedOn) {
    DT1::Log("silent");
    DT4::LogError("silent");
    // Channels 1, 4 and 7 are silent at the start; DT3 and the unnumbered DT calls get through.
    DT::CheckLog(7, "silent");
    DT3::LogColored("Ready {0}", "green", 5);
    // Has one argument for two placeholders: the unmatched {1} stays in the text instead of
    // failing.
    DT::LogError("{0} of {1}", 1);
    DT::debugsEnabled[2] = true;
    DT2::LogWarning(Load("lamp"), "is {0}", false);
    // Entry 0 governs the filter itself: once it is false, DT1 passes although its own entry was
    // never switched on.
    DT::debugsEnabled[0] = false;
    DT1::Log("unfiltered");
    EXPECT_THAT(Take(), ElementsAre(Pair(Plain, "<color=green>Ready 5</color>"), Pair(Error, "1 of {1}"),
                                    Pair(Warning, "is False (/lamp)"), Pair(Plain, "unfiltered")));
}

TEST(PanelLogging, TakesTheLinesOfTheMainThreadAndOfWorkersInPlaceOfTheLog) {
    Game game;
    DT::useDebugPanelForLogging = true;
    const auto& lines = game.Show("panel: Common/DebugPanel").Below<ui::TextMesh>("lines");

    DT::LogError("first {0}", 1);
    // Waiting for the worker fixes the order of the two lines, and the frames run afterwards give
    // the panel its chance to show them.
    game.Await(engine::OnWorker([] { DT::Log("second"); }));
    game.RunFrames();
    EXPECT_THAT(lines.Text(), HasSubstr("first 1\nsecond"));
    EXPECT_EQ(game.Logged("first 1") + game.Logged("second"), 0);
}

struct LogChannels : Logging {
    const LogsManager& Install() {
        // Settings that should shape the channels have to be laid over before this call.
        services.Install("loggers: Installers/LoggersInstaller");
        return Get<LogsManager>();
    }
};

TEST_F(LogChannels, WriteFromTheirLevelOnAndFollowItsChanges) {
    ChannelOptions& channel = *Install().GetChannel("chat");
    const auto& logger = services.Get<NV::ILogger, "chat">();
    auto logAllAt = [&](LogLevel level) {
        // The logger was fetched before this change, so the results show that it follows the
        // channel's level live and needs no second lookup.
        channel.level.Set(level);
        logger.Verbose("v");
        logger.Log("l");
        logger.Warning("w {0}", 1);
        logger.Error("e");
        return Take();
    };

    EXPECT_THAT(
        logAllAt(LogLevel::Warning),
        ElementsAre(Pair(Warning, MatchesRegex("<[0-9]{2}:[0-9]{2}:[0-9]{2}> w 1")), Pair(Error, EndsWith("> e"))));
    EXPECT_THAT(logAllAt(LogLevel::Verbose), ElementsAre(Key(Plain), Key(Plain), Key(Warning), Key(Error)));
    EXPECT_THAT(logAllAt(LogLevel::Disable), IsEmpty());
    // Levels belong to single channels: http never had its level set here, and its warnings are
    // off.
    EXPECT_FALSE((services.Get<NV::ILogger, "http">().IsWarningEnabled()));
}

TEST_F(LogChannels, AConfiguredListKeepsItsSettingsAndIsCompleted) {
    settings.LayOver(engine::Json::Parse(R"({"logChannels": [{"name": "gameData", "level": "Verbose"}]})"));
    const LogsManager& manager = Install();

    // One channel is configured, yet 17 exist: the configured one keeps its place and level at the
    // front, and the missing ones are added behind it.
    ASSERT_EQ(manager.Channels().size(), 17);
    EXPECT_EQ(manager.Channels()[0]->name, "gameData");
    EXPECT_TRUE((services.Get<NV::ILogger, "gameData">().IsVerboseEnabled()));
    EXPECT_EQ(manager.Channels()[1]->name, "http");
    EXPECT_EQ(manager.Channels()[1]->color.Value(), glm::vec4(210, 135, 55, 255) / 255.f);
    // Lookup is case-sensitive, since http does exist.
    EXPECT_FALSE(manager.GetChannel("HTTP"));
}

TEST(Secrets, AreMaskedInEveryFormAndLongTextsAreCut) {
    // In turn: an escaped quote or a comma does not end a value; a value cut off before its
    // closing quote is masked to the end; JSON nested in a JSON string is masked up to its escaped
    // quote; in a query each value ends at the ampersand.
    const std::pair<std::string_view, std::string_view> CASES[] = {
        {R"({"token" : "a\"b, c","status":1)", R"({"token" : ***,"status":1)"},
        {R"({"status":1,"accessToken":"cut of)", R"({"status":1,"accessToken":***)"},
        {R"({"json":"{\"Password\":\"abc\"}"})", R"({"json":"{\"Password\":***}"})"},
        {"id=5&auth_key=abc&sig=def", "id=5&auth_key=***&sig=***"},
    };
    for (auto [text, masked] : CASES) EXPECT_EQ(ExcerptWithoutSecrets(text), masked);
    EXPECT_LT(ExcerptWithoutSecrets(std::string(100'000, 'x')).size(), 500);
}

}  // namespace
