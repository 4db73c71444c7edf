/*
 * Follows a battle's report from the start request through batches of records to the end and its
 * result. Deeds reach the reporter by direct calls or dispatched events, gather into batches and
 * change the profile once the end is answered. Until then the battle is unsettled: profile saves
 * and the next start wait for it, also across a restart of the game through a file on the device.
 * Scripted faults are used up in order, so request counts show how often something was sent.
 */
#include "Reporting.h"
#include "game/features/battle/hud/tasks/BattleTasksData.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/report/BotNames.h"
#include "game/state/project/SceneLoader.h"
#include "support/Fuzz.h"

using backend::Fault;
using engine::Json;
using Novaru::Core::Enums::BonusType;
using Novaru::Core::UnitsData::Common::UnitParameter;  // NOLINT(misc-unused-using-decls): used below
using Novaru::Http::Error;

TEST_F(Reporting, TheStartDescribesTheUnitAndTakesTheServersView) {
    *parameters = {{UnitParameter::Armor, 1000}, {UnitParameter::ReloadTime, 2.4f}, {UnitParameter::Magazine, 30}};
    server.Script(START, Fault::Amend(R"({"tank":{"parameters":{"Damage":7.5}}})"));
    ASSERT_TRUE(Start());

    const Json sent = Json::Parse(server.Received(START).back().Field("json"));
    EXPECT_EQ(
        std::tuple(sent["map"], sent["player"]["reloadTime"], sent["consumablesInBattle"]["2"], sent["timeStarted"]),
        std::tuple("scnb_Marrowgate_1", "2.4", "5", -1));
    // Armor was sent as 1000 but is missing from the server's answer, so it drops to 0, and Damage
    // appears with the server's value. Magazine keeps its own 30 although the server did not name
    // it.
    EXPECT_EQ(std::tuple(parameters->at(UnitParameter::Armor), parameters->at(UnitParameter::Damage),
                         parameters->at(UnitParameter::Magazine)),
              std::tuple(0.f, 7.5f, 30.f));
    EXPECT_TRUE(IsInBattle() && Reporter().options.loaded && Reporter().botNames);
}

TEST_F(Reporting, RecordsGoInBatchesAndTheEndBringsTheResult) {
    // A deed outside a battle is dropped; otherwise the result below would show two frags.
    Reporter().Kill(5, 20);  // of an earlier battle
    ASSERT_TRUE(Start());
    Reporter().StartTimer(0);
    Reporter().StartTimer(0);
    Reporter().Kill(5, 20);
    // Records wait for about 20 seconds: none has gone after 19, and one batch has gone after 21.
    Run(19);
    EXPECT_EQ(server.Count(EVENTS), 0);
    Run(2);
    EXPECT_EQ(server.Count(EVENTS), 1);

    // The silver taken by player 2 must not be reported, so the result shows 60 and not 120.
    for (const int takerId : {1, 2})
        Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(BonusType::Silver), 60, takerId));
    Reporter().BuyRespawnBonus(BonusType::Attack, 1);
    Reporter().UseConsumable(2);
    End();
    const Json end = Json::Parse(server.Received(EVENTS).back().Field("events[]"));
    // The end has number 5 after the kill, the own silver, the bonus and the consumable. Neither
    // the kill before the start nor the other player's silver uses up a number.
    EXPECT_EQ(std::tuple(end["eventId"], end["stats"]["clientArmor"], end["timeInBattlePhoton"]),
              std::tuple(5, 900, 41));

    const Http::BattleResult& result = Reporter().result;
    EXPECT_EQ(std::tuple(result.frags, result.silverBase, result.mileage), std::tuple(1, 60, 120.f));
    auto& profile = Get<ProfileInfo>();
    EXPECT_EQ(std::tuple(profile.Silver(), profile.Gold(), profile.consumableInventory.at(2), int(profile.Fuel())),
              std::tuple(5'000'060, 4999, 19, 9));
    EXPECT_FALSE(IsInBattle());

    End();  // a second end waits for nothing
    EXPECT_EQ(server.Count(EVENTS), 2);
}

