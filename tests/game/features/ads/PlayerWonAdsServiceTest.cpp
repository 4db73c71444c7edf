/*
 * Checks the service of the video provider from its start to its end: fetching a token, loading an
 * offer, playing the video, reporting its progress and paying the reward. The fixture plays a
 * veteran's game up to the menu, creates a service of its own there and counts its rewards. Tests
 * script the answers of the local server, run the game's time forward and then compare the task's
 * result with the server's counts, the stored views, the log and the music volume. Begin has to
 * come first, unless a test is about the start itself.
 */
#include "game/features/ads/playerwon/PlayerWonAdsService.h"

#include <malloc.h>

#include "backend/World.h"
#include "backend/videoads/VideoViews.h"
#include "engine/input/Input.h"
#include "engine/text/Strings.h"
#include "engine/video/VideoPlayer.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/project/sound/MusicBox.h"
#include "support/Game.h"

using namespace backend;
using namespace engine;
using Novaru::Global::Messages::EULAAcceptedMessage;
using enum Novaru::Core::Enums::AdsType;
using testing::HasSubstr;

namespace {

constexpr auto AFTER_BATTLE = Novaru::Core::Enums::GamePlacementID::AfterBattle;
constexpr const char *TOKEN_PATH = "/ads/token/playerWon", *OFFER_PATH = "/videoAds/opportunity";
const ::AdsVideoSetting SETTING(
    Json::Parse(R"({"typeAdsService": "PlayerWon", "wheelOfFortune": true, "dailyBattleBonus": true, "appIDs": []})"));

/// A veteran in the hangar, whose music plays, and the service of the video provider.
struct VideoAds : testing::Test, Game {
    using Stage::Run;
    VideoAds() {
        // Neither silent nor full, so music that comes back at 0 or 1 is told apart from music
        // that is truly restored.
        MusicBox::SetVolume(.4f);
        service.OnRewardedVideoFinished.Add(On(&service, [this] { ++rewards; }));
    }
    // A fatal assertion leaves Begin and not the test that called it, so a failed start shows up
    // again in the checks that follow.
    void Begin() {
        ASSERT_TRUE(service.Initialize(SETTING, {}));
        RunUntil([this] { return service.IsInitialized(); });
    }
    bool WarmUp(ThirdPartyAdsService::AdsType type = Rewarded) {
        return Await(service.WarmUpAdPlacementAsync(AFTER_BATTLE, type));
    }
    // Returns while the video still plays. The caller can interfere with it and then awaits the
    // task for the outcome.
    Task<bool> BeginShow(ThirdPartyAdsService::AdsType type = Rewarded) {
        Task<bool> show = service.ShowAdForGamePlacementAsync(AFTER_BATTLE, type);
        RunUntil([this] { return Bridge().VideoPlayer().IsPlaying(); });
        return show;
    }
    /// Another life for the tokens from now on.
    void SetTokenLife(int seconds, int times) {
        // The creation time is fixed when the answer is scripted, not when it is fetched, so time
        // that passes in between already counts against the token's life. After the given number
        // of times the server answers by itself again.
        server.Script(TOKEN_PATH,
                      Fault::Answer(fmt::format(R"({{"status":1,"adsParameters":{{"idfa":"id","token":{{"accessToken":)"
                                                R"("{}","expiresIn":{},"createdAt":{},"tokenType":"Bearer"}}}}}})",
                                                NewToken(), seconds, server.UnixTime()))
                          .Times(times));
    }
    // Issued through the server's own database, so that it knows the token when the service comes
    // back with it.
    std::string NewToken() {
        std::string token;
        server.Visit([&](World& world) { token = VideoViews(world.database, server.UnixTime()).IssueToken(); });
        return token;
    }
    // Each report in a view ends with a line break. That becomes a comma and a space, and the view
    // itself ends with a semicolon: a complete one reads "start, progress 25, progress 50,
    // progress 75, complete, ; ".
    std::string Views() {
        std::string views;
        server.Visit([&](World& world) {
            for (const std::string& view : VideoViews(world.database, 0).All()) views += view + "; ";
        });
        return Replace(views, "\n", ", ");
    }
    int Offers() { return server.Count(OFFER_PATH); }
    bool HasDisplay() { return services.Root().Child("VideoAdDisplay") != nullptr; }
    PlayerWonBridge& Bridge() { return Get<PlayerWonBridge>(); }

