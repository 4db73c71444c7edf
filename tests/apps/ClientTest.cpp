#include <unistd.h>

#include <csignal>

#include "backend/LocalServer.h"
#include "engine/crypto/Digest.h"
#include "support/Program.h"
#include "support/Stage.h"

TEST(Client, SaysHowItEnded) {
    struct Case {
        std::vector<std::string> arguments;
        std::string line;
        int status;
    };
    const std::string trained = engine::Resources::FindFolder() / "server/trained.json";
    const Case CASES[] = {
        {{"--fast", "--until", "hangar"}, "reached: hangar", 0},
        {{"--fast", "--until", "hangar", "--timeout", "1"}, "play: 1 seconds ran out before the stage hangar", 1},
        {{"--fast", "--settings", trained, "--until", "menu", "--click", "btnSettings", "--read"}, "page: Settings", 0},
        {{"--fast", "--settings", trained, "--until", "menu", "--until", "battle", "--timeout", "30"},
         "page: MainMenu",
         1},
        {{"--fast", "--until", "menu"}, "play: the stage menu will not come: a new player's lessons wait", 1},
        {{"--fast", "--auto-play", "--until", "battle", "--until", "score", "--click", "btnEnd", "--until", "menu"},
         "reached: menu",
         0},
        {{"--settings", "nowhere.json"}, "play: nowhere.json cannot be read", 1},
        {{"--until", "dawn"}, "play: --until cannot be \"dawn\"", 2},
        {{"--timeout"}, "play: --timeout needs its SECONDS", 2},
        {{"--fly"}, "play: there is no option --fly", 2},
        {{"--help"}, "  --headless", 0},
    };
    for (auto [arguments, line, status] : CASES) {
        TempFolder device;
        arguments.insert(arguments.begin(), {"--headless", "--data", device.path});
        Program client("client", arguments);
        EXPECT_NO_THROW(client.ReadAfter(line)) << line;
        EXPECT_EQ(client.End(), status) << line;
    }
}

TEST(Client, LeavesTheDataFolderToTheGameThatHasIt) {
    TempFolder device;
    const std::vector<std::string> arguments{"--headless", "--data", device.path, "--until", "scene", "--wait", "3600"};
    Program first("client", arguments);
    first.ReadAfter("reached: scene");
    Program second("client", arguments);
    ASSERT_TRUE(second.ReadAfter("").starts_with("play: the game is already running on"));
    EXPECT_EQ(second.End(), 1);
    first.End(SIGKILL);
    Program("client", arguments).ReadAfter("reached: scene");
}

TEST(Client, AndTheServerTouchNoFolderInWhichAnotherUserHasPlayed) {
    constexpr uid_t NOBODY = 65534;
    if (geteuid() != 0) GTEST_SKIP() << "only root can make a file of another user";
    TempFolder device;
    const engine::Path file = device.path / "server/server.sqlite";
    engine::WriteFile(file, "accounts");
    ASSERT_EQ(chown(file.c_str(), NOBODY, NOBODY), 0);
    for (const char* variable : {"DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(variable);  // else it waits for an OK
    for (const char* name : {"client", "backend"}) {
        Program program(name, {"--data", device.path});
        EXPECT_TRUE(program.ReadAfter("play: ").starts_with(file.parent_path().string() + " belongs to")) << name;
        EXPECT_EQ(program.End(), 1) << name;
    }
    const std::filesystem::recursive_directory_iterator files(device.path);
    EXPECT_EQ(std::distance(begin(files), end(files)), 2);
}

TEST(Client, SignsForNoServerWithAnothersSecret) {
    const TempFolder files, device;
    backend::LocalServer server(files.path);
    server.KeepRequests();
    engine::Json other = server.ClientSettings();
    other.Remove("requests");
    engine::WriteFile(files.path / "other.json", other.ToText());
    engine::WriteFile(files.path / "friend.json",
                      R"({"requests": {"salt": "secret"}, "serversList": {"commandServerListUris": ["https://a.b"]}})");
    Program("client", {"--headless", "--data", device.path, "--settings", files.path / "friend.json", "--settings",
                       files.path / "other.json", "--until", "options", "--timeout", "5"})
        .End();
    const auto received = server.Received("/options/load");
    ASSERT_FALSE(received.empty());
    EXPECT_NE(received[0].headers.Find("X-SIGNATURE"), engine::Sha512Hex("secret" + received[0].body));
}

TEST(Client, TakesNoFileThatShowsOthersWhatItSendsToAHost) {
    const TempFolder files, device;
    const backend::LocalServer server(files.path);
    engine::WriteFile(files.path / "host.json", server.ClientSettings().ToText());
    const auto play = [&](const std::string& addition) {
        engine::WriteFile(files.path / "addition.json", addition);
        Program client("client", {"--headless", "--fast", "--data", device.path, "--settings", files.path / "host.json",
                                  "--settings", files.path / "addition.json", "--until", "options"});
        return client.End();
    };
    EXPECT_EQ(play(R"({"proxy": {"proxyConfig": {"DE": {"profileServerProxyUrl": "http://a.b:8080"}}}})"), 0);
    for (
        const char* addition :
        {R"({"proxy": {"proxyConfig": {"DE": {"reverseProxies": [{"serverShortId": "local", "endpointWeb": "http://a.b"}]}}}})",
         R"({"realtime": {"nakamaConfig": {"regions": [{"id": "local", "host": "a.b", "port": 1}]}}})",
         R"({"networks": {"signIn": "http://a.b"}})"})
        EXPECT_EQ(play(addition), 1) << addition;
}

TEST(Client, SaysInOneLineThatItHasNoDisplayAndHowToDoWithout) {
    for (const char* variable : {"WAYLAND_DISPLAY", "SDL_VIDEODRIVER"}) unsetenv(variable);
    for (auto [display, line] : {std::pair("", "there is no display"), {":7777", "the display does not answer"}}) {
        setenv("DISPLAY", display, true);
        TempFolder device;
        Program client("client", {"--data", device.path});
        const std::string refusal = client.ReadAfter("");
        EXPECT_TRUE(refusal.starts_with(fmt::format("play: {}", line))) << refusal;
        EXPECT_TRUE(refusal.contains("--headless")) << refusal;
        EXPECT_EQ(client.End(), 1);
    }
}

TEST(Client, StartsAgainAfterBeingKilledAtAnyStage) {
    TempFolder device;
    auto start = [&] {
        return Program("client", {"--headless", "--fast", "--until", "hangar", "--data", device.path});
    };
    auto isAccountKept = [&] {
        return engine::ReadFile(device.path / "preferences").value_or("").contains("DeviceId");
    };
    ASSERT_EQ(start().End(), 0);
    ASSERT_TRUE(isAccountKept());
    for (std::string stage : {"scene", "servers", "server", "options"}) {
        Program client = start();
        client.ReadAfter("reached: " + stage);
        client.End(SIGKILL);
        EXPECT_TRUE(isAccountKept()) << stage;
    }
    EXPECT_EQ(start().End(), 0);
}
