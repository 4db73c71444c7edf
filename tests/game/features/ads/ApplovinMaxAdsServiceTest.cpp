/*
 * Plays the game against the local advertising network and checks when videos and interstitials
 * load, show, fail and close, and how consent is asked for. A test lays faults or the consent
 * region over the settings, runs the game past the start of the mediation, then takes the service
 * from the manager and follows the outcome through tasks, events and callbacks. The settings, the
 * kit and the card on the screen belong to the whole game, so what one step changes is still there
 * for the next.
 */
#include "game/features/ads/ApplovinMaxAdsService.h"

#include "../hangar/lobby/InHangar.h"
#include "engine/input/Input.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/ads/AppTrackingTransparency.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/ads/AdCard.h"

using engine::Json;
using Novaru::Core::Enums::AdsType;
using Novaru::Core::Enums::GamePlacementID;
using Novaru::MessageBox::MessageBox;
using platform::AdCard;

namespace {

constexpr auto WHEEL = GamePlacementID::WheelOfFortune;

/// A veteran in the hangar, with the local server's one network.
struct Mediation : InHangar {
    Mediation() { Veteran(); }
    // The doubled braces are literal ones for fmt, so {"isInConsentRegion":true} becomes
    // {"ads":{"isInConsentRegion":true}}. It is laid over the settings and does not replace them.
    void Set(std::string_view ads) { settings.LayOver(Json::Parse(fmt::format(R"({{"ads":{}}})", ads))); }
    /// Until the mediation has started, or would have.
    void Enter() { Play("menu").Run(15); }
    // Asks the manager anew on each call, because a profile load can put another service in the
    // place of the one returned before.
    engine::Ref<ThirdPartyAdsService> Service() {
        return Get<ThirdPartyAdsManager>().GetServiceByGamePlacementID(WHEEL);
    }
    bool HasVideo() { return Service()->HasAdContentForGamePlacement(WHEEL, AdsType::Rewarded); }
    engine::Task<bool> Watch() { return Service()->ShowAdForGamePlacementAsync(WHEEL, AdsType::Rewarded); }
    // Closes the card before its video has ended, so a rewarded video that is closed this way
    // yields false. The wait comes first because the card appears some time after the request.
    static void CloseCard(Game& game) {
        game.RunUntil([] { return bool(AdCard::Instance); });
        game.Run(0.5);
        game.Tap("btnCloseAd");
    }
};

}  // namespace

TEST_F(Mediation, StartsAfterTheHangarAndHasItsAdvertisementsReady) {
    Play("menu");
    EXPECT_FALSE(Service()->IsInitialized() || HasVideo());
    // Before the start the request has to be answered with false; it must not wait for the
    // mediation to come up.
    EXPECT_FALSE(Await(Watch()));
    RunUntil([this] { return Service()->IsInitialized(); }, 12);
    // The condition above could also be met too early. This is the lower bound: the hangar has the
    // first ten seconds to itself.
    EXPECT_GT(engine::Time().real, 10);
    Run(1);
    EXPECT_TRUE(HasVideo());

    EXPECT_TRUE(Await(Watch()));
    EXPECT_FALSE(HasVideo()) << "it was used up";
    Run(1);
    EXPECT_TRUE(HasVideo()) << "the next was loaded";
    engine::Task<bool> watch = Watch();
    CloseCard(*this);
    EXPECT_FALSE(Await(std::move(watch)));
}

TEST_F(Mediation, AServiceThatReplacesAnotherTakesTheStartedKitOver) {
    Play("menu");
    const auto first = Service();
    // Just before the answer is the awkward moment: the service that asked for the start is
    // replaced while its request is still open.
    RunUntil([] { return engine::Time().real > 10.1; });  // the kit is about to answer
    Publish(Novaru::Global::Messages::ApplyLoadedDataMessage{});
    Run(0.2);
    // The old service is still alive 0.2 seconds after the message. Ending it now must not take
    // the kit away from its successor.
    first->Terminate();
    Run(2);
    // A Ref turns false once its object is destroyed, so this shows that the replaced service does
    // not linger.
    EXPECT_FALSE(first);
    Run(8);
    EXPECT_TRUE(Service()->IsInitialized() && HasVideo());
}

