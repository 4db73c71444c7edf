#include "support/Stage.h"

namespace {
struct Reader : engine::Service {
    engine::Flow Read(int number) {
        auto thread = std::this_thread::get_id();
        auto text = co_await engine::OnWorker([number, thread] {
            if (number == 7) throw std::runtime_error("seven");
            return std::make_unique<std::string>(std::this_thread::get_id() == thread ? "same"
                                                                                      : std::to_string(number));
        });
        read.insert(*text);
        EXPECT_EQ(std::this_thread::get_id(), thread);
    }
    std::set<std::string> read;
};
}  // namespace

TEST(Worker, ComputesElsewhereAndComesBack) {
    Stage stage;
    auto& reader = stage.services.Create<Reader>();
    for (int i = 0; i < 100; ++i) reader.Read(i);
    while (reader.read.size() + stage.log.size() < 100) stage.loop.RunFrame(0.02);
    EXPECT_FALSE(reader.read.contains("same"));
    EXPECT_EQ(stage.log, std::vector<std::string>{"Reader::Read: seven"});
    reader.Read(1);  // nobody waits for its end
}

TEST(Worker, MayBeginAtTheVeryEnd) {
    const auto wasAccepted = std::make_shared<bool>(false);
    {
        Stage stage;
        [](std::shared_ptr<bool> accepted) -> engine::Flow {
            engine::Finally save([&] {
                static_cast<void>(engine::OnWorker([accepted] {
                    std::this_thread::sleep_for(std::chrono::milliseconds(10));
                    return 0;
                }));
                *accepted = true;
            });
            co_await engine::NextFrame();
        }(wasAccepted);
        EXPECT_FALSE(*wasAccepted);
    }
    EXPECT_TRUE(*wasAccepted);
    EXPECT_EQ(wasAccepted.use_count(), 1) << "the work outlives the engine";
}