TEST_F(Reporting, TimeThatIsPaidForIsReportedAtOnceAlsoIfTheFirstTryFails) {
    ASSERT_TRUE(Start());
    server.Script(EVENTS, Fault::Status(503).Times(1));
    Reporter().BuyGameProlongation(4);
    Run(1);
    // Bought time does not wait for the 20-second batch; its first try goes out within a second.
    EXPECT_EQ(server.Count(EVENTS), 1);
    Run(2);
    Reporter().Kill(5, 20);
    Run(15);
    // The two requests are the failed try and its repeat. The kill is still waiting for its batch,
    // so the urgent report has not made later records urgent.
    EXPECT_EQ(server.Count(EVENTS), 2);
}

TEST_F(Reporting, AFailedBatchIsSentAgainAndTheEndEveryTwoSecondsUntilItIsAnswered) {
    ASSERT_TRUE(Start());
    server.Script(EVENTS, Fault::Refuse(Error::INTERNAL_INVALID_PARAMETERS).Times(1));
    server.Script(EVENTS, Fault::Status(503).Times(12));
    server.Script(EVENTS, Fault::Drop().Times(1));
    Reporter().Kill(5, 20);
    RunUntil([&] { return server.Count(EVENTS) > 0; }, 30);
    End();
    // One refusal, twelve times 503, one dropped connection and the answered try make 15. The kill
    // went out repeatedly but counts as one frag, so a repeat must not be booked twice.
    EXPECT_EQ(server.Count(EVENTS), 15);
    EXPECT_EQ(std::pair(Reporter().result.isFetched, Reporter().result.frags), std::pair(true, 1));
    EXPECT_FALSE(IsInBattle());
}

TEST_F(Reporting, AnEndThatIsNotAnsweredInTimeGoesOutBeforeTheNextSaveAndTheNextBattle) {
    ASSERT_TRUE(Start());
    Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(BonusType::Silver), 60, 1));
    // With each path failing, the end, the save and the start all stay open, and the order in
    // which they go out later can be observed.
    server.Script(backend::Traffic::ANY_PATH, Fault::Status(503));
    Reporter().EndBattle("NormalDisconnectForUserRequest");
    SceneLoader::gotoLoadingScene();
    Until("results", 60);
    EXPECT_THAT(Read(), testing::Contains("text: The result could not be fetched yet"));
    EXPECT_EQ(Logged("Battle result load failed!"), 1);

    const int saves = server.Count("/player/save");
    Get<ProfileInfo>().SaveToServer();
    Run(10);
    // The save is held back while the end is unanswered, since the profile does not contain the
    // battle's result yet.
    EXPECT_EQ(server.Count("/player/save"), saves);
    // The start is asked for while the server is still failing; it must neither overtake the end
    // nor give up before the script is cleared.
    SendStart();
    Run(5);
    server.ClearScript();
    RunUntil([&] { return isStarted->IsOver(); }, 20);
    EXPECT_TRUE(isStarted->Take());
    EXPECT_EQ(Get<ProfileInfo>().Silver(), 5'000'060);
    EXPECT_GT(server.Count("/player/save"), saves) << "what could not be saved meanwhile";
}

namespace {
/// A game that ends before the server has taken its battle. If it is killed, nothing of it runs any more, and it leaves
/// its device as it is then.
struct EndedGame : Reporting {
    EndedGame(const engine::Path& device, bool isBattleOver, const engine::Path& deviceIfKilled = {})
        : Reporting(device) {
        // The test framework does not run this object as a test, so nobody else calls SetUp.
        SetUp();
        if (!Start()) return;
        server.Script(EVENTS, Fault::Status(503));
        Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(BonusType::Silver), 60, 1));
        if (isBattleOver) Reporter().EndBattle("NormalDisconnectForUserRequest");
        Run(5);
        // The copy is made while the game is still alive. It therefore lacks whatever an orderly
        // shutdown would write, as after a kill.
        if (!deviceIfKilled.empty())
            std::filesystem::copy(device, deviceIfKilled, std::filesystem::copy_options::recursive);
    }
    // The framework declares this method pure virtual, so the fixture could not be created
    // directly without it.
    void TestBody() override {}
};
}  // namespace

