/*
 * Checks who receives a message, in what order, and what happens when listeners fail, leave or
 * join meanwhile. Listeners come in two kinds: subscribers of the broker itself and observers
 * behind Receive. In the fixture each listener made by Note adds its letter to heard, and Publish
 * returns the letters of one message, so a short text shows the order of the calls. The last test
 * uses the brokers of a whole game instead.
 */
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "support/Game.h"

using namespace engine;
using namespace testing;
using namespace Novaru::Exchange;
using namespace Novaru::Global::Messages;

namespace {

struct Garage : Service {
    void OnUnitBought(const UnitBoughtMessage& message) { units.push_back(message.UnitId); }
    std::vector<int> units;
};

struct MessageBroker : Test, Stage {
    // The list names the messages that the broker logs.
    MessageBrokerGlobal& broker = services.Create<MessageBrokerGlobal>(std::vector<std::string>{"UnitSelectedMessage"});
    std::string heard;

    auto Note(char who) {
        return On([this, who] { heard += who; });
    }
    std::string Publish() {
        broker.Publish(UnitBoughtMessage{1});
        // Empties heard as well, so the next Publish shows only its own calls.
        return std::exchange(heard, "");
    }
};

TEST_F(MessageBroker, CallsSubscribersNewestFirstThenObserversAndAFailureStopsNobody) {
    broker.Receive<UnitBoughtMessage>().Subscribe(On([] { throw std::runtime_error("observer broke"); }));
    broker.Receive<UnitBoughtMessage>().Subscribe(Note('x'));
    broker.Subscribe<UnitBoughtMessage>(Note('a'));
    broker.Subscribe<UnitBoughtMessage>(On([] { throw std::runtime_error("subscriber broke"); }));
    broker.Subscribe<UnitBoughtMessage>(Note('c'));
    broker.Receive<UnitBoughtMessage>().Subscribe(Note('y'));
    broker.Subscribe<UnitInstalledMessage>(Note('!'));

    // Subscribers run from the newest, c, past the failing one to a. Observers follow in the order
    // they came: the failing one, x, y. The ! listens to another type.
    EXPECT_EQ(Publish(), "caxy");
    EXPECT_THAT(errors, ElementsAre("Exception in reaction on UnitBoughtMessage: subscriber broke",
                                    HasSubstr("observer broke")));
}

TEST_F(MessageBroker, BearsSubscribersThatComeAndGoDuringADelivery) {
    broker.Subscribe<UnitBoughtMessage>(Note('a'));
    const auto notYetCalled = broker.Subscribe<UnitBoughtMessage>(Note('b'));
    // Declared ahead of its subscription, because the callback captures it by reference to end
    // that very subscription.
    MessageBrokerCommon::Handle own;
    own = broker.Subscribe<UnitBoughtMessage>(On([&] {
        own.Dispose();
        notYetCalled.Dispose();
        broker.Subscribe<UnitBoughtMessage>(Note('n'));
        heard += 'c';
    }));

    // As the newest, c runs first. It removes itself and b, which is therefore skipped, and adds
    // n, which has to wait for the next message.
    EXPECT_EQ(Publish(), "ca");
    EXPECT_EQ(Publish(), "na");
}

TEST_F(MessageBroker, FinishesAnInnerMessageBeforeTheOuterGoesOn) {
    broker.Receive<UnitBoughtMessage>().Subscribe(On([&] { broker.Publish<UnitShopFilledMessage>(); }));
    broker.Receive<UnitBoughtMessage>().Subscribe(Note('o'));
    broker.Receive<UnitShopFilledMessage>().Subscribe(Note('i'));
    // The inner message is sent from within the first observer of the outer one, so i is heard
    // before o, the second.
    EXPECT_EQ(Publish(), "io");
}

TEST_F(MessageBroker, WarnsOfADoubleSubscriptionKeepsBothAndDropsThemWithTheirTarget) {
    Garage& garage = services.Create<Garage>();
    broker.Subscribe<UnitBoughtMessage>(On<&Garage::OnUnitBought>(&garage));
    broker.Subscribe<UnitBoughtMessage>(On<&Garage::OnUnitBought>(&garage));
    EXPECT_THAT(errors, ElementsAre(MatchesRegex(
                            "ATTENTION! Dublicate subscription Novaru::Global::Messages::UnitBoughtMessage to "
                            ".*Garage.OnUnitBought. May be it's incorrect behaviour\\?")));

    // The double subscription delivers 7 twice. The 8 reaches nobody, though neither subscription
    // was disposed of: they end with the garage.
    broker.Publish(UnitBoughtMessage{7});
    garage.DestroyNow();
    broker.Publish(UnitBoughtMessage{8});
    EXPECT_THAT(garage.units, ElementsAre(7, 7));
}

TEST_F(MessageBroker, LogsOnlyTheListedMessagesAndUnsubscribesOnce) {
    const auto handle = broker.Subscribe<UnitSelectedMessage>(Note('a'));
    broker.Publish(UnitSelectedMessage{1});
    broker.Publish(UnitBoughtMessage{1});
    handle.Dispose();
    handle.Dispose();
    // UnitBoughtMessage is missing here as it is not in the broker's list, and the second Dispose
    // adds no line.
    EXPECT_THAT(log, ElementsAre("Message UnitSelectedMessage send!", "Message UnitSelectedMessage UNSUBSCRIBE"));
}

TEST_F(MessageBroker, GoesByTheStaticTypeExceptToSubscribersOfNetworkMessages) {
    struct Base {
        // A virtual function is what allows the real type behind a Base to be told at run time.
        virtual ~Base() = default;
    };
    struct Local : Base {};
    struct Remote : Novaru::GameSession::Network::Abstractions::IMessageNetwork, Base {
        Json::List Serialize() const override { return {mark}; }
        void Deserialize(const Json::List& fields) override { mark = fields.at(0).AsString(); }
        std::string mark = "r";
    };
    broker.Subscribe<Base>(Note('b'));
    broker.Subscribe<Local>(Note('l'));
    broker.Subscribe<Remote>(On([&](const Remote& message) { heard += message.mark; }));
    broker.Receive<Base>().Subscribe(Note('o'));

    broker.Publish<Base>(Local());
    broker.Publish<Base>(Remote());
    // Local, sent as a Base, reaches b and o. Remote is a network message, so its own subscriber
    // is called instead of b, while the observers still go by Base and add o: "bo", then "ro".
    EXPECT_EQ(heard, "boro");
}

TEST(MessageBrokers, OfTheGameAndOfTheHangarAreApartAndKeepNoHistory) {
    Game game;
    // Sent before anyone listens, this message has to be missing from both lists below.
    game.Get<IMessageBrokerHangar>().Publish(VoiceRequiredMessage{1});
    const auto& inHangar = game.Record(game.Get<IMessageBrokerHangar>().Receive<VoiceRequiredMessage>());
    const auto& anywhere = game.Heard<VoiceRequiredMessage>();

    game.Get<IMessageBrokerGlobal>().Publish(VoiceRequiredMessage{2});
    game.Get<IMessageBrokerHangar>().Publish(VoiceRequiredMessage{3});
    EXPECT_THAT(inHangar, ElementsAre(FieldsAre(3)));
    // Heard collects from both brokers, so it also has the 3 that was sent in the hangar.
    EXPECT_THAT(anywhere, ElementsAre(FieldsAre(2), FieldsAre(3)));
}

}  // namespace
