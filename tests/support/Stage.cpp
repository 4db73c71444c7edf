#include "support/Stage.h"

#include "engine/async/Idle.h"
#include "game/composition/steps/Player.h"

namespace {
constexpr std::string_view THE_SAME_ON_EVERY_DESK = R"({
    "browser": "",
    "device": {"locale": "", "formatLocale": "", "memoryMB": 8192, "processorCount": 8, "processorFrequency": 2500,
               "reachability": "LocalNetwork"}
})";

void ThrowIfSceneWasRefused(const std::vector<std::string>& errors) {
    for (const std::string& line : errors | std::views::reverse)
        if (steps::Player::IsSceneRefusal(line)) throw std::runtime_error(line);
}
}  // namespace

LogRecord::~LogRecord() {
    constexpr std::size_t MOST = 60;
    if (!testing::Test::HasFailure() && !std::uncaught_exceptions()) return;
    for (std::size_t i = log.size() - std::min(log.size(), MOST); i < log.size(); ++i)
        fmt::print("log: {:.400}\n", log[i]);
}

int LogRecord::Logged(std::string_view text) const {
    return int(std::ranges::count_if(log, [&](auto& line) { return line.contains(text); }));
}

Stage::Stage(const engine::Path& dataFolder) : Runtime(dataFolder.empty() ? path : dataFolder) {
    using namespace std::chrono_literals;
    resources.LayOver(engine::Resources::FindFolder().parent_path() / "tests/data");
    settings.LayOver(engine::Json::Parse(THE_SAME_ON_EVERY_DESK));
    random.Seed(1);
    engine::SetNow(std::chrono::sys_days(2026y / 6 / 15) + 12h);
}

engine::Container& Stage::Started() {
    services.Start();
    return scenes.Services();
}

engine::SceneObject& Stage::Find(std::string_view name) {
    Started();
    auto* found = scenes.Find(name);
    if (!found) engine::ThrowMissing(fmt::format("active object {}", name));
    return *found;
}

void Stage::Press(int finger, const glm::vec2& point) {
    auto& interface = Get<ui::Interface>();
    const auto isReady = [&] {
        const ui::TouchItem* item = interface.Find(point);
        return !item || interface.IsMeant(*item, ui::Hand::NextPress(), point);
    };
    RunUntil(isReady);
    interface.Press(finger, point);
}

void Stage::Swipe(const engine::SceneObject& object, const glm::vec2& by) {
    auto& interface = Get<ui::Interface>();
    glm::vec2 start = object.WorldPosition();
    Press(0, start);
    for (int i = 1; i <= 10 && by != glm::vec2(0); ++i) {
        interface.Move(0, start + by * (float(i) / 10));
        RunFrames();
    }
    interface.Release(0);
}

void Stage::RunFrames(int count) {
    Started();
    for (int i = 0; i < count; ++i) loop.RunFrameAhead(FRAME);
}

void Stage::RunUntil(const std::function<bool()>& condition, double seconds) {
    Started();
    const std::int64_t firstFrame = loop.clock.frame;
    for (double end = loop.clock.real + seconds; !condition(); RunFrames()) {
        // Workers log, too, so the record is read only when none is at work.
        if (loop.clock.frame > firstFrame && scenes.ActiveName().empty() && engine::IsIdle())
            ThrowIfSceneWasRefused(errors);
        if (loop.clock.real >= end) throw std::runtime_error(fmt::format("it is not so after {} seconds", seconds));
    }
}