TEST_F(Mediation, EachMisbehaviourEndsInTimeWithOneOutcome) {
    Enter();
    struct Case {
        std::string_view faults;
        bool isWatched;
        double seconds;
        std::string events;
    };
    // Each row gives the faults, the result of the watch, the time it takes and the events in
    // their order. With Show set to hang, for example, the watch gives false after 10 seconds and
    // reports one failure; with Load set to hang it gives false after 15 and reports nothing,
    // since no video was shown. Set lays a row over the one before, so the order matters, and a
    // row may have to set again what an earlier one changed.
    const Case cases[] = {{R"({"events":"babble"})", true, 3, "finished;"},
                          {R"({"events":"", "Show":"rewardLast"})", false, 3, "closed;finished;"},
                          {R"({"Show":"fail"})", false, 0, "failed;"},
                          {R"({"Show":"hang"})", false, 10, "failed;"},
                          {R"({"Show":"", "Load":"fail"})", false, 0.5, ""},
                          {R"({"Load":"hang"})", false, 15, ""}};
    std::string events;
    // The listeners are added once, before the loop, and append to one string, so a wrong order or
    // a second report shows up in the comparison.
    const auto note = [&](engine::Event<>& event, const char* name) {
        event.Add(engine::On(Service().Get(), [&events, name] { events += name; }));
    };
    note(Service()->OnRewardedVideoFinished, "finished;");
    note(Service()->OnRewardedVideoClosed, "closed;");
    note(Service()->OnRewardedVideoFailedToShow, "failed;");
    for (const Case& each : cases) {
        SCOPED_TRACE(each.faults);
        // Sixteen seconds are longer than the longest case, the load that hangs for 15.
        Run(16);  // what the last case has begun is over
        Set(fmt::format(R"({{"faults":{}}})", each.faults));
        // A video that is already loaded would be shown without a new load, and the fault would go
        // unnoticed.
        if (each.faults.contains("Load")) Await(Watch());  // uses up the one that is there
        events.clear();
        const double start = engine::Time().scaled;
        EXPECT_EQ(Await(Watch()), each.isWatched);
        EXPECT_NEAR(engine::Time().scaled - start, each.seconds, 0.3);
        // An event that comes late, after the task has its answer, still has to land in the string
        // before it is compared.
        RunFrames(3);
        EXPECT_EQ(events, each.events);
    }
}

TEST_F(Mediation, AnInterstitialIsReportedOnceWhetherOrNotItAppears) {
    std::string reports;
    // Returns a copy of the reports so far. The callback stays set and goes on writing to the
    // string, which the checks after a later Run depend on.
    const auto show = [&](double seconds) {
        reports.clear();
        Service()->SetClosingCallback(engine::On([&](bool isShown) { reports += isShown ? "shown;" : "none;"; }));
        Service()->ShowInterstitial();
        Run(seconds);
        return reports;
    };
    Play("menu");
    EXPECT_EQ(show(0.1), "none;") << "the mediation has not started";
    Run(15);
    EXPECT_EQ(show(0.5), "shown;");
    EXPECT_TRUE(Service()->IsInterstitialOnScreen());
    CloseCard(*this);
    Run(1);
    // The report came when the card appeared, so closing it must not add a second one.
    EXPECT_EQ(reports, "shown;");
    EXPECT_FALSE(Service()->IsInterstitialOnScreen());

    Set(R"({"faults":{"Show":"fail"}})");
    EXPECT_EQ(show(1), "none;") << "the next was loaded, and fails";
    Set(R"({"faults":{"Show":"hang"}})");
    // After 9 seconds a show that hangs is still undecided. The 1.5 more reach past the ten-second
    // limit that videos have as well, and the caller gets its single answer.
    EXPECT_EQ(show(9), "");
    Run(1.5);
    EXPECT_EQ(reports, "none;");
}

