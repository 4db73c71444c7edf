#include "backend/LocalServer.h"

#include "BareClient.h"
#include "backend/paths/Paths.h"
#include "backend/storage/DiskFailure.h"
#include "backend/storage/WriteBack.h"
#include "engine/crypto/Base64.h"
#include "engine/crypto/Ecdsa.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/LevelCurve.h"
#include "support/FullDisk.h"
#include "support/Fuzz.h"

using namespace engine;
using namespace backend;
using namespace testing;

namespace {

class LocalServerTest : public Test, public Stage {
protected:
    void Restart() {
        server.emplace(DataFolder());
        caller.TurnTo(server->ClientSettings());
    }
    HttpResponse Send(HttpRequest request) { return Await(SendWebRequest(std::move(request))); }
    HttpResponse GetList(const std::string& since = {}) {
        HttpRequest request = HttpRequest::Get(server->Address() + "/servers.json");
        if (!since.empty()) request.headers.Set("If-Modified-Since", since);
        return Send(request);
    }

    std::optional<LocalServer> server{DataFolder()};
    BareClient caller{*this, server->ClientSettings()};
};

TEST_F(LocalServerTest, AnswersOnlySignedPostsAndSignsItsAnswers) {
    server->KeepRequests();
    HttpRequest request = caller.Signed("/player/log", {{"action", std::string(100'000, 'x')}});
    const HttpResponse response = Send(request);
    const std::string salt = server->ClientSettings()["requests"]["salt"].AsString();
    EXPECT_EQ(response.body, R"({"status":1})");
    EXPECT_EQ(response.headers.Find("X-SIGNATURE"),
              Sha512Hex(salt + *request.headers.Find("X-SIGNATURE") + response.body));

    request.body += "&action=forged";
    EXPECT_EQ(Send(request).status, 403);
    request.body.insert(request.body.rfind('&'), "\x80");
    request.headers.Set("X-SIGNATURE", Sha512Hex(salt + request.body));
    EXPECT_EQ(Send(request).status, 403) << "a signature can be drawn out over such bytes without the salt";
    EXPECT_EQ(Send(caller.Signed("/nowhere", {})).status, 404);
    EXPECT_EQ(Send(HttpRequest::Head(server->Address())).status, 200);
    EXPECT_EQ(server->Count("/player/log"), 3);
}

TEST_F(LocalServerTest, SignsNothingForAStrangerWhoCouldSendItAsARequest) {
    for (const char* path : {"/", "/options/load", "/options/photon", "/nowhere", "/public/kits/medic.png",
                             "/public/profile/myClan?token=a", "/networks/signIn", "/json/1.3/setTags"})
        for (HttpRequest request :
             {HttpRequest::Get(server->Address() + path), HttpRequest::Head(server->Address() + path),
              HttpRequest::Post(server->Address() + path, {{"device", caller.device}})}) {
            request.headers.Set("X-SIGNATURE", "device=" + caller.device);
            EXPECT_EQ(Send(request).headers.Find("X-SIGNATURE"), std::nullopt) << request.method << path;
        }
}

TEST_F(LocalServerTest, ARefusedUploadDoesNotSpoilTheNextRequest) {
    const MultipartSection upload{.name = "photo", .data = std::string(20'000, '\n')};
    EXPECT_EQ(Send(HttpRequest::PostMultipart(server->Address() + "/upload", {upload})).status, 403);
    EXPECT_EQ(Send(caller.Signed("/player/log", {})).status, 200);
}

TEST_F(LocalServerTest, KnowsAPlayerByDeviceAndByTheNewestTokenOnly) {
    EXPECT_EQ(caller.Post("/player/eula/accept")["error"], 4001);
    const Json first = caller.LogIn();
    EXPECT_GT(first["options"].Size(), 0u);
    BareClient other(*this, server->ClientSettings());
    EXPECT_NE(other.LogIn()["playerId"], first["playerId"]);

    Restart();
    EXPECT_EQ(caller.LogIn()["playerId"], first["playerId"]);
    EXPECT_EQ(caller.Post("/player/eula/accept")["status"], 1);
    EXPECT_EQ(server->ProfileOf(first["playerId"].AsInteger())["EULA"], true);
    caller.token = first["token"].AsString();
    EXPECT_EQ(caller.Post("/player/eula/accept")["error"], 4001);
}

TEST_F(LocalServerTest, StoresASaveOnlyFromAClientThatHasSeenTheHeldCopy) {
    caller.LogIn();
    const Json first = caller.Save(R"({"LaunchesCount":5})", 100, 0);
    EXPECT_EQ(first["timestamp"], 100);
    EXPECT_TRUE(first["data"]["Rozar"].Has("1"));
    EXPECT_TRUE(caller.Save(R"({"LaunchesCount":7})", 200, 100).IsNull());

    for (int lastTimestamp : {0, 100}) {
        const Json copy = caller.Save(R"({"LaunchesCount":5})", 300, lastTimestamp);
        EXPECT_EQ(copy["timestamp"], 200);
        EXPECT_EQ(copy["data"]["LaunchesCount"], 7);
    }
}

TEST_F(LocalServerTest, ASaveWithoutATimeDoesNotOpenTheCopyToTheNextStart) {
    caller.LogIn();
    caller.Save(R"({"LaunchesCount":7})", 0, 0);
    EXPECT_EQ(caller.Save(R"({"LaunchesCount":5})", 300, 0)["data"]["LaunchesCount"], 7);
}

TEST_F(LocalServerTest, TakesFromASaveOnlyWhatIsTheClientsAndCanBeLoaded) {
    caller.LogIn();
    const Json data =
        caller.Save(R"({"Gold":9,"LaunchesCount":"many","Experience":99,"Rozar":{},"Invert":true})", 1, 0)["data"];
    EXPECT_EQ(data["Gold"], 0);
    EXPECT_FALSE(data.Has("LaunchesCount"));
    EXPECT_EQ(data["Experience"], 0);
    EXPECT_EQ(data["Rozar"].Size(), 1u);
    EXPECT_EQ(data["Invert"], true);
    EXPECT_EQ(caller.Post("/player/save", BareClient::SaveForm("[", 2, 1))["error"], 1000);
}

TEST_F(LocalServerTest, KeepsOfASaveAllThatAVeteranHasEarnedButNothingMuchLonger) {
    caller.LogIn();
    Json earned = Json::Object(), totals = Json::Object();
    for (const auto id : ValuesOf<AchievementsIds::Id>()) earned.Set(std::string(NameOf(id)), true);
    for (const auto& [name, total] : BattleStatistics::OverallBattleStats()) totals.Set(name, 1'000'000'000'000'000);
    const auto save = [&](const std::string& longer, int time) {
        Json data = Json::Object({{"Achievements", earned}, {"OverallBattleStatisticsJson", totals.ToText() + longer}});
        data.Edit("Achievements").Set("ReachedLevel2", longer);
        caller.Save(data.ToText(), time, time - 1);
        return server->ProfileOf(1);
    };
    const Json kept = save("", 1);
    EXPECT_EQ(kept["Achievements"].Size(), earned.Size());
    EXPECT_EQ(kept["OverallBattleStatisticsJson"], totals.ToText());
    EXPECT_EQ(save(std::string(4096, ' '), 2), kept);
}

TEST_F(LocalServerTest, KeepsItsKeyButCallsAListWithAnotherPortModified) {
    const Json key = server->ClientSettings()["serversList"]["publicKey"];
    const std::string firstAddress = server->Address();
    const std::string modified = *GetList().headers.Find("Last-Modified");
    EXPECT_EQ(GetList(modified).status, 304);

    do Restart();
    while (server->Address() == firstAddress);
    const HttpResponse list = GetList(modified);
    EXPECT_EQ(Json::Parse(list.body)["profileServerList"][0]["endpointHttps"], server->Address());
    EXPECT_TRUE(VerifyEcdsa({key["crv"].AsString(), key["x"].AsString(), key["y"].AsString()}, list.body,
                            *DecodeBase64(*list.headers.Find("X-SIGNATURE"))));
}

TEST_F(LocalServerTest, PlaysAPathsFaultsInTurnByTheGamesClock) {
    server->KeepRequests();
    server->Script("/player/log", Fault::Delay(25).Times(1));
    server->Script("/player/log", Fault::Drop().Times(1));
    EXPECT_NEAR(Send(caller.Signed("/player/log", {})).secondsToHeaders, 25, 3);
    EXPECT_EQ(Send(caller.Signed("/player/log", {})).result, HttpResult::ConnectionError);
    EXPECT_TRUE(Send(caller.Signed("/player/log", {})).IsSuccess());
    EXPECT_EQ(server->Count(), 3);
}

TEST_F(LocalServerTest, AVeteranKeepsHisMoneyAndHisTutorialsThroughTheFirstSave) {
    server->Configure(Json::Parse(ReadFile(Resources::FindFolder() / "server/veteran.json").value())["server"]);
    caller.LogIn();
    const Json data = caller.Save(R"({"Gold":0,"Silver":5000,"Fuel":10,"CompletedTutorials":{}})", 100, 0)["data"];
    EXPECT_EQ(LevelCurve::LevelForExperience(int(data["Experience"].AsInteger())), 30);
    EXPECT_EQ(data["Gold"], 5000);
    EXPECT_EQ(data["Silver"], 5'000'000);
    EXPECT_EQ(data["Fuel"], 10);
    EXPECT_EQ(data["CompletedTutorials"]["buyVehicle"], true);
}

TEST_F(LocalServerTest, ItsDateFollowsTheGamesClockAndCanBeMovedBothWays) {
    const std::int64_t start = caller.LogIn()["time"].AsInteger();
    SetNow(Now() + std::chrono::hours(1));
    for (const int days : {3, 0}) {
        server->SetDaysAhead(days);
        EXPECT_NEAR(caller.LogIn()["time"].AsInteger() - start, 3600 + days * 86'400, 600);
    }
}

TEST_F(LocalServerTest, ItsDateGoesOnWhileTheMachineHasLostIts) {
    const std::int64_t lastPlayed = caller.LogIn()["time"].AsInteger();
    const Date evening = Now();
    for (const int lostYear : {1970, 2000}) {
        SetNow(std::chrono::sys_days(std::chrono::year(lostYear) / 1 / 1) + std::chrono::minutes(1));
        Restart();
        EXPECT_NEAR(double(server->UnixTime() - lastPlayed), 0, 60) << lostYear;
    }
    SetNow(evening + std::chrono::hours(20));
    EXPECT_NEAR(double(server->UnixTime() - lastPlayed), 20 * 3600, 60) << "the network has set the date";
}

TEST_F(LocalServerTest, ADamagedDatabaseStopsTheStartAndIsLeftAsItIs) {
    caller.LogIn();
    server.reset();
    const Path file = DataFolder() / "server/server.sqlite";
    const std::string good = ReadFile(file).value();
    const std::string spoiledPage = std::string(good).replace(4096, 4096, 4096, 'x');
    for (const std::string& damaged : {std::string(5000, 'x'), good.substr(0, 6000), spoiledPage}) {
        WriteFile(file, damaged);
        EXPECT_THAT([&] { Restart(); }, ThrowsMessage<std::runtime_error>(HasSubstr(file.string() + " is damaged")));
        EXPECT_TRUE(ReadFile(file) == damaged);
    }
}

TEST_F(LocalServerTest, AnEmptiedDatabaseStopsTheStartButOneThatWasNeverCompletedDoesNot) {
    server.reset();
    const Path file = DataFolder() / "server/server.sqlite";
    WriteFile(file, "");
    EXPECT_THAT([&] { Restart(); }, ThrowsMessage<std::runtime_error>(HasSubstr(file.string() + " has lost all")));
    EXPECT_EQ(ReadFile(file), "");

    std::filesystem::remove(file);
    {
        const FullDisk full;
        EXPECT_THROW(Restart(), DiskFailure);
    }
    EXPECT_EQ(ReadFile(file), "");
    Restart();
    EXPECT_EQ(caller.LogIn()["playerId"], 1);
}

TEST_F(LocalServerTest, ABackupThatIsPutBackAfterACrashWorksOnceTheOldFilesBesideItAreGone) {
    const Path file = DataFolder() / "server/server.sqlite", changes = file.string() + "-wal";
    const auto addAccounts = [&](const char* kind) {
        server->Visit([&](World& world) {
            for (int count = 0; count < 100; ++count) world.accounts.Create(fmt::format("{} {}", kind, count));
        });
    };
    caller.LogIn();
    WriteBackEveryMinute(file);
    const std::string backup = ReadFile(file).value();
    addAccounts("later");
    WriteBackEveryMinute(file);
    addAccounts("last");
    const std::string left = ReadFile(changes).value();
    server.reset();

    WriteFile(file, backup);
    WriteFile(changes, left);
    EXPECT_THAT([&] { Restart(); }, ThrowsMessage<std::runtime_error>(HasSubstr("delete " + changes.string())));
    EXPECT_TRUE(ReadFile(file) == backup);
    for (const char* ending : {"-wal", "-shm"}) std::filesystem::remove(file.string() + ending);
    Restart();
    EXPECT_EQ(caller.LogIn()["playerId"], 1);
}

TEST_F(LocalServerTest, RefusesAPortThatIsTaken) {
    const int port = std::stoi(server->Address().substr(server->Address().rfind(':') + 1));
    EXPECT_THROW(LocalServer(DataFolder(), {port}), std::runtime_error);
}

}  // namespace

FUZZ(LocalServer, Save, R"({"Gold":5,"Silver":7,"Fuel":2.5,"MaxFuel":10,"DoubleExpTanks":[1],"Invert":true})") {
    static const TempFolder folder;
    static World world(Resources::FindFolder() / "server", folder.path / "server.sqlite");
    static const Account player = world.accounts.Create("device");
    WebForm form = BareClient::SaveForm(std::string(input), 1, 0);
    form.AddField("device", "device");
    Call call(world, form);
    try {
        AllPaths().at("/player/save")(call);
        for (const char* member : {"Gold", "Silver", "Fuel", "MaxFuel"})
            EXPECT_GE(call.Player().profile[member].DoubleOr(-1), 0);
    } catch (const Refusal& refusal) {
        EXPECT_EQ(refusal.code, Error::INTERNAL_INVALID_PARAMETERS);
    }
}