    int rewards = 0;
    // Member initialisers run before the constructor's body, so the game is in the menu and the
    // service exists when the body sets the volume and adds its listener. The game's services own
    // the object; this is a mere reference.
    PlayerWonAdsService& service = Veteran().Play("menu").services.Create<PlayerWonAdsService>();
};

}  // namespace

TEST_F(VideoAds, AVideoIsLoadedOnceShownAndReported) {
    ASSERT_TRUE(service.Initialize(SETTING, {}));
    EXPECT_FALSE(service.Initialize(SETTING, {})) << "it is starting";
    // A request made during the start waits for it and is then served, while a second Initialize
    // is refused until the start is over.
    Task<bool> early = service.WarmUpAdPlacementAsync(AFTER_BATTLE, Rewarded);
    EXPECT_FALSE(service.IsInitialized() || service.HasRewardedVideos());
    EXPECT_TRUE(Await(std::move(early)));
    EXPECT_TRUE(service.Initialize(SETTING, {}) && service.HasRewardedVideos());
    EXPECT_TRUE(WarmUp());
    // Two warm-ups share one offer: the second finds the video loaded and asks for nothing.
    EXPECT_EQ(Offers(), 1);
    EXPECT_EQ(server.Count("/videoAds/session"), 1);

    Task<bool> show = BeginShow();
    EXPECT_NEAR(MusicBox::Volume(), .001, 1e-6);
    EXPECT_FALSE(WarmUp(Interstitial)) << "it would replace the video that plays";
    EXPECT_TRUE(Await(std::move(show)));
    EXPECT_EQ(std::pair(rewards, MusicBox::Volume()), std::pair(1, .4f));
    EXPECT_FALSE(service.HasRewardedVideos() || HasDisplay());
    Run(1);
    EXPECT_EQ(Views(), "start, progress 25, progress 50, progress 75, complete, ; ");

    // Shown without a warm-up, so the service has to fetch the video itself.
    EXPECT_TRUE(Await(service.ShowAdForGamePlacementAsync(AFTER_BATTLE, Interstitial)));
    EXPECT_EQ(rewards, 1) << "only a rewarded video earns one";
}

TEST_F(VideoAds, ThePlayerCanCloseAVideoAndEarnsNothing) {
    Begin();
    int reports = 0;
    // The two outcomes have different weights, so one number tells how often and with what the
    // callback came. The 1 expected below means a single call with false although two videos were
    // closed; a second such call would make it 2.
    service.SetClosingCallback(On(&service, [&](bool adShowed) { reports += adShowed ? 100 : 1; }));
    Task<bool> first = BeginShow();
    Run(1.5);
    Take("--click btnCloseAd");
    EXPECT_FALSE(Await(std::move(first)));

    Task<bool> second = BeginShow();
    RunFrames(5);
    EXPECT_TRUE(HasDisplay());
    // The Back key has to end the video just as the button on the card does.
    Get<Input>().Player().Tap("Back");
    EXPECT_FALSE(Await(std::move(second)));
    EXPECT_EQ(std::tuple(rewards, reports, MusicBox::Volume()), std::tuple(0, 1, .4f));
    Run(1);
    // The number after Cancel is the whole seconds played: 1 for the 1.5 seconds of the first
    // video, 0 for the five frames of the second.
    EXPECT_THAT(Views(), HasSubstr("abort Cancel 1, ; start, abort Cancel 0"));
}

