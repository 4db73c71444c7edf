#include <malloc.h>

#include "InHangar.h"

namespace {
/// What must not grow while the game is played.
struct Endurance : InHangar {
    static constexpr double LONG_FRAME = 0.25;
    /// For tables that double now and then. The allocator's caches would count as used, too: CTest switches them off.
    static constexpr double SLACK_BYTES = 128 * 1024;

    void Pass(double seconds) {
        for (double left = seconds; left > 0; left -= LONG_FRAME) loop.RunFrameAhead(LONG_FRAME);
    }
    void ThroughTheLoadingScene() {
        Leave();
        for (const double end = loop.clock.real + 120; !HangarController::Instance; Pass(LONG_FRAME))
            if (loop.clock.real > end) throw std::runtime_error("the hangar does not come back");
        Pass(4);
    }
    /// When all that the start has set off is over, and without what the test itself has recorded.
    std::pair<std::size_t, double> ObjectsAndBytes() {
        Run(5);
        EXPECT_THAT(errors, testing::IsEmpty());
        log = std::vector<std::string>();
        server.ForgetReceived();
        return {engine::Object::LivingCount(), double(mallinfo2().uordblks)};
    }
};
}  // namespace

TEST_F(Endurance, AnHourInTheHangarLeavesNothingBehind) {
    Play("menu");
    const auto [objects, bytes] = ObjectsAndBytes();
    Pass(3600);
    EXPECT_THAT(ObjectsAndBytes(), testing::Pair(testing::Le(objects), testing::Le(bytes + SLACK_BYTES)));
}

TEST_F(Endurance, AHundredPassesThroughTheLoadingSceneLeaveNothingBehind) {
    Play("menu");
    ThroughTheLoadingScene();
    const auto [objects, bytes] = ObjectsAndBytes();
    for (int pass = 0; pass < 100; ++pass) ThroughTheLoadingScene();
    EXPECT_THAT(ObjectsAndBytes(), testing::Pair(testing::Le(objects), testing::Le(bytes + SLACK_BYTES)));
    Take("--until results --click btnOkMain");  // every return counts as one from a battle
    EXPECT_EQ(Page(), "MainMenu");
}
