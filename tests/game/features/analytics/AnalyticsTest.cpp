#include "game/common/logging/Log.h"
#include "game/features/analytics/AnalyticsEventParameters.h"
#include "game/features/analytics/FirebaseAnalyticsWrapper.h"
#include "game/features/analytics/GAEvent.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/LocalCrashReports.h"
#include "platform/analytics/StandInAnalyticsKit.h"
#include "support/Game.h"

using engine::Json;
using GAEvent::Subject;
using testing::Contains;
using testing::ElementsAre;

namespace {

/// The calls that the service's stand-in has kept, without their times. It ends the service.
std::vector<std::string> TakeCalls(Game& game) {
    game.Get<platform::StandInAnalyticsKit>().DestroyNow();
    const std::string file = engine::ReadFile(game.DataFolder() / "analytics.jsonl").value_or("");
    std::vector<std::string> calls;
    for (const auto line : engine::Split(file, '\n', engine::EmptyParts::Drop)) {
        Json call = Json::Parse(line);
        EXPECT_TRUE(call.Remove("time"));
        calls.push_back(call.ToText());
    }
    return calls;
}

std::string Event(const char* name, const char* parameters) {
    return fmt::format(R"({{"call":"logEvent","name":"{}","parameters":{{{}}}}})", name, parameters);
}

}  // namespace

TEST(Analytics, AnEventsTextsAreNamesSplitIntoWords) {
    AnalyticsEventParameters event;
    event.SetCategory(AnalyticsEnums::Category::VIPAccountBuying)
        .SetAction(AnalyticsEnums::Subject::From0To1, "x")
        .SetLabel(AnalyticsEnums::Label::Accepted, AnalyticsEnums::Subject::VehicleID, "17");
    EXPECT_EQ(event.SetValue(3).ToString(), R"(eventCategory="VIP Account Buying "; eventAction="From 0 To 1 x"; )"
                                            R"(eventLabel="Accepted Vehicle ID 17"; eventValue="3")");
}

TEST(Analytics, AnAmountOfMoneyLiesInARange) {
    using enum Novaru::Core::Prices::Common::PriceCurrency;
    const std::tuple<int, Novaru::Core::Prices::Common::PriceCurrency, Subject> CASES[] = {
        {1, Gold, Subject::From0To1},
        {2, Gold, Subject::From2To5},
        {6, Gold, Subject::From6To10},
        {25, Gold, Subject::From11To25},
        {26, Gold, Subject::MoreThan25},
        {1000, Silver, Subject::From0To1000},
        {1001, Silver, Subject::From1001To2000},
        {3000, Silver, Subject::From2001To3000},
        {4000, Silver, Subject::From3001To4000},
        {4001, Silver, Subject::MoreThan4000}};
    for (const auto& [amount, currency, range] : CASES)
        EXPECT_EQ(GAEvent::Converter::ToQuantitySubject(amount, currency), range) << amount;
    EXPECT_THROW(GAEvent::Converter::ToQuantitySubject(1, Novaru::Core::Prices::Common::PriceCurrency(2)),
                 std::out_of_range);
}

TEST(Analytics, BeginWithTheFirstHangarAndTellTheCrashReportsWhoPlays) {
    Game game;
    game.Get<ProfileInfo>();
    FirebaseAnalyticsWrapper::LogTiming("Early", 1);
    game.Play("menu").Run(1);

    FirebaseAnalyticsWrapper::LogEvent(AnalyticsEventParameters().SetAction(AnalyticsEnums::Action::Bought));
    FirebaseAnalyticsWrapper::Purchase("EUR", 4.5, "none", "T1");
    FirebaseAnalyticsWrapper::EarnVirtualCurrency("gold", 5);
    FirebaseAnalyticsWrapper::SpendVirtualCurrency("hat", "gold", 1.5);
    Novaru::Core::Analysis::Log::Error("it broke", true);
    engine::Guard(game.Get<ProfileInfo>(), "OnFrame", [] { throw std::runtime_error("it burst"); });

    const std::vector<std::string> calls = TakeCalls(game);
    EXPECT_THAT(calls, Contains(R"({"call":"setUserProperty","name":"level","value":"1"})"));
    EXPECT_THAT(calls, Contains(testing::HasSubstr(R"("name":"Loading","parameters":{"timing":)")));
    EXPECT_THAT(calls, testing::Not(Contains(testing::HasSubstr("Early"))));
    EXPECT_THAT(
        std::vector(calls.end() - 4, calls.end()),
        ElementsAre(
            Event("custom_event", R"("eventAction":"Bought ")"),
            Event("purchase", R"("currency":"EUR","value":4.5,"shipping":"none","transaction_id":"T1")"),
            Event("earn_virtual_currency", R"("virtual_currency_name":"gold","value":5.0)"),
            Event("spend_virtual_currency", R"("item_name":"hat","virtual_currency_name":"gold","value":"1.5")")));

    const ProfileInfo& profile = game.Get<ProfileInfo>();
    game.Get<platform::LocalCrashReports>().DestroyNow();
    const std::string reports = engine::ReadFile(game.DataFolder() / "crash-reports.jsonl").value();
    for (const auto& [message, isFatal] : {std::pair("it broke", false), {"ProfileInfo::OnFrame: it burst", true}}) {
        const auto lines = engine::Split(reports, '\n');
        const auto line = std::ranges::find_if(
            lines, [&](std::string_view each) { return each.contains(fmt::format(R"("message":"{}")", message)); });
        ASSERT_NE(line, lines.end());
        const Json report = Json::Parse(*line);
        EXPECT_EQ(std::pair(report["isFatal"], report["user"]["id"]),
                  std::pair(Json(isFatal), Json(std::to_string(profile.profileId))));
        EXPECT_EQ(std::pair(report["tags"]["Nickname"], report["tags"].Has("Region")),
                  std::pair(Json(profile.PlayerName()), true));
    }
}

TEST(Analytics, StaySilentWithoutTheirService) {
    Game game;
    game.settings.LayOver(Json::Parse(R"({"analytics":{"status":"Outdated"}})"));
    game.Play("menu").Run(1);
    FirebaseAnalyticsWrapper::LogTiming("Late", 1);
    EXPECT_EQ(game.Logged("Could not resolve all Firebase dependencies: Outdated"), 1);
    EXPECT_THAT(TakeCalls(game), ElementsAre(R"({"call":"checkDependencies"})"));
}
