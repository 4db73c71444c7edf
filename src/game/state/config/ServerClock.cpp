#include "game/state/config/ServerClock.h"

#include "game/state/config/OwnServer.h"

using namespace std::chrono;

namespace {

struct State {
    engine::UtcTime serverTime = sys_days(year(1) / 1 / 1);
    float serverTimeReceiveSinceStart = 0;
    bool timeLoaded = false;

    // The running clock counts from this pair. A newer server time must replace both values or neither.
    double timeStamp = 0;
    float timeStampSinceStart = 0;
    double currentTimeStamp = 0;
    std::optional<double> deltaToRealTimeSinceStartup;

    float timeCorrection = 0;
    std::optional<float> lastPausedAt;
};

engine::PerRun<State> state;

float RealTime() { return float(engine::Time().real); }

year YearOf(auto time) { return year_month_day(floor<days>(time)).year(); }

}  // namespace

GameTimeStamp ServerClock::CurrentTimeStamp() {
    const std::optional<double>& delta = state->deltaToRealTimeSinceStartup;
    return {delta ? *delta + engine::Time().real : state->currentTimeStamp};
}

UnixTimeStamp ServerClock::CorrectedCurrentTimeStamp() { return CurrentTimeStamp().As<UnixTimeStamp>().Floor(); }

engine::UtcTime ServerClock::CurrentDateTime() { return UnixTimeStampToDateTime({CurrentTimeStamp().seconds}); }

engine::UtcTime ServerClock::CorrectedDateTime() { return UnixTimeStampToDateTime(CorrectedCurrentTimeStamp()); }

float ServerClock::GetCorrectedTime() { return float(engine::Time().scaled) + state->timeCorrection; }

engine::UtcTime ServerClock::ServerTime() { return state->serverTime; }

bool ServerClock::TimeLoaded() { return state->timeLoaded; }

void ServerClock::TakeServerTime(std::int64_t unixSeconds) {
    state->serverTime = UnixTimeStampToDateTime({double(unixSeconds)});
    state->serverTimeReceiveSinceStart = RealTime();
    state->timeLoaded = true;
}

engine::UtcTime ServerClock::UnixTimeStampToDateTime(UnixTimeStamp timeStamp) { return timeStamp.ToUtc(); }

UnixTimeStamp ServerClock::DateTimeToUnixTimeStamp(engine::UtcTime time) { return UnixTimeStamp::Of(time).Floor(); }

void ServerClock::ResetClock() { *state = {}; }

bool ServerClock::SetClockToServerTime() {
    // A day of grace, or a device that is a few seconds fast would lock its player out at New Year.
    if (YearOf(state->serverTime) < YearOf(engine::Now() - days(1))) return false;
    state->currentTimeStamp = state->timeStamp = GameTimeStamp::Of(state->serverTime).seconds;
    state->timeStampSinceStart = state->serverTimeReceiveSinceStart;
    return true;
}

/// Follows the own server, or upgrades would take hours more than there, or arrive before it hands them out.
void ServerClock::AdvanceClock() {
    constexpr double MOST_DIFFERENCE = 5;
    const auto now = [] { return GameTimeStamp{state->timeStamp + (RealTime() - state->timeStampSinceStart)}; };
    if (const auto& unixTime = *OwnServer::UnixTime) {
        const std::int64_t serverTime = unixTime();
        const double difference = double(serverTime) - now().As<UnixTimeStamp>().seconds;
        if (std::abs(difference) > MOST_DIFFERENCE) {
            TakeServerTime(serverTime);
            SetClockToServerTime();
        }
    }
    state->currentTimeStamp = now().seconds;
}

void ServerClock::LetClockRunFree() {
    state->deltaToRealTimeSinceStartup = state->currentTimeStamp - engine::Time().real;
}

void ServerClock::NoteApplicationPause(bool isPaused) {
    if (isPaused) state->lastPausedAt = RealTime();
    else if (auto pausedAt = std::exchange(state->lastPausedAt, {})) state->timeCorrection += RealTime() - *pausedAt;
}
