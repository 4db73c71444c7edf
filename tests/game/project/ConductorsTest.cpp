/*
 * Pushes messages, signals and callbacks into the services that the whole game shares and checks
 * what follows: the profile, a quit, an opened address, a save on the server or a line in the log.
 * The services come from a running game, and many effects show only after frames have passed, so
 * the tests run the game between cause and check.
 */
#include "game/common/tools/CallbackProcessor.h"
#include "game/exchange/SignalManager.h"
#include "game/exchange/messages/ServerMessages.h"
#include "game/profile/ProfileInfo.h"
#include "game/project/ServiceSettings.h"
#include "game/project/web/IWebPageManager.h"
#include "platform/Browser.h"
#include "support/Game.h"

using namespace Novaru::Global::Messages;
using Novaru::Exchange::IMessageBrokerGlobal;

TEST(GlobalConductor, ActsOnTheAnswersThatConcernTheWholeGame) {
    Game game;
    auto& broker = game.Until("options").Get<IMessageBrokerGlobal>();
    // An answer with nothing in it must pass without effect. It goes first, so that the later ones
    // also prove that handling went on.
    broker.Publish(FromResponseMessage{});
    broker.Publish(FromResponseMessage{FromRM_SetDeviceId{"new-device"}});
    broker.Publish(FromResponseMessage{FromRM_ApplyProfileChanges{engine::Json::Object({{"Gold", 77}})}});
    game.Run(5);
    EXPECT_EQ(game.Get<ProfileInfo>().AppGuid(), "new-device");
    EXPECT_EQ(game.Get<ProfileInfo>().Gold(), 77);
    EXPECT_FALSE(game.IsQuitting());

    // Comes last because it ends the game: the test waits up to 5 seconds for it to quit.
    broker.Publish(FromResponseMessage{FromRM_PlayerUnknownToken{}});
    game.RunUntil([&] { return game.IsQuitting(); }, 5);
}

TEST(Signals, OnlyTheStrictFormMindsAnUndeclaredOne) {
    Game game;
    auto& bus = game.Get<SignalBus>();
    EXPECT_NO_THROW(bus.Fire(SignalResponseBattleClosed{}));
    // TryFire lets an undeclared signal pass in silence, while Fire throws for the very same one.
    EXPECT_NO_THROW(bus.TryFire(ProductBoughtSignal{1}));
    EXPECT_THROW(bus.Fire(ProductBoughtSignal{1}), std::runtime_error);
}

TEST(WebPages, AClansNameStaysOneSegmentAndComingBackToTheHangarSaves) {
    Game game;
    game.Play("hangar");
    std::vector<std::string> opened;
    game.Get<platform::Browser>().onOpen.Add(
        engine::On([&](const std::string& address) { opened.push_back(address); }));
    NV::Models::Clan clan;
    // The name holds characters that would change the path, start a query or start a fragment.
    // Encoded, "/" becomes %2F and "?" becomes %3F, so the whole name stays one segment.
    clan.Name = "../Iron Fox?x=1#";
    auto& pages = game.Get<IWebPageManager>();
    pages.OpenParticularClanWebPage(clan);
    pages.OpenClansWebPage();
    // An address with this scheme is not opened, so only the two pages before it are in the list.
    pages.OpenURL("file:///etc/passwd");
    EXPECT_THAT(opened, testing::ElementsAre(
                            testing::HasSubstr("/public/profile/searchClans/..%2FIron%20Fox%3Fx%3D1%23?token="),
                            testing::HasSubstr("/public/profile/searchClans?token=")));
    // The opened addresses carry a token, so they must not turn up in the log.
    EXPECT_EQ(game.Logged("searchClans"), 0);

    // Counted beforehand, as entering the hangar may have saved already. Two returns of the focus
    // 5 seconds apart may then add just one save.
    int saves = game.server.Count("/player/save");
    for (int i = 0; i < 2; ++i) {
        game.onFocus.Raise(true);
        game.Run(5);
    }
    EXPECT_EQ(game.server.Count("/player/save"), saves + 1);
}

TEST(ServiceSettings, LogWhatTheyLack) {
    using namespace ServiceSettingsKeys;
    Game game;
    auto& settings = game.Get<ServiceSettings>();
    EXPECT_EQ(settings.Item(Service::GooglePlayGames)->Item(Field::SpendingGoldEventKey), "gold-spent");
    EXPECT_EQ(settings.Item(Service::GooglePlayGames)->Item(Field::AppId), "");
    EXPECT_THROW(settings.Item(Service::GooglePlayGames)->SetItem(Field::AppId, "1"), std::runtime_error);
    // A service without settings gives a null pointer, so callers have to check it before they ask
    // for a field.
    EXPECT_EQ(settings.Item(Service::Steam), nullptr);
    EXPECT_EQ(game.Logged("does not exist in the service settings"), 2);
}

TEST(CallbackProcessor, WhatIsQueuedMeanwhileOrBehindAFailureRunsInTheNextFrame) {
    Stage stage;
    stage.Add<CallbackProcessor>();
    std::string ran;
    // The queue is filled from another thread, and the join fixes the order before the first
    // frame. That frame runs "a", which puts "c" behind "b", and ends at the exception. The next
    // one runs the rest, "b" and then "c".
    std::thread([&] {
        CallbackProcessor::QueueCallback([&] { ran += "a", CallbackProcessor::QueueCallback([&] { ran += "c"; }); });
        CallbackProcessor::QueueCallback([] { throw std::runtime_error("on purpose"); });
        CallbackProcessor::QueueCallback([&] { ran += "b"; });
    }).join();
    stage.RunFrames();
    EXPECT_EQ(ran, "a");
    stage.RunFrames();
    EXPECT_EQ(ran, "abc");
}
