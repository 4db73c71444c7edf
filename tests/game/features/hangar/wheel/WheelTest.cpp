#include "AtTheWheel.h"
#include "backend/Call.h"
#include "backend/Wheel.h"
#include "engine/sound/AudioSource.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/wheel/WheelOfFortuneInitializer.h"
#include "game/features/hangar/wheel/disc/RoulettItemInfo.h"
#include "support/FakeAds.h"

using backend::Fault;
using engine::Json;
using Novaru::Http::Error;
using enum WheelState;

namespace {

struct Wheel : AtTheWheel {};
struct WheelSectors : AtTheWheel, testing::WithParamInterface<int> {
    /// How much of a sector's prize the server holds for the player: money, pieces, or whole days of rent.
    std::int64_t Held(int sector) {
        const Json profile = server.ProfileOf(1);
        const auto days = [&](const char* kind, int id) {
            const double now = GameData::CurrentTimeStamp().seconds;
            const double end = backend::FindById(profile["Rozar"]["1"][kind], id)["deathTime"].DoubleOr(now);
            return std::llround((end - now) / 86400);
        };
        if (sector == 4) return days("ownedCamouflages", 2);
        if (sector == 8) return days("ownedDecals", 3);
        if (sector == 2 || sector == 6) return profile["Consumables"][sector == 2 ? "1" : "2"]["count"].AsInteger();
        return profile[sector == 3 || sector == 7 ? "Gold" : "Silver"].AsInteger();
    }
};

}  // namespace

TEST_P(WheelSectors, WheelPanelAndPurseAgreeOnAFirstAndASecondSpin) {
    const std::pair<std::string_view, int> prizes[] = {{"500", 500},   {"3", 3}, {"5", 5},   {"1d 0h", 1},
                                                       {"1500", 1500}, {"3", 3}, {"25", 25}, {"1d 0h", 1}};
    Open();
    for (const int sector : {GetParam(), GetParam() % 4 == 0 ? GetParam() : (GetParam() + 3) % 8 + 1}) {
        const auto [text, amount] = prizes[sector - 1];
        const std::int64_t before = Held(sector);
        Win(sector);
        EXPECT_NEAR(WheelAngle(), 45 * (sector - 1), 0.1);
        EXPECT_EQ(Text("wheelPrize/amount"), text);
        EXPECT_TRUE(Find("wheelPrize").Below<ui::Sprite>("sprite").Image());
        EXPECT_EQ(Held(sector), before + amount);
        EXPECT_EQ(Profile().Gold(), Held(3));
        EXPECT_EQ(Profile().Silver(), Held(1));
        EXPECT_EQ(Profile().consumableInventory.at(1), Held(2));
        Take("--click btnTakePrize");
    }
    EXPECT_TRUE(Shows("text: 1/3"));
    EXPECT_EQ(Logged("[ERROR]"), 0);
}
INSTANTIATE_TEST_SUITE_P(Each, WheelSectors, testing::Range(1, 9));

TEST_F(Wheel, ItsPrizesFollowTheLanguage) {
    Open();
    Localizer::Instance->SetLanguage(Localizer::LocalizationLanguage::German);
    Run(1);
    EXPECT_TRUE(Shows("text: 1T 0h") && !Shows("text: 1d 0h"));
    Win(1);
    EXPECT_EQ(Text("wheelPrize/prizeName"), "Silber");
    Take("--hold Escape 0.1");
    EXPECT_EQ(std::pair(Page(), Shows("btnTakePrize")), std::pair(std::string("WheelOfFortune"), false));
}

TEST_F(Wheel, CountsTenMinutesInTheHangarAndInFocusOnly) {
    Open();
    EXPECT_TRUE(Shows("text: 3/3"));
    Win(1);
    Take("--click btnTakePrize --wait 3");
    EXPECT_TRUE(Shows("text: 2/3"));
    EXPECT_TRUE(Shows("text: Next spin in 9min "));
    EXPECT_FALSE(Shows("button: btnSpin"));

    onFocus.Raise(false);
    Run(1);
    const float online = Data().TimeOnlineOnClient();
    Publish<Novaru::Global::Messages::AfterHangarInitMessage>();  // reading the profile again resets nothing
    Run(3);
    EXPECT_GT(online, 0);
    EXPECT_EQ(Data().TimeOnlineOnClient(), online);

    onFocus.Raise(true);
    Take("--click btnBack");
    EXPECT_TRUE(Hangar().Owner().Below("lblWheelTimer")->IsActive());
    Data().SetTimeOnlineOnClient(Data().TimeToNextAttemptOnServer() - 1);
    WaitFor(ReadyToSpin, 3);
    EXPECT_TRUE(Hangar().Owner().Below("btnWheelOfFortune/badge")->IsActive());
}

