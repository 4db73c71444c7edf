#include "realtime/objects/StreamLag.h"

#include <gtest/gtest.h>

using realtime::StreamLag;

namespace {
/// A player who sends 20 updates a second, watched at 60 frames a second.
struct UpdateLine {
    /// Each update takes `way` seconds, and every third one `extra` more, which holds up those behind it.
    void Run(double seconds, double way, double extra = 0) {
        for (const double end = now + seconds; now < end; now += 1. / 60) {
            for (; nextSent + way + (count % 3 ? 0 : extra) <= now; nextSent += .05, ++count)
                lag.OnUpdates(nextSent, now);
            lag.At(now);
        }
    }

    StreamLag lag;
    double now = 1000, nextSent = 1000;
    int count = 0;
};
}  // namespace

TEST(StreamLag, FollowsALineWithinSecondsAndForgivesAStutter) {
    UpdateLine line;
    line.Run(10, .1);
    EXPECT_NEAR(line.lag.At(line.now), .17, .03) << "the way, an interval and a frame";
    line.Run(1, 1.1);  // nothing comes for a second
    line.Run(5, .1);
    EXPECT_LT(line.lag.At(line.now), .25) << "less than any copy's shortest lag";

    line.Run(5, .3, .2);
    EXPECT_NEAR(line.lag.At(line.now), .56, .04);
    line.Run(90, .1);
    EXPECT_LT(line.lag.At(line.now), .2);
    line.Run(30, 3);
    EXPECT_LE(line.lag.At(line.now), .8) << "older updates are forgotten";
}
