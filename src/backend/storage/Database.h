#pragma once
#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace backend {

/// The text of an SQL statement. Only a literal converts to it, so no input from outside can become part of a
/// statement.
struct Sql {
    consteval Sql(const char* literal) : text(literal) {}
    const char* text;
};

/// One row of a result. A missing value reads as 0 or as an empty text.
class Row {
public:
    explicit Row(sqlite3_stmt& statement);
    std::int64_t Number(std::size_t column) const { return _cells.at(column).number; }
    const std::string& Text(std::size_t column) const { return _cells.at(column).text; }

private:
    struct Cell {
        std::int64_t number;
        std::string text;
    };
    std::vector<Cell> _cells;
};

/// The server's SQLite file. Committed transactions survive a killed process. Not thread-safe.
class Database {
public:
    using Value = std::variant<std::int64_t, std::string_view>;

    /// Makes the statements that run while it exists one transaction. The destructor rolls it back unless it was
    /// committed.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        Transaction(const Transaction&) = delete;
        ~Transaction();
        void Commit();

    private:
        Database& _database;
    };

    /// Throws, with the file's name and what to do, when the file is damaged.
    explicit Database(const std::filesystem::path& file);
    /// A further connection to the same file, for another thread. It sees what is committed, and waits for no
    /// transaction to read it.
    explicit Database(const Database& other);

    /// Runs one statement with a value for each "?". Throws when it fails.
    std::vector<Row> Run(Sql sql, std::initializer_list<Value> values = {});
    /// Writes what SQLite still keeps in the file "-wal" into the database's own file. Others may read and write
    /// meanwhile.
    void WriteBack();

private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

    sqlite3* Open();
    sqlite3_stmt& Prepared(Sql sql);
    [[noreturn]] void ThrowLastError() const;
    [[noreturn]] void ThrowDamaged() const;

    std::filesystem::path _file;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _connection;
    std::map<const char*, Statement> _statements;
};

}  // namespace backend
