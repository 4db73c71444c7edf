#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/analytics/AppsFlyerImpl.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/analytics/StandInAttributionKit.h"
#include "support/Game.h"
#include "support/TrackedEvents.h"

using namespace Novaru::Global::Messages;
using namespace std::string_literals;
using testing::HasSubstr;

namespace {

constexpr const char* REPORT = "/appsflyer/conversion";

struct Attribution : testing::Test, Game {
    using Stage::Run;
    template <class Message> std::string EventsOf(const Message& message) {
        return EventsDuring([&] { Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(message); });
    }
    std::string EventsOf(EventId id, int number = 0) {
        const EventInfo_I payload(number);
        return EventsDuring([&] { Dispatcher::SendLocalEvent(id, &payload); });
    }
    std::string EventsDuring(const std::function<void()>& action) {
        const std::size_t known = TrackedEvents(*this).size();
        action();
        const std::vector<std::string> events = TrackedEvents(*this);
        return fmt::format("{}", fmt::join(events.begin() + std::ptrdiff_t(known), events.end(), "; "));
    }
};

}  // namespace

TEST(AttributionReport, ReachesTheServerOnceForEachDevice) {
    const TempFolder device;
    const auto reload = [](Game& game) {
        game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(ProfileInfoLoadedFromServerMessage{});
    };
    {
        Game game(device.path);
        game.server.Script(REPORT, backend::Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
        game.Play("menu").Run(8);
        const int failures = game.Logged("AppsFlyerTrackerCallbacks: error while sending conversion data.");
        EXPECT_GE(failures, 1);

        game.server.ClearScript();
        const int tries = game.server.Count(REPORT);
        for (int time = 0; time < 2; ++time) reload(game);
        game.Run(1);
        reload(game);
        game.Run(1);
        EXPECT_EQ(game.server.Count(REPORT), tries + 1);
        EXPECT_EQ(TrackedEvents(game), std::vector(std::size_t(failures) + 1, "af_tutorial_completion"s));

        game.Get<platform::StandInAttributionKit>().DestroyNow();
        const std::string calls = engine::ReadFile(game.DataFolder() / "attribution.jsonl").value();
        EXPECT_THAT(calls, HasSubstr(R"("call":"sendEvent","name":"af_tutorial_completion","values":{}})"));
        EXPECT_FALSE(calls.contains(game.settings["attribution"]["developerKey"].AsString()));
    }
    Game nextRun(device.path);
    nextRun.Play("menu").Run(5);
    EXPECT_EQ(nextRun.server.Count(REPORT), 0);
}

TEST_F(Attribution, HearsHowFarThePlayerGetsInTheHangar) {
    Get<ProfileInfo>().SetExperience(600);
    Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = true;
    EXPECT_EQ(EventsOf(ChangeNick{ChangeNick::ActionType::NicknameRejected, ""}), "");
    EXPECT_EQ(EventsOf(ChangeNick{ChangeNick::ActionType::NicknameChanged, "Ann"}),
              "af_player_nickname_changed_manualy player_nickname=Ann");
    EXPECT_EQ(EventsOf(TutorialModuleBoughtMessage{}), "af_tutorial_bought_module");
    EXPECT_EQ(EventsOf(TutorialCamouflageBoughtMessage{}), "af_tutorial_bought_camouflage");
    EXPECT_EQ(EventsOf(WentToBattleMessage{}), "af_went_to_battle af_battle_is_tutorial=False");
    Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = false;
    EXPECT_EQ(EventsOf(SquadWentToBattleMessage{}), "af_went_to_battle af_battle_is_tutorial=True");
    EXPECT_EQ(EventsOf(UnitBoughtMessage{4}), "af_vehicle_bought af_vehicle_id=4");
    EXPECT_EQ(EventsOf(PlayerLevelChangedMessage{}), "af_level_achieved af_level=2 af_score=600");
    EXPECT_EQ(EventsOf(StarterKitBoughtMessage{"novaru.kit"}), "af_on_starter_kit_bought af_content_type=novaru.kit");
}

TEST_F(Attribution, HearsOfEveryBattlesLessonsAndEnd) {
    Get<ProfileInfo>();
    const char* CAUSES[] = {"Timeouted",      "UnknownCause",      "Inactive",  "Paused",
                            "ForSecondEnter", "CompletedTutorial", "Timeouted", "UnknownCause"};
    for (int cause = 0; cause < std::ssize(CAUSES); ++cause)
        EXPECT_EQ(EventsOf(cause % 2 ? EventId::SquadBattleEnd : EventId::BattleEnd, cause),
                  fmt::format("af_battle_end af_cause=LeftBattle{}", CAUSES[cause]));
    EXPECT_EQ(EventsOf(EventId::PlayerFled), "af_left_battle_manually");
    EXPECT_EQ(EventsOf(EventId::TutorialCompleted, 3), "af_tutorial_completion af_content_id=vehicle Upgrade");
    EXPECT_EQ(EventsOf(EventId::BattleLessonAccomplished, 5),
              "af_battle_lesson_accomplished af_content_id=pick Up Bonus");
}

TEST(AttributionEvents, AreDroppedWithAnErrorBeforeTheStart) {
    Stage stage;
    AppsFlyerImpl::TrackRichEvent("af_purchase");
    EXPECT_EQ(stage.Logged("Instance == NULL!!! The event af_purchase cant be sent."), 1);
}