TEST_F(VideoAds, ATokenIsRenewedAndARefusedRenewalIsTriedAgain) {
    // The token is renewed when about 3599 seconds of its life are left. With 3799 that is some
    // 200 seconds after it was made, which lies between the checks at 180 and at 215.
    SetTokenLife(3599 + 200, 1);
    Begin();
    EXPECT_TRUE(WarmUp());
    server.Script(TOKEN_PATH, Fault::Status(404).Times(1));
    Run(180);  // the token's time began while the first video was prepared
    EXPECT_EQ(server.Count(TOKEN_PATH), 1);
    Run(35);
    EXPECT_EQ(server.Count(TOKEN_PATH), 2);
    // The refused renewal costs nothing yet: the old token is still valid, and the video that was
    // loaded with it stays.
    EXPECT_TRUE(service.IsInitialized() && service.HasRewardedVideos());
    // A life of one second makes the next renewal due almost at once, yet it comes only after a
    // pause. The 56 seconds below bring the game close to the end of that pause.
    SetTokenLife(1, 1);
    Run(60);
    EXPECT_EQ(server.Count(TOKEN_PATH), 3);
    EXPECT_FALSE(service.HasRewardedVideos()) << "it came with the old token";

    Run(56);
    Task<bool> show = BeginShow();
    // Waits for the renewal while the video plays, which must neither break it off nor cost the
    // reward.
    RunUntil([this] { return server.Count(TOKEN_PATH) == 4; });
    EXPECT_TRUE(Await(std::move(show)));
    EXPECT_EQ(rewards, 1) << "the renewal fell into the video";
}

TEST_F(VideoAds, WhoeverWaitsForAStartThatFailsGetsAnAnswer) {
    CancelSource pass;
    server.Script(TOKEN_PATH, Fault::Delay(5).Times(1));
    ASSERT_TRUE(service.Initialize(SETTING, pass.Token()));
    Task<bool> waiting = service.WarmUpAdPlacementAsync(AFTER_BATTLE, Rewarded);
    Run(1);
    // Cancelled after one second, four before the token would arrive. The waiting task has to get
    // false at once and not with the late answer.
    pass.Cancel();
    EXPECT_FALSE(Await(std::move(waiting), 1));
    // Long enough for the delayed answer to come in, which must not bring the cancelled start back
    // to life.
    Run(10);
    EXPECT_FALSE(service.IsInitialized());

    server.Script(TOKEN_PATH, Fault::Answer(R"({"status":1,"adsParameters":{"token":{"accessToken":""}}})").Times(1));
    ASSERT_TRUE(service.Initialize(SETTING, {}));
    EXPECT_FALSE(WarmUp());
    EXPECT_EQ(Logged("PlayerWonBridge GetAuthorizationAsync: AuthorizationToken is empty."), 1);
    // No Initialize is called in between: the message alone makes the service try the start again.
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(EULAAcceptedMessage{});
    EXPECT_TRUE(WarmUp());

    pass.Cancel();
    EXPECT_TRUE(Await(service.ShowAdForGamePlacementAsync(AFTER_BATTLE, Rewarded))) << "the pass ended only the start";
}

TEST_F(VideoAds, ABadAnswerOfTheProviderIsNoVideo) {
    Begin();
    const std::string elsewhere = R"({"opportunities":[{"creativeUrl":"%s","receipt":"r"}]})";
    // Each fault is paired with a part of the line that the log must then hold exactly once.
    // Together they cover the text of the answer, the status, the time it takes, and the address
    // of the video and what lies there.
    const std::pair<Fault, const char*> CASES[] = {
        {Fault::Answer(" \n"), "Response text is empty or whitespace"},
        {Fault::Answer("<html>"), "Parsing error: "},
        {Fault::Answer(R"({"opportunities":[]})"), "Opportunity could not be loaded from API."},
        {Fault::Status(500), "HTTP 500"},
        {Fault::Delay(40), "timeout"},
        {Fault::Answer(Replace(elsewhere, "%s", "file:///etc/passwd")), "The video has no web address"},
        {Fault::Answer(Replace(elsewhere, "%s", server.Address())), "The video cannot be played"}};
    for (const auto& [fault, reason] : CASES) {
        server.Script(OFFER_PATH, fault.Times(1));
        const double start = Time().real;
        EXPECT_FALSE(WarmUp()) << reason;
        // The provider is scripted to answer after 40 seconds, so the load has to give up by its
        // own time-out.
        EXPECT_LT(Time().real - start, 16);
        EXPECT_EQ(Logged(reason), 1) << reason;
        // Keeps the failures apart. In quick succession they would block the loading, and the
        // later cases would not reach the provider.
        Run(3);
    }
    server.Script(OFFER_PATH, Fault::Status(500).Times(4));
    // Six loads make only four requests, as the last two are held back after the fourth failure.
    // With the seven cases above that makes 11 offers.
    for (int load = 0; load < 6; ++load) EXPECT_FALSE(WarmUp());
    EXPECT_EQ(Offers(), int(std::size(CASES)) + 4) << "then it leaves the provider alone for a while";
    Run(3);
    EXPECT_TRUE(WarmUp());
}

