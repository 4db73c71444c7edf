#include "game/common/exchange/messages/ServerMessages.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;
using Novaru::Exchange::IMessageBrokerGlobal;

TEST(GlobalConductor, ActsOnTheAnswersThatConcernTheWholeGame) {
    Game game;
    auto& broker = game.Until("options").Get<IMessageBrokerGlobal>();
    broker.Publish(FromResponseMessage{});
    broker.Publish(FromResponseMessage{FromRM_SetDeviceId{"new-device"}});
    broker.Publish(FromResponseMessage{FromRM_ApplyProfileChanges{engine::Json::Object({{"Gold", 77}})}});
    game.Run(5);
    EXPECT_EQ(game.Get<ProfileInfo>().AppGuid(), "new-device");
    EXPECT_EQ(game.Get<ProfileInfo>().Gold(), 77);
    EXPECT_FALSE(game.IsQuitting());

    broker.Publish(FromResponseMessage{FromRM_PlayerUnknownToken{}});
    game.RunUntil([&] { return game.IsQuitting(); }, 5);
}