TEST(BattleReport, WhatTheServerHasNotTakenGoesOutAtTheNextStart) {
    for (const auto& [isBattleOver, isKilled] : {std::pair{true, false}, {false, false}, {true, true}, {false, true}}) {
        const ::TempFolder device, left;
        // The temporary is destroyed at the end of this statement, so the first game has let go of
        // the folder before the next one opens it.
        std::ignore = EndedGame(device.path, isBattleOver, isKilled ? left.path : engine::Path());
        for (int start = 0; start < 2; ++start) {
            Game next(isKilled ? left.path : device.path);
            next.Play("menu");
            EXPECT_EQ(next.Get<ProfileInfo>().Silver(), 5'000'060);
            // The first start delivers the kept report and the second has nothing left to send.
            // The silver stays at 5'000'060 both times, so the 60 is booked once.
            EXPECT_EQ(next.server.Count("/battle/events"), start == 0 ? 1 : 0);
        }
    }
}

TEST(BattleReport, ADamagedFileIsRemoved) {
    const ::TempFolder device;
    for (const char* text : {"", "{", "[1]", R"({"battleId":7})", R"({"battleId":"x","records":["{}"]})"}) {
        engine::WriteFile(device.path / "report.json", text);
        // A damaged report is no reason to stop the start. It is deleted as well, or each later
        // start would meet it again.
        EXPECT_FALSE(Http::FindKeptReport(device.path / "report.json")) << text;
        EXPECT_FALSE(std::filesystem::exists(device.path / "report.json"));
    }
}

TEST_F(Reporting, AResultThatComesLateFillsTheOpenPage) {
    ASSERT_TRUE(Start());
    Dispatcher::Send(EventId::ItemTaken, EventInfo_III(int(BonusType::Silver), 60, 1));
    server.Script(EVENTS, Fault::Status(503));
    Reporter().EndBattle("NormalDisconnectForUserRequest");
    SceneLoader::gotoLoadingScene();
    Until("results", 60);
    server.ClearScript();
    // The page stays open while the repeated end gets its answer, so it has to replace its notice
    // by the silver without being entered anew.
    Run(5);
    EXPECT_THAT(Read(), testing::AllOf(testing::Contains("text: +60"),
                                       testing::Not(testing::Contains("text: The result could not be fetched yet"))));
}

TEST_F(Reporting, TheLoadingSceneWaitsForTheAnswerToTheEnd) {
    ASSERT_TRUE(Start());
    server.Script(EVENTS, Fault::Delay(8));
    Reporter().EndBattle("NormalDisconnectForUserRequest");
    SceneLoader::gotoLoadingScene();
    // Seven seconds lie just before the answer, which is held for eight.
    Run(7);
    EXPECT_EQ(scenes.ActiveName(), "LoadingScene");
    Until("results", 20);
}

TEST_F(Reporting, AFirstEntryOfTheHangarSavesOnceTheBattleIsSettled) {
    ASSERT_TRUE(Start());
    server.Script(EVENTS, Fault::Delay(8));
    Reporter().EndBattle("NormalDisconnectForUserRequest");
    SceneLoader::gotoLoadingScene();
    // The flag is set after the loading scene has had its frames, so the scene must look at it
    // when it leaves and not when it begins.
    RunFrames();
    *HangarState::FirstEnter = true;
    Run(7);
    EXPECT_EQ(scenes.ActiveName(), "LoadingScene");
    Until("hangar", 20);
}

