/*
 * Stores feedback messages in one SQLite table and trims it as it grows. Keep adds a row and at
 * once removes that player's surplus, and MessagesOf reads the rest back by the same id order.
 */
#include "backend/storage/Feedback.h"

#include "backend/storage/Database.h"

namespace backend::Feedback {
static constexpr std::int64_t REPORTS_PER_PLAYER = 200;

void CreateTable(Database& database) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS feedback (id INTEGER PRIMARY KEY, player INTEGER, sentAt INTEGER, text TEXT, email "
        "TEXT)");
    database.Run("CREATE INDEX IF NOT EXISTS feedbackByPlayer ON feedback (player)");
}

void Keep(Database& database, std::int64_t playerId, const Message& message) {
    database.Run("INSERT INTO feedback (player, sentAt, text, email) VALUES (?, ?, ?, ?)",
                 {playerId, message.sentAt, message.text, message.email});
    // A new row gets the highest id, so id order is the order of arrival. LIMIT -1 means no limit:
    // after a 201st message the OFFSET skips the newest 200, and the oldest row goes.
    database.Run(
        "DELETE FROM feedback WHERE id IN (SELECT id FROM feedback WHERE player = ? ORDER BY id DESC LIMIT -1 OFFSET "
        "?)",
        {playerId, REPORTS_PER_PLAYER});
}

std::vector<Message> MessagesOf(Database& database, std::int64_t playerId) {
    std::vector<Message> messages;
    for (const Row& row :
         database.Run("SELECT sentAt, text, email FROM feedback WHERE player = ? ORDER BY id DESC", {playerId}))
        messages.push_back({row.Number(0), row.Text(1), row.Text(2)});
    return messages;
}
}  // namespace backend::Feedback
