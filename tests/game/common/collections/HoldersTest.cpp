/*
 * Checks values that report their changes, an awaitable result that is also the return type of
 * coroutines, and a scene singleton that finds a successor for a lost instance. The result is
 * first completed by hand with plain callbacks, then through chained coroutines. Tests that need
 * frames or scene objects make a Stage first.
 */
#include "game/common/async/AwaitableExtension.h"
#include "game/common/collections/CachedValue.h"
#include "game/common/scene/SceneSingleton.h"
#include "support/Stage.h"

using namespace testing;

struct Pool : SceneSingleton<Pool> {
    void Init() override { ++inits; }
    int inits = 0;
};
COMPONENT(SceneSingleton<Pool>);
COMPONENT(Pool);

namespace {

TEST(CachedValue, ReportsItsFirstSetAndEveryDifference) {
    CachedValue<std::string> text;
    // The first set counts as an update even though the new text equals a fresh std::string.
    EXPECT_TRUE(text.SetAndCheckValueUpdated(""));
    EXPECT_FALSE(text.SetAndCheckValueUpdated(""));
    EXPECT_TRUE(text.SetAndCheckValueUpdated("other"));
}

TEST(CachedValue, OfAFrameIsUpdatedOnlyInThatFrame) {
    Stage stage;
    CachedValueFrame<int> value = 1;
    stage.RunFrames();
    // The initial 1, by now a frame old, is no update; passing 2 in this frame is one.
    EXPECT_FALSE(value.IsUpdated());
    EXPECT_EQ(value.GetUpdatedValue(2), 2);
    EXPECT_TRUE(value.IsUpdated());
}

TEST(AwaitableExtension, CompletesOnceAndRunsOnlyItsLastContinuation) {
    AwaitableExtension<int> result;
    std::string calls;
    result.OnCompleted([&] { calls += "replaced "; });
    result.OnCompleted([&] { calls += "before "; });
    EXPECT_THAT([&] { result.GetResult(); }, ThrowsMessage<std::logic_error>("Not completed"));

    result.SetResult(1);
    EXPECT_THAT([&] { result.SetResult(2); }, ThrowsMessage<std::logic_error>("Already completed"));
    EXPECT_EQ(result.GetResult(), 1);
    // On a completed result a continuation runs at once, and the late exception below does not run
    // it again.
    result.OnCompleted([&] { calls += "after"; });
    // Unlike a second SetResult, a late exception is accepted and takes the place of the result.
    result.SetException(std::make_exception_ptr(std::runtime_error("late")));
    EXPECT_EQ(calls, "before after");
    EXPECT_THROW(result.GetResult(), std::runtime_error);
}

AwaitableExtension<int> Doubled(AwaitableExtension<int> number, engine::CancelToken = {}) {
    co_return 2 * co_await number;
}

TEST(AwaitableExtension, CoroutinesGoOnInsideTheCompletingCall) {
    Stage stage;
    AwaitableExtension<int> number, failing, tooLate;
    engine::CancelSource source;
    const auto chain = Doubled(Doubled(number)), failed = Doubled(failing),
               cancelled = Doubled(tooLate, source.Token());
    EXPECT_FALSE(chain.IsCompleted());

    // No frame runs before the checks, so 3 has to become 6 and then 12 within this call.
    number.SetResult(3);
    failing.SetException(std::make_exception_ptr(std::runtime_error("why")));
    // The cancellation comes first, so the 1 set afterwards no longer counts.
    source.Cancel();
    tooLate.SetResult(1);
    EXPECT_EQ(chain.GetResult(), 12);
    EXPECT_THROW(failed.GetResult(), std::runtime_error);
    EXPECT_THROW(cancelled.GetResult(), engine::Cancelled);
}

TEST(SceneSingleton, IsTheFirstToWakeThenAnotherThenATemporaryOne) {
    Stage stage;
    Pool& first = stage.Add<Pool>();
    Pool& second = stage.Add<Pool>();
    EXPECT_EQ(Pool::instance(), &first);
    // Of two pools only the current one is initialised; the second has its turn when it takes
    // over.
    EXPECT_EQ(first.inits + second.inits, 1);

    first.DestroyNow();
    EXPECT_EQ(Pool::instance(), &second);
    EXPECT_EQ(second.inits, 1);

    second.DestroyNow();
    EXPECT_EQ(Pool::instance()->Name(), "Temp Instance of Pool");
    // The temporary pool counts two calls of Init where the added ones count one, so Init has to
    // bear repetition.
    EXPECT_EQ(Pool::instance()->inits, 2);
    EXPECT_THAT(stage.log, ElementsAre("No instance of Pool, a temporary one is created."));
}

}  // namespace
