#pragma once
#include "engine/Engine.h"
#include "game/common/time/TimeStamps.h"

/// The game's clock. It counts from the time in the options answer, independently of the device's date.
class ServerClock {
public:
    /// Seconds since 1971, that is Unix time minus 365 days. It moves once a second, and is 0 until the clock starts.
    static GameTimeStamp CurrentTimeStamp();
    /// Unix time in whole seconds.
    static UnixTimeStamp CorrectedCurrentTimeStamp();
    /// The server's date, 365 days behind.
    static engine::UtcTime CurrentDateTime();
    /// The server's true date.
    static engine::UtcTime CorrectedDateTime();
    /// Game time that also counts the time for which the application was paused.
    static float GetCorrectedTime();

    /// The time in the last options answer.
    static engine::UtcTime ServerTime();
    static bool TimeLoaded();
    /// Notes the server's time. The time stamps follow it when the clock is next started.
    static void TakeServerTime(std::int64_t unixSeconds);

    static engine::UtcTime UnixTimeStampToDateTime(UnixTimeStamp timeStamp);
    /// Whole seconds, rounded down.
    static UnixTimeStamp DateTimeToUnixTimeStamp(engine::UtcTime time);

protected:
    static void ResetClock();
    /// False, and nothing changes, when the server's time lies in a year that is over.
    static bool SetClockToServerTime();
    static void AdvanceClock();
    /// Makes the clock follow real time without further calls of AdvanceClock.
    static void LetClockRunFree();
    static void NoteApplicationPause(bool isPaused);
};
