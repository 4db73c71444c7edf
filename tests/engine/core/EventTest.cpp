#include <malloc.h>

#include "support/Stage.h"

namespace {
struct Listener : engine::Service {
    void Add() { event->Add(engine::On<&Listener::Last>(this)); }
    void Leave(int) { left.End(); }
    void Fail() { throw std::runtime_error("on purpose"); }
    void Text(int number, const std::string& text) { heard += fmt::format("{}{} ", number, text); }
    void Last() { heard += "last "; }
    engine::Event<int, const std::string&>* event = nullptr;
    engine::Subscription left;
    std::string heard;
};
}  // namespace

TEST(Event, CallsThoseWhoListenedWhenItWasRaised) {
    Stage stage;
    auto &first = stage.services.Create<Listener>(), &second = stage.services.Create<Listener>();
    engine::Event<int, const std::string&> event;
    first.event = &event;
    event.Add(engine::On<&Listener::Add>(&first));
    event.Add(engine::On<&Listener::Leave>(&first));
    event.Add(engine::On<&Listener::Fail>(&first));
    event.Add(engine::On<&Listener::Text>(&first));
    first.left = event.Add(engine::On<&Listener::Text>(&first));
    event.AddOnce(engine::On<&Listener::Text>(&second));
    event.AddOnce(engine::On<&Listener::Text>(&second));
    event.Raise(1, "a");
    EXPECT_EQ(stage.log.size(), 1u);
    EXPECT_TRUE(stage.log[0].ends_with("Listener::Fail: on purpose"));
    EXPECT_EQ(first.heard, "1a ");
    second.DestroyNow();
    event.Raise(2, "b");
    EXPECT_EQ(first.heard, "1a 2b last ");
    EXPECT_EQ(second.heard, "1a ");
}

TEST(Event, ForgetsTheDeadAlsoWhenNobodyRaisesIt) {
    Stage stage;
    engine::Event<> event;
    auto before = mallinfo2().uordblks;
    for (int i = 0; i < 2'000; ++i) {
        auto& listener = stage.services.Create<Listener>();
        event.Add(engine::On<&Listener::Last>(&listener));
        listener.DestroyNow();
        stage.loop.RunFrame(0);
    }
    EXPECT_LT(mallinfo2().uordblks, before + 10'000);
}

TEST(Log, StandsATargetThatLogs) {
    std::vector<std::string> heard;
    engine::LogTarget again([&](std::string_view line, engine::Severity) {
        heard.emplace_back(line);
        engine::LogError("again: {}", line);
    });
    testing::internal::CaptureStderr();
    engine::LogError("once");
    engine::LogError("twice");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "again: once\nagain: twice\n");
    EXPECT_EQ(heard, (std::vector<std::string>{"once", "twice"}));
}

TEST(DelayedCalls, ComeInTimeUntilStoppedOrDestroyed) {
    Stage stage;
    auto& bell = stage.services.Create<Listener>();
    engine::CallLater(engine::On<&Listener::Last>(&stage.services.Create<Listener>()),
                      std::nan(""));  // in nobody's way
    engine::CallLater(engine::On<&Listener::Last>(&bell), 0.1);
    engine::CallRepeatedly(engine::On<&Listener::Fail>(&bell), 0, 0.05);
    stage.Run(0.1);
    EXPECT_EQ(bell.heard, "last ");
    EXPECT_EQ(engine::Callback<>(engine::On<&Listener::Last>(&bell)).Name(), "Last");
    EXPECT_EQ(stage.log.size(), 3u);
    engine::StopCalling(engine::On<&Listener::Fail>(&bell));
    engine::CallLater(engine::On<&Listener::Fail>(&bell), 0.1);
    bell.DestroyNow();
    stage.Run(0.2);
    EXPECT_EQ(stage.log.size(), 3u);
}