TEST_F(Wheel, AnotherAccountDoesNotWaitForTheLastOnesAttempt) {
    Open();
    Win(1);
    Take("--click btnTakePrize --wait 1");
    const float wait = Data().TimeToNextAttemptOnServer();
    EXPECT_GT(wait, 500);
    Json other = server.ProfileOf(1);
    other.Merge(Json::Parse(R"({"DailyBonusIsObtained":true,"WheelOfFortune":{"attempts":3,"sector":0,"timeout":0}})"));
    Profile().LoadProfile(Json::Object({{"data", other}, {"timestamp", 1}, {"playerId", 2}}));
    EXPECT_EQ(Data().TimeToNextAttemptOnServer(), 0);
    Profile().profileId = 1;
    EXPECT_EQ(Data().TimeToNextAttemptOnServer(), wait);
}

TEST_F(Wheel, HasThreeAttemptsADayAndPaysAnUnpaidPrizeWithTheNextRoll) {
    Open();
    LetServerDraw(7);
    server.Script(REWARD, Fault::Answer(R"({"status":1})"));
    for (int spin = 0; spin < 3; ++spin) {
        Win(7);
        Take("--click btnTakePrize");
    }
    EXPECT_EQ(Profile().Gold(), 5050);
    EXPECT_TRUE(Shows("text: Today's spins are used"));

    Data().SetWheelState(ReadyToSpin);
    Data().StartSpin();
    RunUntil(HasMessage);
    EXPECT_EQ(server.ProfileOf(1)["WheelOfFortune"]["attempts"], 0);
    Take("--click okButton");

    server.ClearScript();
    server.SetDaysAhead(1);
    for (int request = 0; request < 2; ++request) {
        Data().RewardRequest();
        Run(1);
    }
    WaitFor(ReadyToSpin, 3);
    EXPECT_EQ(Profile().Gold(), 5075);
    EXPECT_EQ(Text("attemptsInfo"), "3/3");
}

TEST_F(Wheel, AnAnswerAfterTheSpinWasGivenUpStillBringsThePrize) {
    Open();
    LetServerDraw(3);
    server.Script(ROLL, Fault::Delay(12).Times(1));
    Spin();
    RunUntil(HasMessage, 11.5);
    Take("--click okButton");
    WaitFor(ReadyToGetReward);
    EXPECT_NEAR(WheelAngle(), 90, 0.1);
    EXPECT_EQ(Profile().Gold(), 5005);
}

TEST_F(Wheel, ASpinAfterAFailedRollReplacesTheOldAnimation) {
    Open();
    const Fault unknownSector =
        Fault::Answer(R"({"status":1,"profileChanges":{"Gold":5000,"WheelOfFortune":{"attempts":3,"sector":9}}})");
    server.Script(ROLL, unknownSector.Times(1));
    Spin();
    RunUntil(HasMessage, 5);
    Take("--click okButton");
    EXPECT_EQ(Logged("Internal Error (Wheel of Fortune)"), 1);

    Win(2);
    Run(11);
    EXPECT_NEAR(WheelAngle(), 45, 0.1);
    EXPECT_FALSE(HasMessage());
}

TEST_F(Wheel, AFailedSpinEndsAtOnceIsToldOnceAndBringsTheTrueCount) {
    Open();
    server.Visit([](backend::World& world) {
        backend::Account player = world.accounts.FindById(1).value();
        player.profile.Edit("WheelOfFortune").Set("attempts", 0);
        world.accounts.Store(player);
    });
    Spin();
    RunUntil(HasMessage, 5);
    EXPECT_TRUE(Shows("The spin failed."));
    const float angle = WheelAngle();
    Take("--click okButton --wait 11");
    EXPECT_EQ(std::pair(WheelAngle(), HasMessage()), std::pair(angle, false));
    EXPECT_EQ(Text("attemptsInfo"), "0/3");
}

