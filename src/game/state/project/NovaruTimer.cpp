/*
 * Keeps handlers in a map sorted by due time and rings them from a tick that repeats every second.
 * Each tick updates `_lastTime`, publishes it as a message, then takes the due entries off the
 * front of the map, earliest first. Subscribing checks against the same `_lastTime`, so what is
 * registered always lies after the last tick. Removing by time acts at once, while removing by
 * handler alone only marks entries and sweeps them out a frame later.
 */
#include "game/state/project/NovaruTimer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/project/ProjectData.h"

using namespace Novaru::Global::Messages;
using namespace Novaru::ProjectLayer;

COMPONENT(NovaruTimer, _showLogs);

namespace {

std::string DateText(double time) {
    return engine::FormatDate(ProjectData::UnixTimeStampToDateTime({time}), "MM/dd/yyyy HH:mm:ss");
}

}  // namespace

void NovaruTimer::CheckInstance() {
    if (!Instance) Instance = this;
}

void NovaruTimer::OnWake() {
    CheckInstance();
    engine::CallRepeatedly(engine::On<&NovaruTimer::OnTimerTick>(this), 0, 1);
}

void NovaruTimer::Subscribe(std::int64_t timeToRing, const Handler& handler, bool timeToRingIsServerBuggedTime) {
    // Moves a stamp that counts from 1971 to Unix time: 1,000 becomes 31,537,000.
    if (timeToRingIsServerBuggedTime)
        timeToRing = engine::ToInt<std::int64_t>(double(timeToRing) + Project::TIME_BUGFIX_1970_SECONDS);
    if (timeToRing <= _lastTime) return engine::LogError("Can't Subscribe on passed time {0}!", timeToRing);

    std::vector<Registration>& registrations = _handlersByTime[timeToRing];
    auto earlier = std::ranges::find(registrations, handler, &Registration::handler);
    // A handler marked as leaving may come back before the sweep. Its old entry is replaced by an
    // unmarked one, which the sweep then spares.
    if (earlier != registrations.end()) {
        if (!earlier->isLeaving) return engine::LogWarning("Ignore second subscribe to Timer!");
        registrations.erase(earlier);
    }
    if (_showLogs) engine::LogInfo("Timer Subscribe on time {0}", DateText(timeToRing));
    registrations.push_back({handler});
}

void NovaruTimer::Unsubscribe(std::int64_t timeToRing, const Handler& handler) {
    Remove(timeToRing, [&](const Registration& registration) { return registration.handler == handler; });
}

void NovaruTimer::Unsubscribe(const Handler& handler) {
    for (auto& [time, registrations] : _handlersByTime)
        for (Registration& registration : registrations)
            if (registration.handler == handler) registration.isLeaving = true;
    RemoveLeavingNextFrame();
}

engine::Flow NovaruTimer::RemoveLeavingNextFrame() {
    co_await engine::NextFrame();
    // Remove may erase the map entry, so the iterator moves on before the call.
    for (auto next = _handlersByTime.begin(); next != _handlersByTime.end();)
        Remove(next++->first, &Registration::isLeaving);
}

void NovaruTimer::Remove(std::int64_t time, const std::function<bool(const Registration&)>& isMeant) {
    auto found = _handlersByTime.find(time);
    if (found == _handlersByTime.end() || std::erase_if(found->second, isMeant) == 0) return;
    if (_showLogs) engine::LogInfo("Timer Unsubscribe on time {0}", DateText(time));
    if (found->second.empty()) _handlersByTime.erase(found);
}

void NovaruTimer::OnTimerTick() {
    const double now = ProjectData::CorrectedCurrentTimeStamp().seconds;
    // Rounds up, so at 100.2 a handler set for 101 is already due. Set before any handler runs, so
    // that Subscribe refuses times that this tick covers.
    _lastTime = engine::ToInt<std::int64_t>(std::ceil(now));
    _messageBrokerGlobal->Publish(HangarTimerTickMessage{_lastTime});
    if (_handlersByTime.empty()) return;

    if (_showLogs) engine::LogWarning("OnHangarTimerTick = {}", DateText(now));
    if (_showLogs && _handlersByTime.begin()->first < _lastTime) engine::LogInfo("Invoking missed delegates");
    // A handler can only register for a later time, so this ends.
    while (!_handlersByTime.empty() && _handlersByTime.begin()->first <= _lastTime)
        InvokeDelegates(_handlersByTime.begin()->first);
}

/// Calls every handler that is registered for the time, even if an earlier one unsubscribes it or fails.
void NovaruTimer::InvokeDelegates(std::int64_t time) {
    // Taking the entry out of the map first lets handlers subscribe and unsubscribe without
    // disturbing this loop.
    const auto due = _handlersByTime.extract(time);
    for (const Registration& registration : due.mapped()) registration.handler();
    if (_showLogs) engine::LogError("Timer Unsubscribe on time {0}", DateText(time));
}
