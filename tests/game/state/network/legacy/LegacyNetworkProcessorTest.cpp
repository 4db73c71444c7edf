/*
 * Runs the legacy request processor beside a started game and checks what its callers hear: an
 * answer, an error, or nothing after a ban or a cancellation. The fixture starts the game, builds
 * the legacy services on it and takes the processor from them; the tests script faults on the
 * game's server and then send the same small form.
 */
#include "game/state/network/legacy/LegacyNetwork.h"
#include "game/state/network/requests/NetworkProcessorEx.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Core::Network::ServerSystem;
using backend::Fault;
using Novaru::Http::Error;
using testing::ElementsAre;

namespace {

constexpr const char* EULA = "/player/eula/accept";

struct LegacyNetworkProcessorTest : testing::Test {
    NetworkRequestWithContent Request() {
        auto request = NetworkProcessorEx::CreateRequestWithContent(processor, EULA);
        request.AddField("answer", "yes & no");
        return request;
    }
    Game game;
    // Must stand between its neighbours: it is built from the started game, and the processor
    // below is fetched from it.
    LegacyNetwork network{game.Until("options")};
    INetworkProcessor& processor = network.services.Get<INetworkProcessor>();
};

}  // namespace

TEST_F(LegacyNetworkProcessorTest, SendsOnceAndGivesTheAnswerOrItsError) {
    const auto answer = game.Await(processor.Ask(Request()));
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->Status(), 1);
    EXPECT_EQ(game.server.Received(EULA).back().Field("answer"), "yes & no");

    game.server.Script(EULA, Fault::Refuse(Error::SHOP_NOT_ENOUGH_MONEY).Times(1));
    game.server.Script(EULA, Fault::Drop().Times(1));
    std::vector<Error> errors;
    const auto note = engine::On([&](const NetworkError& error) { errors.push_back(error.ServerError()); });
    for (int i = 0; i < 2; ++i) {
        processor.EnqueueRequest(Request(), {}, note);
        game.RunUntil([&] { return std::ssize(errors) == i + 1; });
    }
    // The lost connection has no server error of its own and is reported as INTERNAL_SERVER_ERROR.
    EXPECT_THAT(errors, ElementsAre(Error::SHOP_NOT_ENOUGH_MONEY, Error::INTERNAL_SERVER_ERROR));
    // One awaited request and two enqueued ones make three, so neither failure was tried again.
    EXPECT_EQ(game.server.Count(EULA), 3);
}

TEST_F(LegacyNetworkProcessorTest, ABanQuitsTheGameAndACancelledRequestCallsNobody) {
    int calls = 0;
    engine::CancelSource source;
    processor.EnqueueRequest(Request(), engine::On([&](bool) { ++calls; }), source.Token());
    source.Cancel();
    // Gives a callback that slipped past the cancellation time to show itself.
    game.Run(1);
    EXPECT_FALSE(game.IsQuitting());

    game.server.Script(EULA, Fault::Ban("Cheating"));
    processor.EnqueueRequest(Request(), engine::On([&](bool) { ++calls; }));
    game.RunUntil([&] { return game.IsQuitting(); });
    EXPECT_EQ(calls, 0);
}
