#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t KEPT_REPORTS = 1000;
constexpr std::size_t MAX_REPORT_SIZE = 4 << 10;

/// At most so many bytes from the start of a text, without splitting a UTF-8 character.
std::string Truncated(const std::string& text, std::size_t size) {
    if (text.size() <= size) return text;
    while (size > 0 && (text[size] & 0xC0) == 0x80) --size;
    return text.substr(0, size);
}

/// The named fields as JSON. The longest ones are truncated until the whole fits.
std::string ReportText(const Call& call, std::initializer_list<const char*> fields) {
    Json report = Json::Object();
    for (const char* field : fields)
        if (const auto value = call.Form().Find(field)) report.Set(field, Truncated(*value, MAX_REPORT_SIZE));

    for (std::size_t longest = MAX_REPORT_SIZE; report.ToText().size() > MAX_REPORT_SIZE;) {
        longest = longest * 3 / 4;
        for (const char* field : fields)
            if (report.Has(field)) report.Set(field, Truncated(report[field].AsString(), longest));
    }
    return report.ToText();
}

/// Keeps the newest reports for the server's operator, each with the named fields only: others hold secrets. Reports
/// need no login, since much can go wrong before it.
void KeepReport(Call& call, std::string_view kind, std::initializer_list<const char*> fields) {
    const std::string report = ReportText(call, fields);
    Database& database = call.world.database;
    database.Run("CREATE TABLE IF NOT EXISTS reports (id INTEGER PRIMARY KEY, time INTEGER, kind TEXT, fields TEXT)");
    database.Run("INSERT INTO reports (time, kind, fields) VALUES (?, ?, ?)",
                 {call.world.calendar.UnixTime(), kind, report});
    database.Run("DELETE FROM reports WHERE id <= last_insert_rowid() - ?", {KEPT_REPORTS});
}

void TakePlayerLog(Call& call) {
    KeepReport(call, "log", {"version", "location", "action", "error", "Message", "Source", "StackTrace"});
}

void TakeSectionError(Call& call) { KeepReport(call, "section", {"version", "section", "error", "memory", "os"}); }

/// How an account's player has found the game. The first report counts, whatever his later devices say.
void TakeConversion(Call& call) {
    const std::string data = call.Text("conversionData");
    if (data.empty()) RefuseAsInvalid("The report is empty");
    Database& database = call.world.database;
    database.Run("CREATE TABLE IF NOT EXISTS conversions (player INTEGER PRIMARY KEY, time INTEGER, data TEXT)");
    database.Run("INSERT OR IGNORE INTO conversions VALUES (?, ?, ?)",
                 {call.Player().playerId, call.world.calendar.UnixTime(), Truncated(data, MAX_REPORT_SIZE)});
}

}  // namespace

void AddReportPaths(Paths& paths) {
    paths["/player/log"] = TakePlayerLog;
    paths["/error/report"] = TakeSectionError;
    paths["/appsflyer/conversion"] = TakeConversion;
}

}  // namespace backend
