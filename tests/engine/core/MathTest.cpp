#include "engine/core/Math.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Math, SmoothDampingTakesTheSamePathAtEveryFrameRateAndNeverOvershoots) {
    auto follow = [](int framesPerSecond, float velocity) {
        float value = 0;
        for (int frame = 0; frame < framesPerSecond / 2; ++frame) {
            value = SmoothDamp(value, 10, velocity, .3f, 1.f / float(framesPerSecond));
            EXPECT_LE(value, 10);
        }
        return value;
    };
    EXPECT_NEAR(follow(30, 0), 8.45, .01);
    EXPECT_NEAR(follow(144, 0), follow(30, 0), .001);
    EXPECT_EQ(follow(60, 500), 10);

    float velocity = 0;
    EXPECT_GT(SmoothDampAngle(350, 10, velocity, .1f, .02f), 350);
}

TEST(Math, StepsTowardsAGoalTakeTheShortWayAndEndOnIt) {
    EXPECT_EQ(MoveTowards(1, -5, 2), -1);
    EXPECT_EQ(MoveTowards(glm::vec3(0), {0, 3, 4}, 9), glm::vec3(0, 3, 4));
    EXPECT_NEAR(ToEuler(RotateTowards(FromEuler({0, 350, 0}), FromEuler({0, 80, 0}), 30)).y, 20, .01);
    EXPECT_TRUE(AreEqual(RotateTowards(glm::vec3(0, 0, 2), {0, 0, -1}, 90), glm::vec3(2, 0, 0)));
    EXPECT_TRUE(AreEqual(FromToRotation({0, 1, 0}, {0, -1, 0}) * glm::vec3(0, 1, 0), glm::vec3(0, -1, 0)));
    EXPECT_EQ(PingPong(7, 3), 1);
    EXPECT_EQ(PingPong(-1, 3), 1);
}