TEST_F(VideoAds, AReceiptOfAnySignsReachesTheProvider) {
    Begin();
    const std::string clip = server.Address() + "/videoAds/clips/stand-in.avi";
    // A slash, a question mark, a hash sign, a space and a line break all mean something in a URL
    // or a request line. Unless they are escaped, the receipt would be cut off at the question
    // mark.
    const Json offer = Json::Object({{"creativeUrl", clip}, {"receipt", "a/b?c#d e\n"}});
    server.Script(OFFER_PATH, Fault::Answer(Json::Object({{"opportunities", Json::Array({offer, offer})}}).ToText()));
    EXPECT_TRUE(Await(service.ShowAdForGamePlacementAsync(AFTER_BATTLE, Rewarded)))
        << "a refused report changes nothing";
    EXPECT_EQ(server.Count("/videoAds/start/a/b?c#d e\n"), 1);
}

TEST_F(VideoAds, TheMusicComesBackOnEveryWayOut) {
    Begin();
    Task<bool> stalled = BeginShow();
    // A player that is switched off makes no progress and reports no end, so only the service's
    // own time limit can finish the show.
    Bridge().Owner().Child("videoPlayer")->SetActive(false);
    EXPECT_FALSE(Await(std::move(stalled), 11));
    EXPECT_EQ(MusicBox::Volume(), .4f);
    Bridge().Owner().Child("videoPlayer")->SetActive(true);

    MusicBox::SetVolume(0);
    EXPECT_TRUE(Await(service.ShowAdForGamePlacementAsync(AFTER_BATTLE, Rewarded)));
    // Putting the volume back must not start music that was silent before the video.
    EXPECT_FALSE(MusicBox::Instance->Owner().Get<AudioSource>()->IsPlaying()) << "the player had switched it off";
    MusicBox::SetVolume(.4f);

    Task<bool> ended = BeginShow();
    service.Terminate();
    // The reference dangles from here on, so the rest of the test works with the task, the music
    // and the log alone.
    service.DestroyNow();
    EXPECT_FALSE(Await(std::move(ended), 1));
    EXPECT_EQ(MusicBox::Volume(), .4f);
    // The word accompanies the access token in requests, so a line that contains it would probably
    // have written out the token too.
    for (const std::string& line : log) EXPECT_THAT(line, testing::Not(HasSubstr("Bearer")));
}

using EnduranceOfVideoAds = VideoAds;

TEST_F(EnduranceOfVideoAds, FiftyInARowLeaveWhatTheFirstHasLeft) {
    Begin();
    const auto show = [this](bool isWatched) {
        Task<bool> shown = BeginShow();
        if (!isWatched) Take("--click btnCloseAd");
        EXPECT_EQ(Await(std::move(shown)), isWatched);
        Run(.5);
        // The server runs in this process, and the requests it remembers would count as memory of
        // the game.
        server.ForgetReceived();
        return std::pair(Object::LivingCount(), double(mallinfo2().uordblks));
    };
    // Three videos come before the one that is measured, so that caches and objects made on first
    // use are already in the baseline.
    for (int warmUp = 0; warmUp < 3; ++warmUp) show(true);
    const auto [objects, bytes] = show(true);
    // Of these 49 videos the nine whose number is divisible by 5 are watched to the end and the
    // other 40 are closed.
    for (int number = 1; number < 50; ++number) show(number % 5 == 0);
    // Measured after a watched video, as the baseline was, so that both states can be compared.
    const auto [objectsNow, bytesNow] = show(true);
    EXPECT_LE(objectsNow, objects);
    EXPECT_LT(bytesNow, bytes + 300'000);
}
