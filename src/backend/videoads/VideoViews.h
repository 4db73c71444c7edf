#pragma once
#include <optional>
#include <string>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// The tables of the video provider's double: the tokens that it accepts, and the reports on each view.
class VideoViews {
public:
    static constexpr std::int64_t TOKEN_SECONDS = 24 * 60 * 60;
    static constexpr std::int64_t KEPT_TOKENS = 10'000, KEPT_VIEWS = 1'000;

    static void SetUp(Database& database);
    VideoViews(Database& database, std::int64_t unixTime) : _database(database), _unixTime(unixTime) {}

    /// A new token, of which only the digest is kept.
    std::string IssueToken();
    bool IsValid(std::string_view token);

    /// Begins a view by a token's holder, and returns its receipt.
    std::string Offer(std::string_view token);
    /// Adds a line such as "progress 50" to a view. False if this token was given no such receipt.
    bool Note(std::string_view token, std::string_view receipt, std::string_view report);
    /// The lines of each view, the oldest first.
    std::vector<std::string> All();

private:
    Database& _database;
    std::int64_t _unixTime;
};

}  // namespace backend
