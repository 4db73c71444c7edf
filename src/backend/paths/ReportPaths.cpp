#include "backend/paths/Paths.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::int64_t KEPT_REPORTS = 1000;

/// Keeps the newest reports for whoever looks after the server, each with the named fields only: others hold secrets.
/// They are taken from strangers too, since much can go wrong before a login.
void KeepReport(Call& call, std::string_view kind, std::initializer_list<const char*> fields) {
    Json report = Json::Object();
    for (const char* field : fields)
        if (const auto value = call.Form().Find(field)) report.Set(field, *value);

    Database& database = call.world.database;
    database.Run("CREATE TABLE IF NOT EXISTS reports (id INTEGER PRIMARY KEY, time INTEGER, kind TEXT, fields TEXT)");
    database.Run("INSERT INTO reports (time, kind, fields) VALUES (?, ?, ?)",
                 {call.world.calendar.UnixTime(), kind, report.ToText()});
    database.Run("DELETE FROM reports WHERE id <= last_insert_rowid() - ?", {KEPT_REPORTS});
}

void TakePlayerLog(Call& call) {
    KeepReport(call, "log", {"version", "location", "action", "error", "Message", "Source", "StackTrace"});
}

void TakeSectionError(Call& call) { KeepReport(call, "section", {"version", "section", "error", "memory", "os"}); }

}  // namespace

void AddReportPaths(Paths& paths) {
    paths["/player/log"] = TakePlayerLog;
    paths["/error/report"] = TakeSectionError;
}

}  // namespace backend
