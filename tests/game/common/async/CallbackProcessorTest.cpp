/*
 * Checks in which frame callbacks run that another thread has queued.
 */
#include "game/common/async/CallbackProcessor.h"

#include "support/Stage.h"

TEST(CallbackProcessor, WhatIsQueuedMeanwhileOrBehindAFailureRunsInTheNextFrame) {
    Stage stage;
    stage.Add<CallbackProcessor>();
    std::string ran;
    std::thread([&] {
        CallbackProcessor::QueueCallback([&] { ran += "a", CallbackProcessor::QueueCallback([&] { ran += "c"; }); });
        CallbackProcessor::QueueCallback([] { throw std::runtime_error("on purpose"); });
        CallbackProcessor::QueueCallback([&] { ran += "b"; });
    }).join();
    stage.RunFrames();
    // The failure ends the first frame after a. By then c has been queued behind b, so the next
    // frame adds b, then c.
    EXPECT_EQ(ran, "a");
    stage.RunFrames();
    EXPECT_EQ(ran, "abc");
}
