/*
 * Checks how the manager starts several networks, picks the ones that may show an advertisement at
 * a place and replaces those that do not work, and how a run of failed loads blocks further
 * loading. Two fake networks are registered with the factory; they write what is asked of them
 * into a string for each type, and the tests compare these strings. Times for interstitials have
 * to be set before a profile is loaded, because loading one is what starts the networks and
 * applies the settings. The last test needs no game, only a stage whose clock it sets by hand.
 */
#include "game/features/ads/ThirdPartyAdsManager.h"

#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/ads/AdsServiceFactory.h"
#include "game/features/ads/AdsVideoLoadDelayManager.h"
#include "game/state/config/GameData.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/sections/services/AdsVideoSettingsGroup.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

using engine::Json;
using Novaru::Core::Enums::GamePlacementID;
using Novaru::Core::Enums::TypeAdsService;

namespace {

/// A network that the test answers for. All of a type share what the test sets.
template <TypeAdsService type> struct Network : ThirdPartyAdsService {
    TypeAdsService AdsServiceType() const override { return type; }
    bool Initialize(const ::AdsVideoSetting&, const engine::CancelToken&) override {
        // Throws before the event is written, so a broken network leaves no "start;" behind.
        if (isBroken) throw std::runtime_error("no licence");
        events += "start;";
        return true;
    }
    bool IsInitialized() const override { return isUp; }
    void Terminate() override { events += "stop;"; }
    void ShowInterstitial() override {
        events += "show;";
        // Two reports for one show: the manager has to act on the first and ignore the second, or
        // the caller would be called back twice.
        ReportClosing(hasAds);
        ReportClosing(true);  // as networks do when the advertisement goes
    }

    // Static because the factory creates the instances: a test can set up a network before it
    // exists and still read its events after it is gone.
    static inline bool isUp = true, hasAds = false, isBroken = false;
    static inline std::string events;
};
using First = Network<TypeAdsService::ApplovinMax>;
using Second = Network<TypeAdsService::PlayerWon>;

struct AdsManager : testing::Test, Game {
    using Game::Run;

    AdsManager() {
        Get<AdsServiceFactory>().Set<First>(TypeAdsService::ApplovinMax);
        Get<AdsServiceFactory>().Set<Second>(TypeAdsService::PlayerWon);
        // The third type has no network in the factory, so its start has to fail without keeping
        // the others from starting.
        for (const char* type : {"ApplovinMax", "PlayerWon", "None"})
            Get<Novaru::Core::Engine::GameDataContainer>().AdsVideoSettings().AdsVideoSettingInfos.emplace_back(
                Json::Parse(fmt::format(R"({{"typeAdsService":"{}","wheelOfFortune":true,"dailyBattleBonus":true,
                                            "appIDs":[]}})",
                                        type)));
        // A player with an unfinished battle tutorial sees no interstitials, so the steps are
        // marked as done from the outset.
        for (const Tutorials step : engine::ValuesOf<Tutorials>())
            Get<ProfileInfo>().accomplishedTutorials[step] = true;
    }
    void SetTimes(TypeAdsService type, std::string_view times) {
        manager.AddInterstitialAdsSetting(type, Json::Parse(times));
    }
    /// A profile was loaded, and the networks had time to start.
    void LoadProfile(double seconds = 2) {
        Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::ApplyLoadedDataMessage{});
        Run(seconds);
    }
    /// Which networks were asked, and how often the caller was called back.
    std::string Ask(AdsShowingMode place) {
        // Cleared first, so the answer holds this request alone. "show;|show;|1" means that both
        // networks were asked and the caller was called back once.
        First::events = Second::events = "";
        int calls = 0;
        manager.Show(place, engine::On(&manager, [&calls] { ++calls; }));
        return fmt::format("{}|{}|{}", First::events, Second::events, calls);
    }

    ThirdPartyAdsManager& manager = Get<ThirdPartyAdsManager>();
};

}  // namespace

