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

/// A statement's text. Only a literal is one, so nothing from outside can become part of it.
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

/// The server's SQLite file. What a transaction has committed survives a kill. For one thread at a time.
class Database {
public:
    using Value = std::variant<std::int64_t, std::string_view>;

    /// All that happens during its life, or nothing of it: unless committed, it is undone at its end.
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

    /// Runs one statement with a value for each "?". Throws when it fails.
    std::vector<Row> Run(Sql sql, std::initializer_list<Value> values = {});

private:
    using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

    sqlite3_stmt& Prepared(Sql sql);
    [[noreturn]] void ThrowLastError() const;
    [[noreturn]] void ThrowDamaged() const;

    std::filesystem::path _file;
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> _connection;
    std::map<const char*, Statement> _statements;
};

}  // namespace backend
