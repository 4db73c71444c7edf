/*
 * Samples the target's position at a fixed interval and hands the marks out as text. The target
 * must be set before Enable, which starts the recording flow.
 */
#include "game/features/battle/core/MoveStatistic.h"

#include "realtime/Client.h"

namespace {
constexpr std::size_t MARKS_OF_A_BATTLE = 256;
}

void MoveStatistic::Enable() {
    if (!_statisticTarget) return engine::LogError("Не установлена цель статистики! Статистика отключена");
    // Ends a flow that is still running; otherwise a second Enable would leave two flows adding
    // marks.
    _recording.Cancel();
    _marksList.clear();
    _marksList.reserve(MARKS_OF_A_BATTLE);
    _isEnabled = true;
    _recording.CancelWith(engine::CancelToken(*_statisticTarget));
    Record(_recording.Token());
}

void MoveStatistic::StopRecording() {
    _isEnabled = false;
    _recording.Cancel();
}

engine::Flow MoveStatistic::Record(engine::CancelToken) {
    const float interval = _interval;
    while (true) {
        co_await engine::Seconds(interval);
        if (!_statisticTarget) engine::LogError("Statistic target == null!");
        else if (_markCondition()) MarkPosition(_statisticTarget->WorldPosition(), _client->Time());
    }
}

std::string MoveStatistic::TakeMarks() {
    std::string text;
    // Two marks give "[[1.5,0.5,2.5,10.5],[3.5,0.5,4.5,20.5]]", and none give "[]". Marks that
    // were taken are cleared, so the next call returns only newer ones.
    for (const auto& [at, timestamp] : _marksList)
        text += fmt::format("{}[{},{},{},{}]", text.empty() ? "" : ",", at.x, at.y, at.z, timestamp);
    _marksList.clear();
    return "[" + text + "]";
}
