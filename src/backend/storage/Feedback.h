#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace backend {
class Database;
}

/// The table of what players have written in the feedback form. It keeps each player's latest messages.
namespace backend::Feedback {
/// A message, with the Unix time at which it came.
struct Message {
    std::int64_t sentAt;
    std::string text, email;
};

void CreateTable(Database& database);
void Keep(Database& database, std::int64_t playerId, const Message& message);
/// The newest first.
std::vector<Message> MessagesOf(Database& database, std::int64_t playerId);
}  // namespace backend::Feedback