TEST_F(Mediation, TheCardLiesOverEverythingAndTakesTheKeys) {
    Enter();
    MessageBox::Show(Novaru::MessageBox::MessageBoxType::Info, "Below");
    const engine::Task<bool> first = Watch();
    RunUntil([] { return bool(AdCard::Instance); });
    // The key would confirm the message box if it got through. The box must still be there
    // afterwards.
    Take("--hold Return 0.1");
    EXPECT_TRUE(MessageBox::IsShown());
    Loading::gotoLoadingScene();
    Run(1);
    EXPECT_TRUE(AdCard::Instance) << "it outlives the scene";

    Until("results").Take("--click okButton --click btnOkMain --click btnSettings");
    const engine::Task<bool> second = Watch();
    RunUntil([] { return bool(AdCard::Instance); });
    // The press is reported without a release. It closes the card, and the page below must not
    // take the same press as its own; a release and a new press are needed before Settings is
    // left.
    engine::Input::Current().ReportKey(engine::Key::Escape, true);
    Run(0.5);
    EXPECT_FALSE(AdCard::Instance);
    EXPECT_EQ(Page(), "Settings") << "while the key is held";
    engine::Input::Current().ReportKey(engine::Key::Escape, false);
    RunFrames(2);
    Take("--hold Escape 0.1");
    EXPECT_EQ(Page(), "MainMenu");
}

TEST_F(Mediation, TakesConsentThatIsGiven) {
    // Has to be set before the mediation starts, which is when the question is asked.
    Set(R"({"isInConsentRegion":true})");
    Enter();
    Take("--click btnAllowAds --wait 1");
    EXPECT_EQ(Get<platform::AdMediation>().HasUserConsent(), true);
    EXPECT_TRUE(HasVideo());
}

TEST_F(Mediation, TheQuestionForConsentWaitsForTheEndOfABattle) {
    Set(R"({"isInConsentRegion":true})");
    // Twenty seconds of battle reach past the start of the mediation, so the question is due by
    // then and has to be held back until the results.
    Take("--until menu --click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle --wait 20");
    EXPECT_THAT(Read(), testing::Not(testing::Contains("button: btnAllowAds")));
    Take("--click btnBattleSettings --click btnExitToHangar --until results --wait 1 --click btnAllowAds");
    EXPECT_EQ(Get<platform::AdMediation>().HasUserConsent(), true);
}

TEST_F(Mediation, AsksOnceForConsentWhereTheLawWantsIt) {
    Set(R"({"isInConsentRegion":true})");
    Enter();
    EXPECT_FALSE(HasVideo());
    Take("--click btnRefuseAds --wait 1");
    // A refusal still lets videos load; before any answer there were none.
    EXPECT_TRUE(HasVideo());
    auto& kit = Get<platform::AdMediation>();
    EXPECT_EQ(kit.HasUserConsent(), false);

    using Novaru::AppTrackingTransparency::ATTStatus;
    auto& tracking = Get<Novaru::AppTrackingTransparency::AppTrackingTransparency>();
    std::string answers;
    const auto note = engine::On(&tracking, [&](ATTStatus status) { answers += engine::NameOf(status); });
    tracking.ReceiveStatus(note);
    EXPECT_EQ(answers, "Authorized");
    kit.SetHasUserConsent(true);
    tracking.StartRequest();
    tracking.ReceiveStatus(note);
    // The consent was just set to true by hand, so the first status confirms it and the second has
    // to turn it off.
    for (const ATTStatus status : {ATTStatus::Authorized, ATTStatus::Denied}) {
        tracking.PostInMainThread(status);
        RunFrames(2);
        EXPECT_EQ(kit.HasUserConsent(), status == ATTStatus::Authorized);
    }
    // The callback was handed over twice and called twice. The Denied that is posted last changes
    // the consent but reaches no callback.
    EXPECT_EQ(answers, "AuthorizedAuthorized");
}

TEST_F(Mediation, FiftyVideosLeaveWhatTheFirstDid) {
    Enter();
    GUIPager::SetActivePage("WheelOfFortune");  // which reports no videos
    const auto watch = [this] {
        EXPECT_TRUE(Await(Watch()));
        Run(1);
    };
    watch();
    // Counted after the first video, so that objects which are created once and kept do not look
    // like a leak. The 49 videos that follow may add fewer than ten.
    const std::size_t living = engine::Object::LivingCount();
    for (int count = 1; count < 50; ++count) watch();
    EXPECT_LT(engine::Object::LivingCount(), living + 10) << "the hangar itself changes by a few";
}
