#include <csignal>

#include "backend/LocalServer.h"
#include "engine/crypto/Password.h"
#include "support/Program.h"
#include "support/Stage.h"

using backend::Fault;
using engine::Json;

namespace {

/// The moments of a login or a link at which the client is killed.
enum class Moment { RequestSent, Stored, AnswerReceived };

/// A real client, on a server where player 1 is a veteran with 4,321 gold and an address.
struct KilledAccountHolder : testing::TestWithParam<Moment>, Stage {
    KilledAccountHolder() {
        server.KeepRequests();
        server.Visit([this](backend::World& world) {
            backend::Account veteran = world.accounts.Create("elsewhere");
            veteran.profile.Merge(resources.ReadJson("server/veteran.json")["server"]["newProfile"].Clone());
            veteran.profile.Merge(Json::Parse(R"({"Gold": 4321, "Invert": true})"));
            veteran.savedAt = 1;
            world.accounts.Store(veteran);
            world.logins.Store({veteran.playerId, "a@example.com", engine::HashPassword("swordfish")});
        });
        server.Configure(resources.ReadJson("server/trained.json")["server"]);
        Json all = server.ClientSettings();
        all.Set("preferences", resources.ReadJson("server/veteran.json")["preferences"]);
        engine::WriteFile(device.path / "settings.json", all.ToText());
    }

    Program Start(std::string_view steps) {
        std::vector<std::string> arguments{"--headless", "--fast",     "--data",
                                           device.path,  "--settings", device.path / "settings.json"};
        for (const auto word : std::views::split(steps, ' ')) arguments.emplace_back(word.begin(), word.end());
        return Program("client", arguments);
    }
    /// A fault keeps the request from getting past the moment.
    void ScriptFor(Moment moment, const std::string& path) {
        if (moment == Moment::RequestSent) server.Script(path, Fault::Status(503));
        if (moment == Moment::Stored) server.Script(path, Fault::Drop());
    }
    void KillWhen(Program& client, const std::function<bool()>& isReached) {
        while (!isReached()) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        client.End(SIGKILL);
        server.ClearScript();
    }
    void ExpectAfterARestart(std::string_view shown) {
        Program client = Start("--until menu --wait 2 --read");
        EXPECT_NO_THROW(client.ReadAfter(shown));
        EXPECT_EQ(client.End(), 0);
    }

    ::TempFolder device;
    backend::LocalServer server{DataFolder()};
};

}  // namespace

TEST_P(KilledAccountHolder, IsInOneAccountOrTheOtherAfterALoginAndBothAreWhole) {
    ScriptFor(GetParam(), "/player/login");
    Program client = Start(
        "--until menu --click btnSettings --click btnSocials --click btnOpenGameAccount --click email --type "
        "a@example.com --click password --type swordfish --read --click btnLogin --wait 3600");
    client.ReadAfter("button: btnLogin");
    const int saves = server.Count("/player/save");
    KillWhen(client, [&] {
        if (GetParam() == Moment::AnswerReceived) return server.Count("/player/save") > saves + 1;
        bool isMoved = false;
        server.Visit([&](backend::World& world) { isMoved = world.accounts.FindById(1)->savedAt != 1; });
        return GetParam() == Moment::Stored ? isMoved : server.Count("/player/login") > 0;
    });

    ExpectAfterARestart(GetParam() == Moment::RequestSent ? "text: Recruit2" : "text: 4,321");
    EXPECT_EQ(server.ProfileOf(1)["Gold"], 4321);
    EXPECT_EQ(server.ProfileOf(1)["Invert"], true);
    EXPECT_EQ(server.ProfileOf(2)["Experience"], 0);
    EXPECT_FALSE(server.ProfileOf(2)["Invert"].BoolOr(false));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, KilledAccountHolder,
                         testing::Values(Moment::RequestSent, Moment::Stored, Moment::AnswerReceived));
