#include "game/state/project/NovaruTimer.h"

#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/config/GameData.h"
#include "support/Game.h"

namespace {

struct NovaruTimerTest : testing::Test {
    static constexpr std::int64_t NOW = 1'800'000'000;

    NovaruTimerTest() {
        game.Until("options");
        JumpTo(NOW);
    }
    /// Sets the clock and runs up to the timer's next tick.
    void JumpTo(std::int64_t time) {
        GameData::TakeServerTime(time);
        game.Get<GameData>().StartClock();
        game.RunUntil([&, before = ticks.size()] { return ticks.size() > before; });
    }
    NovaruTimer::Handler Ring(char name) {
        return engine::On([this, name] { rung += name; });
    }

    Game game;
    const std::vector<Novaru::Global::Messages::HangarTimerTickMessage>& ticks =
        game.Heard<Novaru::Global::Messages::HangarTimerTickMessage>();
    NovaruTimer& timer = *NovaruTimer::Instance;
    std::string rung;
};

}  // namespace

TEST_F(NovaruTimerTest, TicksEverySecondAndRingsOnceWhenTheTimeHasCome) {
    const auto alarm = Ring('a');
    timer.Subscribe(NOW + 5, alarm);
    timer.Subscribe(NOW + 5, alarm);
    timer.Subscribe(NOW + 5 - 31'536'000, Ring('b'), true);
    timer.Subscribe(ticks.back().LastTickInt, Ring('x'));
    const std::size_t ticksBefore = ticks.size();

    game.Run(3.5);
    EXPECT_EQ(rung, "");
    game.Run(7);
    EXPECT_EQ(rung, "ab");
    EXPECT_EQ(ticks.size() - ticksBefore, 10);
    EXPECT_NEAR(ticks.back().LastTickInt, NOW + 10, 1);
    EXPECT_EQ(game.Logged("Ignore second subscribe to Timer!"), 1);
    EXPECT_EQ(game.Logged("Can't Subscribe on passed time"), 1);
}

TEST_F(NovaruTimerTest, MissedTimesRingInOrderAndAFailureStopsNobody) {
    const auto sameTime = Ring('b'), laterTime = Ring('x');
    timer.Subscribe(NOW + 30, Ring('c'));
    timer.Subscribe(NOW + 20, laterTime);
    timer.Subscribe(NOW + 10, engine::On([&] {
                        rung += 'a';
                        timer.Unsubscribe(NOW + 10, sameTime);
                        timer.Unsubscribe(NOW + 20, laterTime);
                        throw std::runtime_error("broken bell");
                    }));
    timer.Subscribe(NOW + 10, sameTime);

    JumpTo(NOW + 100);
    game.Run(3);
    EXPECT_EQ(rung, "abc");
    EXPECT_EQ(game.Logged("broken bell"), 1);
}

TEST_F(NovaruTimerTest, UnsubscribingFromAllTimesSparesLaterRegistrations) {
    const auto alarm = Ring('a');
    timer.Subscribe(NOW + 10, alarm);
    timer.Subscribe(NOW + 10, Ring('b'));
    timer.Subscribe(NOW + 20, alarm);
    timer.Unsubscribe(alarm);
    timer.Subscribe(NOW + 20, alarm);
    timer.Subscribe(NOW + 30, alarm);

    game.Run(35);
    EXPECT_EQ(rung, "baa");
    EXPECT_EQ(game.Logged("Ignore second subscribe"), 0);
}
