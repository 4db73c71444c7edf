/*
 * Subscribes three handlers to one event and reads the order of their calls from a string of
 * letters. Lower priorities run first, and equal ones in the order of subscribing. A handler's
 * then lets a test cancel, throw or change the subscriptions in the middle of a send.
 */
#include "game/features/events/Dispatcher.h"

#include <gtest/gtest.h>

#include "support/Stage.h"

using engine::On;

namespace {

constexpr EventId EVENT = EventId::GoldAcquired;

/// Writes its letter into a shared record when it is called, then does what the test has told it.
struct Handler : engine::Service {
    Handler(std::string& calls, char letter) : calls(calls), letter(letter) {}
    void Hear(const EventInfo_I& payload) {
        calls += letter;
        if (then) then(payload);
    }
    void Subscribe(int priority = 3) { Dispatcher::Subscribe(EVENT, On<&Handler::Hear>(this), priority); }
    void Unsubscribe() { Dispatcher::Unsubscribe(EVENT, On<&Handler::Hear>(this)); }

    std::string& calls;
    char letter;
    std::function<void(const EventInfo&)> then;
};

struct EventBus : testing::Test, Stage {
    std::string Send() {
        Dispatcher::Send(EVENT, EventInfo_I(1));
        // Empties the record, so each send is judged by its own letters.
        return std::exchange(calls, {});
    }

    std::string calls;
    Handler &a = services.Create<Handler>(calls, 'a'), &b = services.Create<Handler>(calls, 'b'),
            &c = services.Create<Handler>(calls, 'c');
};

TEST_F(EventBus, HandlersRunByPriorityUntilOneCancels) {
    a.Subscribe(4);
    b.Subscribe();
    b.Subscribe();
    c.Subscribe(0);
    c.Subscribe(5);
    // Priority 0 comes first, b is called once for each of its two subscriptions, and a follows at
    // 4. Priority 5 is refused and logged, so c is heard once.
    EXPECT_EQ(Send(), "cbba");
    EXPECT_EQ(Logged("incorrect subscribe priority (5!"), 1);
    // Takes away one of b's two subscriptions, not both.
    b.Unsubscribe();
    EXPECT_EQ(Send(), "cba");
    c.then = [](const EventInfo& payload) { payload.CancelForNextPriority(); };
    EXPECT_EQ(Send(), "c");
    // A destroyed handler drops out without unsubscribing.
    c.DestroyNow();
    EXPECT_EQ(Send(), "ba");
}

TEST_F(EventBus, TheListMayChangeWhileItIsWalked) {
    a.Subscribe();
    b.Subscribe();
    a.then = [this](const EventInfo&) {
        a.Unsubscribe();
        c.Subscribe(4);
    };
    // The handler c joins during the walk at a later priority and is still reached in the same
    // send, while a's removal does not make the walk skip b.
    EXPECT_EQ(Send(), "abc");
    b.then = [this](const EventInfo&) { a.Subscribe(); };
    a.then = {};
    // Now b puts a back at its own priority, behind itself and before c at 4.
    EXPECT_EQ(Send(), "bac");
}

TEST_F(EventBus, AFailingHandlerStopsNobody) {
    a.Subscribe();
    b.Subscribe();
    a.then = [](const EventInfo&) { throw std::runtime_error("jammed"); };
    EXPECT_EQ(Send(), "ab");
    EXPECT_EQ(Logged("Dispatcher event exception (GoldAcquired).\njammed"), 1);
}

}  // namespace
