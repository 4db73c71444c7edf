/*
 * Scripts a backend to drop, refuse, ban or alter the options request, and checks how the legacy
 * loader ends: by retrying, playing from the cache or telling the player. The fixture first runs
 * the game to its "options" stage, so the start-up's own request is over before a test scripts a
 * fault. Load then creates the loader and waits for it, and the tests read the outcome from the
 * log, the messages, GameData and the message box. Faults must be scripted before Load.
 */
#include "game/state/config/legacy/LegacyOptionsLoader.h"

#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"
#include "game/state/network/legacy/LegacyNetwork.h"
#include "game/state/network/legacy/Manager.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Device.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::MessageBox;
using backend::Fault;

namespace {

constexpr const char* PATH = "/options/load";

struct LegacyOptionsLoaderTest : testing::Test {
    void Load() {
        auto& loader = network.services.Create<LegacyOptionsLoader>();
        // The callback only counts, so a player's wish to retry starts no second load here.
        game.Await(loader.ReceiveServerDataLegacy_Async(engine::On([this] { ++retriesAsked; }), {}), 300);
    }
    Game game;
    LegacyNetwork network{game.Until("options")};
    GameData& data = game.Get<GameData>();
    // Declared after network, whose initializer runs the start-up, so the list begins empty and
    // counts only what Load causes.
    const std::vector<ServerDataReceivedMessage>& received = game.Heard<ServerDataReceivedMessage>();
    int retriesAsked = 0;
};

}  // namespace

TEST_F(LegacyOptionsLoaderTest, TriesAgainWithLongerLimitsWhileTheServerAnswersPings) {
    platform::Device().reachability = platform::Reachability::Carrier;
    game.server.Script(PATH, Fault::Drop().Times(2));
    game.server.Script(PATH, Fault::Amend(R"({"options": {"ClanSettings": {"maxMembers": 77}}})"));
    Load();

    // Two dropped requests and one answered make three attempts, each with ten seconds more. Over
    // a carrier connection the limits start at 30; the test below, which sets no reachability,
    // sees 15 first and 55 at the fifth.
    for (const char* limit : {"timeout to 30s", "timeout to 40s", "timeout to 50s"})
        EXPECT_EQ(game.Logged(limit), 1) << limit;
    EXPECT_EQ(game.Logged("Full reinitialization completed"), 2);
    EXPECT_EQ(data.maxClanMembers, 77);
    EXPECT_TRUE(data.ServerDataReceived() && !data.timeGettingError);
    EXPECT_EQ(received.size(), 1);
    EXPECT_TRUE(game.preferences.HasKey("ServerDataCache"));
    EXPECT_NE(Http::Manager::SessionToken(), "");
    EXPECT_TRUE(engine::Json::Parse(game.server.Received(PATH).back().Field("SystemInfo")).Has("processorFrequency"));
}

TEST_F(LegacyOptionsLoaderTest, BacksOffWhilePingsStaySilentAndAtLastAsksThePlayer) {
    game.server.Script(PATH, Fault::Drop());
    for (int attempt = 1; attempt <= 5; ++attempt) {
        game.server.Script("/", Fault::Status(405).Times(1));
        game.server.Script("/", Fault::Status(404).Times(3));
    }
    Load();

    // Five attempts leave four gaps, and the wait doubles in each: 1, 2, 4, 8 seconds.
    for (const char* wait :
         {"Waiting 1.0 s", "Waiting 2.0 s", "Waiting 4.0 s", "Waiting 8.0 s", "timeout to 15s", "timeout to 55s"})
        EXPECT_EQ(game.Logged(wait), 1) << wait;
    EXPECT_TRUE(received.empty());
    // An assertion, because the lines below call the callback of this very box.
    ASSERT_EQ(MessageBox::Instance->Data().type, MessageBoxType::Question);
    MessageBox::Instance->Data().answerCallback(MessageBoxAnswer::Yes);
    EXPECT_EQ(retriesAsked, 1);
    EXPECT_FALSE(game.IsQuitting());
    // No comes last: the game must still be running after Yes, so that quitting is owed to this
    // answer alone.
    MessageBox::Instance->Data().answerCallback(MessageBoxAnswer::No);
    EXPECT_TRUE(game.IsQuitting());
}

TEST_F(LegacyOptionsLoaderTest, PlaysFromTheCacheWithoutAClockWhenTheServerIsAway) {
    Load();
    // The first load filled the catalogue and the cache. Emptying the catalogue proves that the
    // second load filled it again.
    data.productCatalog.clear();
    game.server.Script("/", Fault::Status(500));
    Load();
    EXPECT_FALSE(data.productCatalog.empty());
    EXPECT_TRUE(data.timeGettingError);
    EXPECT_EQ(received.size(), 2);
    EXPECT_FALSE(MessageBox::IsShown());
}

TEST_F(LegacyOptionsLoaderTest, ABanOpensItsWindow) {
    // Must be asked for before Load, or the ban message would go by unrecorded.
    auto& bans = game.Heard<PlayerBannedMessage>();
    game.server.Script(PATH, Fault::Ban("Cheating"));
    Load();
    EXPECT_EQ(bans.at(0).BanMessage, "Cheating");
    EXPECT_TRUE(received.empty());
}

TEST(LegacyOptionsLoader, ARefusalEndsTheLoadWithItsReason) {
    struct Case {
        Fault fault;
        // With an empty key the box must show text as it stands; otherwise the key is looked up in
        // the localizer.
        std::string key, text = {};
    };
    for (const Case& each :
         {Case{Fault::Status(502), "ServerUnavailable"},
          {Fault::Status(503, R"({"status": 0, "error": 7, "message": "Back at noon"})"), "", "Back at noon"},
          {Fault::Status(503), "NTPConnectionError"},
          {Fault::Refuse(backend::Error::INTERNAL_SERVER_DEPLOYING), "ServerDeploy"},
          {Fault::MisSign(), "NTPConnectionError"}}) {
        Game game;
        LegacyNetwork network(game.Until("options"));
        // Scripted only after the start-up has had its normal answer, so the fault meets this load
        // alone.
        game.server.Script(PATH, each.fault);
        game.Await(network.services.Create<LegacyOptionsLoader>().ReceiveServerDataLegacy_Async({}, {}));
        EXPECT_EQ(MessageBox::Instance->Data().text,
                  each.key.empty() ? each.text : Localizer::Instance->GetText(each.key));
        EXPECT_EQ(game.server.Count(PATH), 2) << "the start-up's and this one";
        // A refused answer must not reach the cache, from which a later load would play.
        EXPECT_FALSE(game.preferences.HasKey("ServerDataCache"));
    }
}
