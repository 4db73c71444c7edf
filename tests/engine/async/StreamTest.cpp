#include "support/Stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {
struct Owner : Service {};
}  // namespace

TEST(Stream, OperatorsWorkInTheOrderOfTheChain) {
    Stage stage;
    Subject<int> numbers;
    auto& heard = stage.Record(numbers.Where([](int n) { return n > 0; }).DelayedOneFrame());
    for (int number : {1, 0, 2}) numbers.Publish(number);
    EXPECT_TRUE(heard.empty());
    stage.RunFrames();
    EXPECT_THAT(heard, ElementsAre(1, 2));
}

TEST(Stream, APropertyHandsOverItsValueAndThenOnlyDifferences) {
    Stage stage;
    Property<int> level(3);
    auto& heard = stage.Record(level);
    for (int value : {3, 4, 4, 3}) level.Set(value);
    EXPECT_THAT(heard, ElementsAre(3, 4, 3));
}

TEST(Stream, ASubscriptionEndsWithItsHandleOrOwnerAndAFailureStopsNobody) {
    Stage stage;
    Subject<> bell;
    std::string heard;
    auto& owner = stage.services.Create<Owner>();
    bell.Subscribe(On([] { throw std::runtime_error("deaf"); }));
    auto handle = bell.Subscribe(On([&] { heard += "h"; }));
    bell.Subscribe(On(&owner, [&] { heard += "o"; }));
    bell.Publish();
    handle.End();
    owner.DestroyNow();
    bell.Publish();
    EXPECT_EQ(heard, "ho");
    EXPECT_EQ(stage.Logged("deaf"), 2);
}

TEST(Stream, TicksFollowGameTimeWithoutDrift) {
    Stage stage;
    auto &seconds = stage.Record(Interval(0.25)), &frames = stage.Record(EveryFrame());
    stage.Run(0.24);
    EXPECT_TRUE(seconds.empty());
    stage.Run(9.76);
    stage.loop.clock.scale = 0;
    stage.Run(1);
    EXPECT_EQ(std::pair(seconds.size(), frames.size()), std::pair(40ul, 550ul));
}

TEST(Stream, TicksGoOnAfterAFilterHasFailed) {
    Stage stage;
    auto failsOnce = [](std::int64_t tick) { return tick == 1 ? throw std::runtime_error("on purpose") : true; };
    auto& ticks = stage.Record(engine::EveryFrame().Where(failsOnce));
    stage.RunFrames(3);
    EXPECT_THAT(ticks, testing::ElementsAre(0, 2));
}

TEST(CancelSource, CancelsWithItsLinksAndItsTimeLimitButNotTheOtherWayRound) {
    Stage stage;
    CancelSource parent, timed;
    CancelToken parentToken = parent.Token();
    { CancelSource shortLived{parentToken}; }
    EXPECT_FALSE(parentToken.IsCancelled());

    CancelSource linked{parentToken};
    CancelToken linkedToken = linked.Token(), timedToken = timed.Token();
    timed.CancelAfter(1);
    parent.Cancel();
    EXPECT_TRUE(linkedToken.IsCancelled());
    EXPECT_TRUE(CancelSource{parentToken}.Token().IsCancelled());

    stage.loop.clock.scale = 0;
    stage.Await(Cancellation(timedToken));
    EXPECT_NEAR(stage.loop.clock.real, 1, 0.05);
}

TEST(FrameLoop, RunsAheadOnlyWhileNothingIsUnderWay) {
    Stage stage;
    stage.Await(OnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(200)); }));
    EXPECT_LE(stage.loop.clock.real, 2 * Stage::FRAME);

    UnderWay request;
    DelayedOnPurpose delayedOnPurpose([] { return true; });
    Date before = Now();
    stage.Run(3600);
    EXPECT_EQ(Now() - before, std::chrono::hours(1));
}

TEST(FrameLoop, ALongFrameCountsInFullOnlyAsRealTime) {
    Stage stage;
    stage.loop.RunFrame(600);
    EXPECT_EQ(std::pair(stage.loop.clock.scaled, stage.loop.clock.real), std::pair(Clock::LONGEST_FRAME, 600.));
}

TEST(FrameLoop, AWaitForTheNextFrameNeverEndsInTheFrameInWhichItBegan) {
    Stage stage;
    stage.RunFrames();
    std::int64_t resumedIn = 0;
    stage.loop.onInputStates.Add(On([&] {
        if (Time().frame == 2) InNextFrame([&] { resumedIn = Time().frame; });
    }));
    stage.RunFrames(3);
    EXPECT_EQ(resumedIn, 3);
}