TEST_F(Reporting, ASilentServerKeepsNobodyOnTheOverlay) {
    ASSERT_TRUE(Start());
    // The answer takes far longer than a player would wait. Within 45 seconds the loading scene
    // must give up and log that once.
    server.Script(EVENTS, Fault::Delay(1000));
    Reporter().EndBattle("FailureDisconnect");
    SceneLoader::gotoLoadingScene();
    Run(45);
    EXPECT_NE(scenes.ActiveName(), "LoadingScene");
    EXPECT_EQ(Logged("Battle result load failed!"), 1);
}

TEST_F(Reporting, NoWayOutOfABattleKeepsSavesRefused) {
    // The refusal covers each try of the request; with fewer, a repeat would be accepted and the
    // battle would start.
    server.Script(START, Fault::Refuse(Error::PLAYER_TANK_NOT_FOUND).Times(TriesOfARequest()));
    EXPECT_FALSE(Start() || IsInBattle());

    SendStart();
    End();  // before the start's answer
    Run(5);
    EXPECT_FALSE(IsInBattle());
    // A start overtaken by the end is cancelled, which its caller sees as an exception and not as
    // false.
    EXPECT_THROW(isStarted->Take(), engine::Cancelled);
    EXPECT_EQ(Reporter().BattleId.Value(), -1);

    for (const Error code : {Error::BATTLE_NOT_FOUND, Error::BATTLE_CLOSED}) {
        ASSERT_TRUE(Start());
        // The refusal is given once. These two codes settle the battle although no result comes,
        // because the server no longer has a battle to end.
        server.Script(EVENTS, Fault::Refuse(code).Times(1));
        End();
        EXPECT_FALSE(IsInBattle());
        EXPECT_EQ(Reporter().BattleId.Value(), -1);
    }

    ASSERT_TRUE(Start());
    // Here the refusal has no limit, so the battle must be let go after a while without an
    // accepted end.
    server.Script(EVENTS, Fault::Refuse(Error::INTERNAL_SERVER_ERROR));
    Reporter().EndBattle("NormalDisconnectForUserRequest");
    RunUntil([&] { return !IsInBattle(); }, 60);
}

TEST(ControllerShares, OnScreenControlsTakeNoTimeFromTheMouse) {
    using enum engine::ControllerType;
    Http::ControllerShares controllers(10);
    // Time runs from 10 to 30. Custom has 10 to 15, the mouse 15 to 25 because Custom at 20 does
    // not take over from it, and the keyboard 25 to 30: 5, 10 and 5 of 20 seconds.
    for (const auto [type, time] : {std::pair{Custom, 10}, {Mouse, 15}, {Custom, 20}, {Keyboard, 25}})
        controllers.Follow(type, time);
    EXPECT_EQ(controllers.Shares(30).ToText(), R"({"Keyboard":0.25,"Mouse":0.5,"Custom":0.25})");
}

FUZZ(BattleAnswers, Read,
     R"({"bots":{"names":[{"name":"A","countryCode":"DE"}]},"tasks":[{"action":"kill","amount":5}]})",
     R"({"BonusDispatcher":{"bonusesInRoom":4,"bonusRefreshInterval":60.5,"healthBonusChance":10}})",
     R"({"result":{"place":1,"award":{"currency":"Silver","value":5}},"stats":{"hits":5,"shoots":9,"hitsSaclos":1}})") {
    const Stage stage;
    // Text that is no JSON becomes an empty value, so the readers below are also tried with
    // nothing in it.
    const Json answer = Json::TryParse(input).value_or(Json());
    BotNames(JsonPrefs(answer)).GetName(false);
    Http::BattleOptions().load(answer);
    Http::BattleResult result;
    result.load(answer);
    // The values do not matter; the calls check that odd numbers of hits and shots, such as no
    // shots, can be worked with.
    std::ignore = std::pair(result.Accuracy(), result.AccuracySaclos());
    BattleTasksData tasks;
    tasks.InitializeTasksData(answer);
    // A task with an amount of zero or less must not count as accomplished by the first step.
    for (auto& [action, task] : tasks.CurrentBattleTasks) EXPECT_FALSE(task.Advance(1) && task.Amount <= 0);
}
