/*
 * Runs the watchdog over named operations on a bare stage, without a hangar. Operations are
 * started and ended by name while the clock advances, and the log and the status text show what
 * the watchdog made of them. It is bound to the fixture and runs its first frames in SetUp, so
 * monitoring is already on when a test begins.
 */
#include "game/features/hangar/lobby/HangarCrashPrevention.h"

#include "support/Stage.h"

using testing::MatchesRegex;

namespace {
struct Watchdog : testing::Test, Stage {
    using Stage::Run;
    void SetUp() override { RunFrames(); }
    HangarCrashPrevention& watchdog = Add<HangarCrashPrevention>();
};
}  // namespace

TEST_F(Watchdog, HelpsAStuckOperationThreeTimesAndGivesItUp) {
    watchdog.StartMonitoring();
    for (const char* name : {HangarCrashPrevention::SHOP_LOAD, "Nap", "Quick"}) watchdog.StartOperation(name);
    Run(29.5);
    // Ends just short of the 30 seconds from which an operation counts as stuck, so it completes
    // without a warning.
    watchdog.EndOperation("Quick");
    EXPECT_THAT(log.back(), MatchesRegex(".*Operation completed: Quick \\(Duration: 29\\.[0-9]{2}s\\)"));
    EXPECT_EQ(Logged("Operation stuck"), 0);

    Run(10);
    // Three reports come with an attempt to help and the fourth with giving up, which is why there
    // are four reports but three recoveries.
    EXPECT_EQ(Logged("Operation stuck: ShopManager_Load"), 4);
    EXPECT_EQ(Logged("ShopManager loading stuck, attempting recovery..."), 3);
    EXPECT_EQ(Logged("Unknown stuck operation: Nap"), 3);
    EXPECT_EQ(Logged("Operation failed after 3 attempts: "), 2);
    watchdog.EndOperation("Nap");
    EXPECT_EQ(Logged("Operation completed: Nap"), 1);
    // Nobody ended the shop operation, yet the list is empty, so giving up removes an operation as
    // well.
    EXPECT_EQ(watchdog.GetOperationsStatus(), "[HangarCrashPrevention] Operations Status:\n");
}

TEST_F(Watchdog, AnOperationThatStartsAgainBeginsAnew) {
    watchdog.StartOperation("Nap");
    Run(31.5);
    EXPECT_THAT(watchdog.GetOperationsStatus(), MatchesRegex(".*\n  Nap: 31\\.[0-9]{2}s \\(Retries: [12]\\)\n"));
    // Starting under a name already in use resets both the duration and the retries, instead of
    // carrying the old ones on.
    watchdog.StartOperation("Nap");
    EXPECT_THAT(watchdog.GetOperationsStatus(), MatchesRegex(".*\n  Nap: 0\\.[0-9]{2}s \\(Retries: 0\\)\n"));

    watchdog.StopMonitoring();
    // Once monitoring has stopped, a start is ignored altogether: even after a minute the log has
    // not grown by a line.
    watchdog.StartOperation("Late");
    const std::size_t lines = log.size();
    Run(60);
    EXPECT_EQ(std::pair(log.size(), Logged("Late")), std::pair(lines, 0));
}

TEST_F(Watchdog, TakesNoNewDateForALongWait) {
    watchdog.StartOperation(HangarCrashPrevention::SHOP_LOAD);
    // Only the date jumps by 20 hours while the game runs two seconds, so durations must not be
    // taken from the date.
    engine::SetNow(engine::Now() + std::chrono::hours(20));
    Run(2);
    EXPECT_EQ(Logged("Operation stuck"), 0);
}

TEST_F(Watchdog, ASecondOneGoesAndLeavesTheFirst) {
    Load("second: HangarCrashPrevention");
    RunFrames(2);
    EXPECT_FALSE(scenes.Find("second"));
    EXPECT_TRUE(HangarCrashPrevention::Instance.Get() == &watchdog && watchdog.IsMonitoring());
    EXPECT_EQ(Logged("Monitoring started"), 1);

    EXPECT_FALSE(HangarCrashPrevention::AreCriticalComponentsReady(nullptr));
    EXPECT_EQ(Logged(".Instance is null"), 4);
}
