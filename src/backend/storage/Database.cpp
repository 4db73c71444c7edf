#include "backend/storage/Database.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <fstream>
#include <stdexcept>

#include "backend/storage/DiskFailure.h"

namespace backend {

namespace {

/// How long to wait for another server that works on the same file.
constexpr int BUSY_MILLISECONDS = 5000;

int Bind(sqlite3_stmt& statement, int index, const Database::Value& value) {
    if (const auto* number = std::get_if<std::int64_t>(&value)) return sqlite3_bind_int64(&statement, index, *number);
    const auto text = std::get<std::string_view>(value);
    return sqlite3_bind_text64(&statement, index, text.empty() ? "" : text.data(), text.size(), SQLITE_STATIC,
                               SQLITE_UTF8);
}

[[noreturn]] void Refuse(const std::filesystem::path& file, std::string_view fault) {
    throw std::runtime_error(
        fmt::format("{0} {1} To restore a backup, delete {0}-wal and {0}-shm, then put the backup in place of {0}.",
                    file.string(), fault));
}

/// SQLite takes an empty file for a new one, and would delete the changes beside it. `newMark` lies beside a file that
/// is being made, so only that one may be empty.
void RefuseIfEmptied(const std::filesystem::path& file, const std::filesystem::path& newMark) {
    if (std::filesystem::exists(newMark)) return;
    if (!std::filesystem::exists(file)) std::ofstream(newMark).flush();
    else if (std::filesystem::file_size(file) == 0)
        Refuse(file,
               "has lost all its accounts: it is empty, as a full disk or a power cut may leave it. Without a "
               "backup, delete it to begin anew.");
}

}  // namespace

Row::Row(sqlite3_stmt& statement) {
    for (int column = 0; column < sqlite3_column_count(&statement); ++column) {
        const std::int64_t number = sqlite3_column_int64(&statement, column);
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(&statement, column));
        const auto size = std::size_t(sqlite3_column_bytes(&statement, column));
        _cells.push_back({number, text ? std::string(text, size) : ""});
    }
}

Database::Transaction::Transaction(Database& database) : _database(database) { _database.Run("BEGIN IMMEDIATE"); }

Database::Transaction::~Transaction() {
    sqlite3* const connection = _database._connection.get();
    if (!sqlite3_get_autocommit(connection)) sqlite3_exec(connection, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::Transaction::Commit() { _database.Run("COMMIT"); }

Database::Database(const std::filesystem::path& file) : _file(file), _connection(nullptr, sqlite3_close) {
    const std::filesystem::path newMark = file.string() + "-new";
    RefuseIfEmptied(file, newMark);
    sqlite3* const connection = Open();
    // Until the file has proved sound: closing it would write the changes of another file's time into a backup.
    sqlite3_db_config(connection, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    Run("PRAGMA journal_mode = WAL");
    std::filesystem::remove(newMark);
    Run("PRAGMA synchronous = NORMAL");
    if (Run("PRAGMA quick_check(1)").at(0).Text(0) != "ok") ThrowDamaged();
    sqlite3_db_config(connection, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
}

Database::Database(const Database& other) : _file(other._file), _connection(nullptr, sqlite3_close) { Open(); }

sqlite3* Database::Open() {
    sqlite3* connection = nullptr;
    const int result = sqlite3_open(_file.c_str(), &connection);
    _connection.reset(connection);
    if (result != SQLITE_OK) ThrowLastError();
    sqlite3_busy_timeout(connection, BUSY_MILLISECONDS);
    return connection;
}

void Database::WriteBack() { Run("PRAGMA wal_checkpoint(PASSIVE)"); }

std::vector<Row> Database::Run(Sql sql, std::initializer_list<Value> values) {
    const Statement statement(&Prepared(sql), sqlite3_reset);
    int index = 0;
    for (const Value& value : values)
        if (Bind(*statement, ++index, value) != SQLITE_OK) ThrowLastError();

    std::vector<Row> rows;
    for (int step = sqlite3_step(statement.get()); step != SQLITE_DONE; step = sqlite3_step(statement.get())) {
        if (step != SQLITE_ROW) ThrowLastError();
        rows.emplace_back(*statement);
    }
    return rows;
}

sqlite3_stmt& Database::Prepared(Sql sql) {
    if (const auto known = _statements.find(sql.text); known != _statements.end()) return *known->second;
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(_connection.get(), sql.text, -1, &statement, nullptr) != SQLITE_OK) ThrowLastError();
    _statements.emplace(sql.text, Statement(statement, sqlite3_finalize));
    return *statement;
}

void Database::ThrowLastError() const {
    const int code = sqlite3_errcode(_connection.get());
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB) ThrowDamaged();
    const std::string failure =
        fmt::format("The server's database {} failed: {}", _file.string(), sqlite3_errmsg(_connection.get()));
    if (code == SQLITE_FULL) throw DiskFailure(failure);
    if (code == SQLITE_IOERR) throw DiskFailure(failure + ". Is the disk full?");
    throw std::runtime_error(failure);
}

void Database::ThrowDamaged() const {
    Refuse(_file, "is damaged, or belongs to another time than the files beside it.");
}

}  // namespace backend