TEST_F(Wheel, TheOpenPageGetsTheNewDaysSpins) {
    Open();
    Win(1);
    Take("--click btnTakePrize");
    server.SetDaysAhead(1);
    Profile().nextDayServerTime = GameData::CorrectedCurrentTimeStamp().seconds + 2;
    Run(6);
    EXPECT_EQ(Text("attemptsInfo"), "3/3");
}

TEST_F(Wheel, ARollWhoseAnswerWasLostTakesOneAttempt) {
    Open();
    server.Script(ROLL, Fault::Drop().Times(1));
    Win(2);
    EXPECT_EQ(server.Count(ROLL), 2);
    EXPECT_EQ(Data().GetLeftAttempts(), 2);
}

TEST_F(Wheel, ShowsNoPrizeBeforeItIsPaidAndAsksOnlyWhileThePageIsOpen) {
    Take("--until menu");
    Data().SetIsRewardReceived(false);
    Open();
    RunUntil([] { return Data().IsRewardReceived(); }, 3);

    LetServerDraw(7);
    server.Script(REWARD, Fault::Refuse(Error::INTERNAL_INVALID_PARAMETERS));
    Spin();
    RunUntil(HasMessage);
    Take("--click okButton --wait 5");
    EXPECT_EQ(State(), WaitingRewardFromServer);
    EXPECT_FALSE(HasMessage());
    EXPECT_GE(server.Count(REWARD), 4);

    Take("--click btnBack --wait 1");
    const auto requests = server.Count(REWARD);
    server.ClearScript();
    Run(5);
    EXPECT_EQ(server.Count(REWARD), requests);

    GUIPager::SetActivePage("WheelOfFortune");
    WaitFor(ReadyToGetReward, 3);
    EXPECT_EQ(Profile().Gold(), 5025);
    GUIPager::Back();
    EXPECT_EQ(State(), RewardReceived);
    EXPECT_FALSE(Shows("btnTakePrize"));
}

TEST_F(Wheel, AVideoComesFirstAndMustBeWatched) {
    FakeAds::Use(*this);
    Open();
    EXPECT_NO_THROW(Find("rewardedVideoIcon"));
    Spin();
    Run(3);
    EXPECT_EQ(server.Count(ROLL), 0);
    EXPECT_TRUE(Shows("button: btnSpin"));

    FakeAds::isWatched = true;
    Spin();
    EXPECT_EQ(State(), ReadyToSpin);
    WaitFor(StoppingInSector, 5);
    EXPECT_EQ(server.Count(ROLL), 1);
}

TEST_F(Wheel, PlaysItsFiveSoundsAndRattlesSlowerAsItSlowsDown) {
    Open();
    LetServerDraw(5);  // the third sector is reached with hardly any way left to slow down on
    const auto& source = *Find("wheelSounds").Get<engine::AudioSource>();
    std::set<engine::AudioClipPointer> heard;
    float lowestPitch = 1;
    const auto listenUntil = [&](WheelState state) {
        RunUntil([&] {
            for (const auto& voice : source.Voices()) heard.insert(voice.clip);
            lowestPitch = std::min(lowestPitch, source.pitch);
            return State() == state;
        });
    };
    Spin();
    listenUntil(ReadyToGetReward);
    Tap("btnTakePrize");
    listenUntil(WaitingNextAttempt);
    EXPECT_EQ(heard.size(), 5);
    EXPECT_LT(lowestPitch, 0.2);
    Run(3);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Wheel, TurnsAndSlowsDownAlikeAtEachFrameRate) {
    Open();
    for (const double rate : {30, 144}) {
        LetServerDraw(rate == 30 ? 5 : 6);
        Spin();
        float last = WheelAngle(), fastest = 0, hardestBrake = 0, lastSpeed = 0;
        while (State() != ReadyToGetReward) {
            loop.RunFrameAhead(1 / rate);
            const float speed = glm::mod(last - WheelAngle() + 90, 360.f) - 90;
            fastest = std::max(fastest, speed * float(rate));
            if (speed >= 0) hardestBrake = std::max(hardestBrake, (lastSpeed - speed) * float(rate));
            last = WheelAngle();
            lastSpeed = speed;
        }
        EXPECT_NEAR(fastest, 200, 4) << rate;
        EXPECT_LT(hardestBrake, 30) << rate;
        Take("--click btnTakePrize");
    }
}

