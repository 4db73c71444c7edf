#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/storage/Files.h"

namespace Http {

/// One battle's records on their way to the server.
struct BattleReport {
    int battleId = -1;
    int nextEventId = 0;
    std::vector<std::string> records;  // those that are not answered, as JSON texts
    bool isUrgent = false;             // a record must not wait for the next batch
    bool hasEnd = false;               // the last record is the battle's end
    bool isOver = false;               // the end is answered, or the battle is given up
    engine::Path file;                 // keeps the records for the next run, if this one ends too early
};

/// Writes the unanswered records of a battle that the server knows. On a full disk it only logs that it failed.
void KeepReport(const BattleReport& report);
/// Removes what was written.
void ForgetReport(const BattleReport& report);
/// The report that an earlier run has left. A battle without an end was left when that run ended.
std::optional<BattleReport> FindKeptReport(const engine::Path& file);

}  // namespace Http
