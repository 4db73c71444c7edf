/*
 * Runs the game's start-up against a scripted local server and checks what the options load leaves
 * in the game and announces, from a full answer to a broken, refused or replaced one. LoadAmended
 * changes part of the server's answer and runs to the "options" stage; the tests then compare
 * GameData, the profile and the recorded messages. The fixture asks for its message lists before
 * the game runs, so they hold the start-up's messages too.
 */
#include "game/state/config/loading/OptionsLoader.h"

#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/catalogue/consumables/ConsumableCatalog.h"
#include "game/state/catalogue/products/NovaruProduct.h"
#include "game/state/config/GameData.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/legacy/GameDataGroup.h"
#include "game/state/config/rules/BotRules.h"
#include "game/state/config/rules/SquadParameters.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Game.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Global::Messages;
using backend::Fault;
using Novaru::Core::Engine::GameDataContainer;
using Novaru::MessageBox::MessageBox;

namespace {

struct OptionsLoaderTest : testing::Test {
    void LoadAmended(std::string_view amendment) {
        // Only the named parts change; the rest of the answer stays the local server's own.
        game.server.Script("/options/load", Fault::Amend(amendment));
        game.Until("options");
    }
    bool IsServerMarked() { return game.Get<ServerSelectionService>().IsHomeServerSet(); }

    Game game;
    GameData& data = game.Get<GameData>();
    ProfileInfo& profile = game.Get<ProfileInfo>();
    const std::vector<GameDataOptionsLoadedMessage>& loaded = game.Heard<GameDataOptionsLoadedMessage>();
    const std::vector<ServerDataReceivedMessage>& received = game.Heard<ServerDataReceivedMessage>();
};

}  // namespace

TEST_F(OptionsLoaderTest, TheLocalServersAnswerFillsTheGameAndStartsItsClock) {
    // The loaded message comes twice, once before the container is filled and once after. A
    // listener that needs the container must therefore check IsSet, and this list records what it
    // would see.
    std::vector<bool> wasContainerFilled;
    game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Receive<GameDataOptionsLoadedMessage>().Subscribe(
        engine::On([&] { wasContainerFilled.push_back(game.Get<GameDataContainer>().GameData().IsSet()); }));
    LoadAmended(R"({"location": {"country_code": "DE"}})");

    EXPECT_THAT(wasContainerFilled, testing::ElementsAre(false, true));
    EXPECT_EQ(received.size(), 1);
    EXPECT_EQ(game.Logged("section loaded successfully"), 8);
    EXPECT_EQ(game.Logged("failed to load"), 0);
    EXPECT_TRUE(IsServerMarked());
    // Three seconds of slack, because time passes between the answer and this check.
    EXPECT_NEAR(GameData::CorrectedCurrentTimeStamp().seconds, game.server.UnixTime(), 3);
    EXPECT_GT(profile.profileId, 0);
    // The answer says "DE"; the profile keeps it in lower case.
    EXPECT_EQ(profile.CountryCode(), "de");
    EXPECT_EQ(profile.Version(), "");
    EXPECT_NE(game.Get<NetworkData>().SessionToken(), "");

    EXPECT_EQ(data.rules.gameModes.size(), 2);
    EXPECT_TRUE(data.bots.isBotsEnabled);
    EXPECT_TRUE(data.SquadSettings.isEnabled);
    EXPECT_TRUE(data.consumables.MiscBattleItemID.contains(ConsumableCatalog::MiscGameItem::Grenade));
    // Looking up with at() also fails the test if an offer names a product outside the catalogue.
    for (const auto& [product, discount] : data.vipRenewalOffer)
        EXPECT_GT(data.productCatalog.at(product).VIPSeconds, 0);
}

TEST_F(OptionsLoaderTest, ADemandedUpdateStopsAfterTheCriticalPart) {
    LoadAmended(R"({"version": {"version": "2.0", "important": 1, "market": "https://store.example"}})");
    // Gives a load that wrongly went on the time to show itself, so that the empty lists below
    // mean something.
    game.Run(3);
    EXPECT_EQ(profile.Version(), "2.0");
    EXPECT_EQ(profile.MarketURL(), "https://store.example");
    // The time counts as loaded although the current time stamp still reads 0.
    EXPECT_TRUE(GameData::TimeLoaded());
    EXPECT_EQ(GameData::CurrentTimeStamp().seconds, 0);
    EXPECT_TRUE(data.productCatalog.empty() && loaded.empty() && received.empty());
}

TEST_F(OptionsLoaderTest, ABrokenSectionIsReportedAndTheGameGoesOnWithTheOthers) {
    LoadAmended(R"({"options": {"DonateCatalog": [{"id": "twin"}, {"id": "twin"}]}})");
    // The report may arrive after the "options" stage is reached, so the game runs on until the
    // server has it.
    game.RunUntil([&] { return game.server.Count("/error/report") == 1; });
    const auto report = game.server.Received("/error/report").front();
    // The report uses the section's own name, not the key "DonateCatalog" from the answer.
    EXPECT_EQ(report.Field("section"), "ShopData");
    EXPECT_THAT(report.Field("error"), testing::HasSubstr("twin"));
    EXPECT_EQ(game.Logged("Some game features may be limited"), 1);
    EXPECT_FALSE(game.Get<GameDataContainer>().GameData().IsSet());
    EXPECT_FALSE(MessageBox::IsShown());
    EXPECT_EQ(received.size(), 1);
    EXPECT_TRUE(IsServerMarked());
}

TEST_F(OptionsLoaderTest, AServerWithoutUnitsNeverBecomesHome) {
    LoadAmended(R"({"options": "none"})");
    EXPECT_EQ(MessageBox::Instance->Data().text, "Server data error");
    // The message goes out even for useless options, so hearing it does not prove that the load
    // succeeded.
    EXPECT_EQ(received.size(), 1);
    EXPECT_FALSE(IsServerMarked());
}

TEST_F(OptionsLoaderTest, ATimeThatCannotBeRightIsACriticalError) {
    LoadAmended(R"({"time": null})");
    EXPECT_TRUE(data.timeGettingError);
    EXPECT_EQ(MessageBox::Instance->Data().type, Novaru::MessageBox::MessageBoxType::Critical);
    EXPECT_EQ(GameData::CurrentTimeStamp().seconds, 0);
}

TEST_F(OptionsLoaderTest, ALoadThatIsReplacedEndsWithoutAWord) {
    // The log line shows that the first load is under way, which is the moment to replace it.
    game.RunUntil([&] { return game.Logged("Loading content data...") > 0; });
    game.server.Script("/options/load", Fault::Delay(5));
    game.Get<OptionsLoader>().OptionsLoadStateHandler();
    // The second load's answer is held back for 5 seconds and the game runs for 3, so what is seen
    // here is the end of the first load only.
    game.Run(3);
    EXPECT_EQ(game.Logged("Server options loading was cancelled"), 1);
    EXPECT_FALSE(data.ServerDataReceived() || IsServerMarked());
    EXPECT_TRUE(loaded.empty());

    game.Until("options");
    EXPECT_EQ(received.size(), 1);
    // Being replaced is no failure, so nothing is reported to the server.
    EXPECT_EQ(game.server.Count("/error/report"), 0);
}