TEST_F(Wheel, ASectorWithAnUnknownItemEndsTheLayingOutButNotTheSpin) {
    server.Visit([](backend::World& world) {
        world.options.Edit("WheelOfFortune").Edit("sectors").Edit(1).Edit("consumable").Set("id", 999);
    });
    Open();
    Win(7);
    EXPECT_EQ(Logged("[WheelOfFortune] Error in Start: "), 1);
    Take("--click btnTakePrize");
    EXPECT_EQ(Profile().Gold(), 5025);
}

TEST_F(Wheel, EachHangarHasOneModelAndTheRunOneInitializer) {
    Take("--until menu --wait 1");
    const auto initializer = WheelOfFortuneInitializer::Instance;
    const auto firstModel = WheelOfFortuneData::Instance;
    EXPECT_TRUE(Await(initializer->WaitForWheelOfFortuneDataReady()));
    Leave();
    EXPECT_FALSE(firstModel);
    ComeBackToMenu();
    WaitFor(ReadyToSpin, 3);
    EXPECT_EQ(WheelOfFortuneInitializer::Instance.Get(), initializer.Get());
    EXPECT_EQ(Logged("WheelOfFortuneData.Instance already exists"), 1);
}

TEST_F(Wheel, TheInitializerTimesOutWithoutSectorsAndCanBeForced) {
    Until("options");
    const Json sectors = std::exchange(Get<GameData>().roulettItems, {});
    const auto& messages = Heard<WheelOfFortuneInitializedMessage>();
    Load("initializer: WheelOfFortuneInitializer");
    Run(13);
    EXPECT_EQ(Logged("Waiting for components: GameData.roulettItems"), 10);
    EXPECT_EQ(Logged("Initialization failed: Critical components initialization timeout"), 1);

    Get<GameData>().roulettItems = sectors;
    WheelOfFortuneInitializer::Instance->ForceInitialize();
    Run(1);
    EXPECT_TRUE(WheelOfFortuneInitializer::Instance->IsWheelOfFortuneDataReady());
    EXPECT_EQ(messages.size(), 1);
}

TEST_F(Wheel, AViewWaitsFiveSecondsForTheModel) {
    constexpr auto VIEW = "view: LockedMessageController lockedMessage=notice\n  notice active=false";
    Take("--until menu");
    const auto model = std::exchange(WheelOfFortuneData::Instance, {});
    engine::SceneObject& early = Load(VIEW);
    Run(7);
    EXPECT_EQ(Logged("[LockedMessageController] WheelOfFortuneData.Instance failed to initialize"), 1);

    engine::SceneObject& late = Load(VIEW);
    Run(1);
    for (auto* view : {&early, &late}) view->Below("notice")->SetActive(true);
    WheelOfFortuneData::Instance = model;
    Run(1);
    EXPECT_TRUE(early.Below("notice")->IsActive());
    EXPECT_FALSE(late.Below("notice")->IsActive()) << "attempts are left";
}

TEST_F(Wheel, ASectorRecordNeedsItsNumber) {
    const RoulettItemInfo gold(Json::Parse(R"({"sector":3,"backColor":"GOLD","type":"money"})"));
    EXPECT_EQ(gold.SectorIndex(), 2);
    EXPECT_EQ(gold.bgType, Novaru::Core::Enums::BgColorType::gold);
    EXPECT_EQ(RoulettItemInfo(Json::Parse(R"({"type":"money"})")).sector, 0);
    EXPECT_EQ(Logged("Hangar Roulett parsing errors!!! Sector  = 0"), 1);
}

TEST_F(Wheel, TheServerDrawsByChance) {
    constexpr int ROLLS = 100'000;
    const Json sectors = resources.ReadJson("server/options/WheelOfFortune.json")["sectors"];
    std::mt19937_64 seeded(7);
    std::map<int, int> counts;
    for (int roll = 0; roll < ROLLS; ++roll) ++counts[backend::DrawSector(sectors, seeded)];
    for (const Json& sector : sectors.Items())
        EXPECT_NEAR(100.0 * counts[int(sector["sector"].AsInteger())] / ROLLS, sector["chance"].AsDouble(), 0.5);
    EXPECT_EQ(backend::DrawSector(Json::Parse(R"([{"chance":-1},{}])"), seeded), 0);
}