TEST_F(AdsManager, AsksEachNetworkThatMayShowHereUntilOneDoes) {
    using enum AdsShowingMode;
    // With no network started the caller still gets its callback, for otherwise it would wait
    // forever.
    EXPECT_EQ(Ask(AfterBattle), "||1");
    // The number 1 and the text "True" both count as yes. The free days do not stay with the
    // network but end up in the GameData.
    SetTimes(TypeAdsService::ApplovinMax, R"({"beforeBattle": 1, "afterBattle": "True", "freeAdsDays": 3})");
    SetTimes(TypeAdsService::PlayerWon, R"({"beforeBattle": false, "afterBattle": true})");
    LoadProfile();
    EXPECT_EQ(Get<GameData>().adsFreeDaysQuantity, 3);
    // The first network has nothing to show, so the second is asked too. Before a battle the
    // second is switched off, and for OnQuit neither has a setting, so the caller is called back
    // without a request.
    EXPECT_EQ(Ask(AfterBattle), "show;|show;|1");
    EXPECT_EQ(Ask(BeforeBattle), "show;||1");
    EXPECT_EQ(Ask(OnQuit), "||1");

    First::hasAds = true;
    EXPECT_EQ(Ask(AfterBattle), "show;||1");
    Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = false;
    EXPECT_EQ(Ask(AfterBattle), "||1");
}

TEST_F(AdsManager, EachProfileStartsTheNetworksThatDoNotWork) {
    // A list is no yes or no. The setting is refused with a message in the log, but the network
    // itself still starts.
    SetTimes(TypeAdsService::PlayerWon, R"({"onQuit": [1]})");
    LoadProfile(0.5);
    LoadProfile();
    // The second profile comes half a second after the first, yet each network is started once and
    // each problem is logged once.
    EXPECT_EQ(First::events + Second::events, "start;start;");
    EXPECT_TRUE(manager.HasInitializedServices());
    EXPECT_EQ(Logged(R"(doesn't match received settings key "ApplovinMax"!)"), 1);
    EXPECT_EQ(Logged("Failed to initialize ads service PlayerWon: \"onQuit\" is list"), 1);
    EXPECT_EQ(Logged("Failed to initialize ads service None"), 1);

    const auto service = manager.GetServiceByGamePlacementID(GamePlacementID::AfterBattle);
    EXPECT_EQ(service->AdsServiceType(), TypeAdsService::ApplovinMax);
    // A network that is no longer up is stopped and created anew with the next profile. The second
    // one works and is left alone, so its events stay at one start.
    First::isUp = false;
    LoadProfile();
    EXPECT_EQ(First::events + "|" + Second::events, "start;stop;start;|start;");
    // The manager let go of the old instance, and the reference to it has become empty.
    EXPECT_FALSE(service);

    First::isBroken = true;
    LoadProfile();
    // The first network now throws at its start, so the place falls to the next one that works.
    EXPECT_EQ(manager.GetServiceByGamePlacementID(GamePlacementID::AfterBattle)->AdsServiceType(),
              TypeAdsService::PlayerWon);
    EXPECT_EQ(Logged("Failed to initialize ads service ApplovinMax: no licence"), 1);
}

TEST(AdsVideoLoadDelay, ARunOfQuickFailuresBlocksTheLoadingForAWhile) {
    struct Case {
        std::vector<double> failures;
        double lookAt;
        bool isBlocked;
    };
    // The delay manager below takes 4 failures, 3 seconds of blocking and a gap of 2 seconds. In
    // the second row 2.5 seconds pass between 1 and 3.5, so the count begins again and reaches
    // only 2. In the last two rows the fourth failure, at 3, blocks until 3 + 3 = 6; those at 4
    // and 5 do not prolong it, so 5.9 is blocked and 6.1 is free.
    const Case cases[] = {{{0, 1, 2.5, 3.5}, 3.5, true},
                          {{0, 1, 3.5, 4}, 4, false},  // the first two are forgotten
                          {{0, 1, 2, 3, 4, 5}, 5.9, true},
                          {{0, 1, 2, 3, 4, 5}, 6.1, false}};
    const Stage stage;
    for (const auto& [failures, lookAt, isBlocked] : cases) {
        // The clock is shared by the cases and has to be back at zero before the manager and its
        // failures are set up.
        engine::Time().scaled = 0;
        AdsVideoLoadDelayManager delay(4, 3, 2);
        for (const double time : failures) {
            engine::Time().scaled = time;
            delay.RegisterLoadFailure();
        }
        engine::Time().scaled = lookAt;
        EXPECT_EQ(delay.IsBlocked(), isBlocked) << fmt::format("{} at {}", failures, lookAt);
        // Lifts a block before its time is up, and does no harm where there is none.
        delay.UnblockLoading();
        EXPECT_FALSE(delay.IsBlocked());
    }
}
