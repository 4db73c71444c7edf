#pragma once
#include <atomic>
#include <cstdint>

namespace backend {

/// The server's current date: the game's clock plus a number of days that can be set. Thread-safe. The date may be
/// earlier than at the last start; no rule may take something away or pay twice because of that.
class Calendar {
public:
    /// Clients keep some times in 32 bits, which end in 2038.
    static constexpr int MAX_DAYS_AHEAD = 3650;

    /// Throws std::invalid_argument for a number below 0 or above MAX_DAYS_AHEAD.
    void SetDaysAhead(std::int64_t days);
    /// While the machine has lost its date, as with an empty battery, the server's goes on from this moment. Else what
    /// is bought or earned would end, or begin anew, as soon as the network sets the machine's date.
    void GoOnFrom(std::int64_t latestKnownTime);

    /// Seconds since 1970.
    std::int64_t UnixTime() const;
    /// Seconds since 1971, as profiles count them.
    std::int64_t GameTimeStamp() const;

private:
    std::atomic<int> _daysAhead = 0;
    std::atomic<std::int64_t> _lostSeconds = 0;
};

}  // namespace backend
