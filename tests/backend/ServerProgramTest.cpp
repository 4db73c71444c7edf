#include <csignal>

#include "BareClient.h"
#include "backend/storage/Database.h"
#include "support/Program.h"

using namespace engine;

namespace {

/// Waits until it listens.
Json SettingsOf(Program& server) {
    const Path file = server.ReadAfter("settings: ");
    const std::string address = server.ReadAfter("listening: ");
    const Json settings = Json::Parse(ReadFile(file).value());
    EXPECT_EQ(settings["serversList"]["profileServerList"][0]["endpointHttps"], address);
    return settings;
}

TEST(ServerProgram, EndsCleanlyOnAnInterruptWhileAClientIsConnected) {
    Stage stage;
    Program server("backend", {"--data", stage.DataFolder()});
    BareClient(stage, SettingsOf(server)).LogIn();
    EXPECT_EQ(server.End(SIGINT), 0);
}

TEST(ServerProgram, KeepsTheStoreClosedUnlessItsSettingsOpenIt) {
    const TempFolder data;
    WriteFile(data.path / "open.json", R"({"server": {"store": {"acceptStandIn": true}}})");
    Program closed("backend", {"--data", data.path / "closed"});
    Program open("backend", {"--data", data.path / "open", "--settings", data.path / "open.json"});
    EXPECT_EQ(SettingsOf(closed)["store"]["acceptStandIn"], false);
    EXPECT_EQ(SettingsOf(open)["store"]["acceptStandIn"], true);
}

TEST(ServerProgram, WritesSettingsWithWhichAClientPlaysOnIt) {
    const TempFolder serverData, clientData;
    Program server("backend", {"--data", serverData.path});
    Program client("client", {"--headless", "--fast", "--until", "options", "--data", clientData.path, "--settings",
                              server.ReadAfter("settings: ")});
    EXPECT_NO_THROW(client.ReadAfter("reached: options"));
    EXPECT_EQ(client.End(), 0);
    EXPECT_FALSE(std::filesystem::exists(clientData.path / "server"));
}

TEST(ServerProgram, IsToldAnIdThatNoOtherServerKnowsAndThatNoChangedFileLeadsTo) {
    const TempFolder player, annas, bens;
    const auto play = [&](std::vector<std::string> more) {
        std::vector<std::string> arguments{"--headless", "--fast", "--until", "options", "--data", player.path};
        arguments.insert(arguments.end(), more.begin(), more.end());
        EXPECT_EQ(Program("client", arguments).End(), 0);
    };
    const auto devicesOf = [](const TempFolder& data) {
        std::vector<std::string> devices;
        for (const auto& row : backend::Database(data.path / "server/server.sqlite").Run("SELECT device FROM devices"))
            devices.emplace_back(row.Text(0));
        return devices;
    };
    Program anna("backend", {"--data", annas.path}), ben("backend", {"--data", bens.path});
    const std::string annasFile = anna.ReadAfter("settings: "), bensFile = ben.ReadAfter("settings: ");
    for (int start = 0; start < 2; ++start)
        for (const std::string& file : {std::string(), annasFile, bensFile})
            play(file.empty() ? std::vector<std::string>() : std::vector{std::string("--settings"), file});
    std::set<std::string> known;
    for (const TempFolder* data : {&player, &annas, &bens}) {
        ASSERT_EQ(devicesOf(*data).size(), 1);
        known.insert(devicesOf(*data).front());
    }
    EXPECT_EQ(known.size(), 3);

    const auto write = [&](const char* name, const char* text) {
        WriteFile(player.path / name, text);
        return player.path / name;
    };
    play({"--settings", write("own.json", R"({"requests": {"timeout": 20}, "build": {"isDebug": false}})"),
          "--settings", bensFile});
    EXPECT_EQ(devicesOf(bens).size(), 1) << "a harmless setting keeps the account";
    play({"--settings", bensFile, "--settings", write("proxy.json", R"({"proxy": {"isAutoTunnelAllowed": false}})")});
    EXPECT_EQ(devicesOf(bens).size(), 2);
    play({"--settings", player.path / "proxy.json"});
    EXPECT_EQ(devicesOf(player).size(), 1) << "nothing leads past the server at home";
    Program look("backend", {"--data", player.path});
    play({"--settings", look.ReadAfter("settings: ")});
    look.End(SIGINT);
    Program own("backend", {"--data", player.path, "--host", "localhost", "--port", "0"});
    play({"--settings", own.ReadAfter("settings: ")});
    EXPECT_EQ(devicesOf(player).size(), 1) << "a host keeps his soldiers";

    for (Program* server : {&anna, &own}) server->End(SIGINT);
    std::filesystem::copy_file(annas.path / "server/server.sqlite", player.path / "server/server.sqlite",
                               std::filesystem::copy_options::overwrite_existing);
    Program moved("backend", {"--data", player.path, "--host", "localhost", "--port", "0"});
    play({"--settings", moved.ReadAfter("settings: ")});
    EXPECT_EQ(devicesOf(player).size(), 1) << "so does a guest who takes a server over";
}

TEST(ServerProgram, LaysLaterSettingsOverEarlierOnesAndSetsItsDateAhead) {
    Stage stage;
    const Path poorer = stage.DataFolder() / "poorer.json";
    WriteFile(poorer, R"({"server": {"newProfile": {"Gold": 7}, "options": {"GameData": {"maxPlayers": 4}}}})");
    Program server("backend", {"--data", stage.DataFolder(), "--server-days", "2", "--settings",
                               Resources::FindFolder() / "server/veteran.json", "--settings", poorer});
    BareClient caller(stage, SettingsOf(server));
    const Json login = caller.LogIn();
    EXPECT_NEAR(login["time"].AsInteger() - std::time(nullptr), 2 * 86'400, 600);
    EXPECT_EQ(login["options"]["GameData"]["maxPlayers"], 4);
    const Json data = caller.Save("{}", 1, 0)["data"];
    EXPECT_EQ(data["Gold"], 7);
    EXPECT_EQ(data["Silver"], 5'000'000);
}

TEST(ServerProgram, RefusesWrongOptions) {
    const TempFolder data;
    for (const char* option : {"--port", "--prot", "--server-days"})
        EXPECT_EQ(Program("backend", {"--data", data.path, option, "70000"}).End(), 2);
    EXPECT_EQ(Program("backend", {"--data", ""}).End(), 2);
    for (const char* name : {"HOME", "XDG_DATA_HOME"}) unsetenv(name);
    EXPECT_EQ(Program("backend", {}).ReadAfter("play: "),
              "without HOME, --data must name the folder for the data; --serve --help lists the options");
}

TEST(ServerProgram, NamesWhatIsWrongWithItsSettings) {
    const std::pair<const char*, const char*> CASES[] = {
        {"", "settings.json cannot be read"},
        {"{\"server\": {\n\"moderators\": [37]\n\"store\": {}}}", "settings.json, line 3: "},
        {R"({"server": {"moderator": [37]}})", "\"server\" has no \"moderator\""},
        {R"({"server": {"store": {"acceptStandin": true}}})", "\"server.store\" has no \"acceptStandin\""},
        {R"({"server": {"rooms": {"unreadBytes": 9}}})", "\"server.rooms\" has no \"unreadBytes\""},
        {R"({"server": {"moderators": ["37"]}})", "server.moderators[0] needs a number"},
        {R"({"server": {"options": {"GameData": {"maxPlayers": "8"}}}})", "server.options.GameData.maxPlayers needs"},
        {R"({"server": {"options": {"Maps": [{"mapId": 702, "isEnabled": false}]}}})", "no map is open"},
        {R"({"server": {"options": {"Maps": [{"mapId": 703, "isEnabled": true, "mapLevel": 2}]}}})", "no map is open"},
        {R"({"server": {"options": {"TanksData": {"tanks": [{"id": 2}]}}}})", "a new player has no soldier"},
        {R"({"server": {"options": {"TanksData": {"consumables": [{"id": 2, "prefabName": "Grenade"}, {"id": 12, "prefabName": "Grenade"}]}}}})",
         "two items with the prefabName \"Grenade\""}};
    for (const auto& [text, complaint] : CASES) {
        const TempFolder data;
        const Path file = data.path / "settings.json";
        if (*text) WriteFile(file, text);
        Program server("backend", {"--data", data.path, "--settings", file});
        EXPECT_THAT(server.ReadAfter("play: "), testing::HasSubstr(complaint));
        EXPECT_EQ(server.End(), 1);
    }
}

TEST(ServerProgram, KeepsTheFolderAndTheFriendsFileToItselfAndItsDatabaseReadyForACopy) {
    const TempFolder data;
    const std::vector<std::string> alone{"--data", data.path},
        open{"--data", data.path, "--host", "127.0.0.1", "--port", "0"};
    std::string invitation;
    {
        Program server("backend", open);
        const Json settings = SettingsOf(server);
        EXPECT_EQ(settings["serversList"]["profileServerList"][0]["name"], "127.0.0.1");
        invitation = settings.ToText();
        EXPECT_THAT(Program("backend", alone).ReadAfter("play: "), testing::HasSubstr("another --serve runs on"));

        std::filesystem::copy(data.path / "server/server.sqlite", data.path / "copy.sqlite");
        EXPECT_FALSE(backend::Database(data.path / "copy.sqlite").Run("SELECT value FROM credentials").empty());
    }
    Program server("backend", alone);
    server.ReadAfter("listening: ");
    EXPECT_EQ(Json::Parse(ReadFile(data.path / "server/friends.json").value()).ToText(), invitation);
}

TEST(ServerProgram, LosesNoAnsweredSaveWhenItIsKilled) {
    Stage stage;
    std::int64_t answered = 1;
    for (int round = 0; round < 12; ++round) {
        Program server("backend", {"--data", stage.DataFolder()});
        BareClient caller(stage, SettingsOf(server));
        caller.device = "phone";
        caller.LogIn();

        // Each save's count of launches is its time. The one that was under way at the kill may have been stored, too.
        const Json copy = caller.Save(R"({"LaunchesCount":1})", 1, 0);
        ASSERT_THAT(copy["timestamp"].AsInteger(), testing::AnyOf(answered, answered + 1));
        answered = copy["timestamp"].AsInteger();
        ASSERT_EQ(copy["data"]["LaunchesCount"], answered);

        const auto nextSave = [&] {
            const auto form =
                BareClient::SaveForm(fmt::format(R"({{"LaunchesCount":{}}})", answered + 1), answered + 1, answered);
            return SendWebRequest(caller.Signed("/player/save", form));
        };
        for (int save = 0; save < 3; ++save, ++answered) ASSERT_TRUE(stage.Await(nextSave()).IsSuccess());
        auto underWay = nextSave();
        std::this_thread::sleep_for(std::chrono::microseconds(100 * round));
        server.End(SIGKILL);
        if (stage.Await(std::move(underWay)).IsSuccess()) ++answered;
    }
}

}  // namespace
