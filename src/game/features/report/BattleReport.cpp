/*
 * Keeps a battle's unanswered records in a JSON file, so that a later run can still report them. A
 * found file becomes a report that is ready to send: urgent, and closed with an end record.
 */
#include "game/features/report/BattleReport.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"

using engine::Json;

namespace Http {

void KeepReport(const BattleReport& report) {
    // A finished report must not be written again, or the next run would send it once more.
    if (report.battleId < 1 || report.isOver || report.records.empty()) return;
    const Json kept = Json::Object({{"battleId", report.battleId},
                                    {"nextEventId", report.nextEventId},
                                    {"hasEnd", report.hasEnd},
                                    {"records", Json::ArrayOf(report.records)}});
    try {
        engine::WriteFile(report.file, kept.ToText());
    } catch (const std::exception& failure) {
        engine::LogError("The battle's records cannot be kept: {}", failure.what());
    }
}

void ForgetReport(const BattleReport& report) {
    std::error_code absent;
    // With the error code, `remove` does not throw, and a file that is already gone is no error.
    if (!report.file.empty()) std::filesystem::remove(report.file, absent);
}

std::optional<BattleReport> FindKeptReport(const engine::Path& file) {
    const auto text = engine::ReadFile(file);
    if (!text) return {};
    // Unreadable text becomes an empty value, whose battle id of -1 fails the check below.
    const Json kept = Json::TryParse(*text).value_or(Json());
    BattleReport report{.battleId = int(kept["battleId"].IntegerOr(-1)),
                        .nextEventId = int(kept["nextEventId"].IntegerOr(0)),
                        .isUrgent = true,
                        .hasEnd = true,
                        .file = file};
    for (const Json& record : kept["records"].Items()) report.records.push_back(record.StringOr(""));
    // This has to come before the end record is added, which would make an empty list look filled.
    if (report.battleId < 1 || report.records.empty()) {
        engine::LogWarning("The file of a battle's records is damaged");
        ForgetReport(report);
        return {};
    }
    // The added end takes the next free id: with `nextEventId` 7 it becomes event 7, and the
    // report goes on with 8.
    if (!kept["hasEnd"].BoolOr(false))
        report.records.push_back(Json::Object({{"path", "/battle/end"}, {"eventId", report.nextEventId++}}).ToText());
    return report;
}

}  // namespace Http
