#include <csignal>

#include "backend/LocalServer.h"
#include "backend/World.h"
#include "backend/networks/NetworkUsers.h"
#include "engine/crypto/Password.h"
#include "support/Program.h"
#include "support/Stage.h"

using backend::Fault;
using engine::Json;

namespace {

/// A real client, on a server where player 1 is a veteran with 4,321 gold, an address and a VK user.
struct KilledClient : Stage, InTheMachinesYear {
    KilledClient() {
        server.KeepRequests();
        server.Visit([this](backend::World& world) {
            backend::Account veteran = world.accounts.Create("elsewhere");
            veteran.profile.Merge(resources.ReadJson("server/veteran.json")["server"]["newProfile"]);
            veteran.profile.Merge(Json::Parse(R"({"Gold": 4321, "Invert": true})"));
            veteran.savedAt = 1;
            world.accounts.Store(veteran);
            world.logins.Store({veteran.playerId, "a@example.com", engine::HashPassword("swordfish")});
            const auto boris = backend::NetworkUsers(world.database).SignIn("vk", "Boris", "elsewhere", "token");
            world.socialLinks.Link(veteran.playerId, {"vkontakte", std::to_string(boris->id)});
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
    bool Knows(const std::function<bool(backend::World&)>& fact) {
        bool isSo = false;
        server.Visit([&](backend::World& world) { isSo = fact(world); });
        return isSo;
    }
    void KillWhen(Program& client, const std::function<bool()>& isReached) {
        const auto start = std::chrono::steady_clock::now();
        while (!isReached()) {
            if (std::chrono::steady_clock::now() - start > std::chrono::minutes(4))
                throw std::runtime_error("The client never came to the moment of its end");
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        client.End(SIGKILL);
        server.ClearScript();
    }
    void ExpectTheVeteranWhole() {
        EXPECT_EQ(server.ProfileOf(1)["Gold"], 4321);
        EXPECT_EQ(server.ProfileOf(1)["Invert"], true);
    }

    ::TempFolder device;
    backend::LocalServer server{DataFolder()};
};

// ---- a login to the veteran's account

enum class LoginMoment { RequestSent, Stored, AnswerReceived };

struct KilledLogin : testing::TestWithParam<LoginMoment>, KilledClient {
    bool HasSavedAfterLogin() const {
        const auto requests = server.Received();
        const auto login = std::ranges::find(requests, "/player/login", &backend::ReceivedRequest::url);
        return std::find_if(login, requests.end(), [](auto& each) { return each.url == "/player/save"; }) !=
               requests.end();
    }
};

TEST_P(KilledLogin, LeavesTheDeviceInOneAccountOrTheOtherAndBothWhole) {
    if (GetParam() == LoginMoment::RequestSent) server.Script("/player/login", Fault::Status(503));
    if (GetParam() == LoginMoment::Stored) server.Script("/player/login", Fault::Drop());
    Program client = Start(
        "--until menu --click btnSettings --click btnSocials --click btnOpenGameAccount --click email --type "
        "a@example.com --click password --type swordfish --read --click btnLogin --wait 3600");
    client.ReadAfter("button: btnLogin");
    KillWhen(client, [&] {
        if (GetParam() == LoginMoment::AnswerReceived) return HasSavedAfterLogin();
        if (GetParam() == LoginMoment::RequestSent) return server.Count("/player/login") > 0;
        return Knows([](backend::World& world) { return world.accounts.FindById(1)->savedAt != 1; });
    });

    Program again = Start("--until menu --wait 2 --read");
    EXPECT_NO_THROW(again.ReadAfter(GetParam() == LoginMoment::RequestSent ? "text: Recruit2" : "text: 4,321"));
    EXPECT_EQ(again.End(), 0);
    ExpectTheVeteranWhole();
    EXPECT_EQ(server.ProfileOf(2)["Experience"], 0);
    EXPECT_FALSE(server.ProfileOf(2)["Invert"].BoolOr(false));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, KilledLogin,
                         testing::Values(LoginMoment::RequestSent, LoginMoment::Stored, LoginMoment::AnswerReceived));

// ---- a beginner's link to VK

/// The client is killed once this request has come, and the server has done with it what the fault says.
struct LinkStep {
    std::string path;
    Fault fault;
    bool isLoginKept;  // by the device
};

struct KilledLink : testing::TestWithParam<LinkStep>, KilledClient {
    static constexpr std::string_view LOG_IN =
        "--until menu --click btnSettings --click btnSocials --click btnLoginVk --click standInName --type Anna --read "
        "--click btnStandInAllow ";

    bool IsLinked() {
        return Knows([](backend::World& world) { return !world.socialLinks.Of(2).empty(); });
    }
};

TEST_P(KilledLink, IsCompletedByTheNextRunAndPaidOnce) {
    const auto& [path, fault, isLoginKept] = GetParam();
    const bool isStored = path == "/player/save" && !fault.body;
    const bool isSave = path == "/player/save";  // the only one that the client also sends before the login
    if (!isSave) server.Script(path, fault);
    Program client = Start(std::string(LOG_IN) + "--wait 3600 --language Russian");
    client.ReadAfter("button: btnStandInAllow");
    if (isSave) server.Script(path, fault);
    const int before = isSave ? server.Count(path) : 0;
    KillWhen(client, [&] { return isStored ? IsLinked() : server.Count(path) > before; });

    Program again = Start(std::string(isLoginKept ? "--until menu " : LOG_IN) +
                          "--wait 3 --until menu --wait 2 "
                          "--language Russian");
    EXPECT_EQ(again.End(), 0);
    EXPECT_TRUE(IsLinked());
    EXPECT_EQ(server.ProfileOf(2)["Gold"], 7);
    EXPECT_EQ(server.ProfileOf(2)["Silver"], 5000);
    ExpectTheVeteranWhole();
    EXPECT_TRUE(Knows([](backend::World& world) { return world.socialLinks.FindHolder({"vkontakte", "1"}) == 1; }));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, KilledLink,
                         testing::Values(LinkStep{"/networks/signIn", Fault::Status(503), false},
                                         LinkStep{"/networks/signIn", Fault::Drop(), false},
                                         LinkStep{"/networks/vk/method/users.get", Fault::Status(503), true},
                                         LinkStep{"/networks/vk/method/groups.getById", Fault::Status(503), true},
                                         LinkStep{"/player/save", Fault::Status(503), true},
                                         LinkStep{"/player/save", Fault::Drop(), true},
                                         LinkStep{"/player/save", Fault(), true}));

}  // namespace
