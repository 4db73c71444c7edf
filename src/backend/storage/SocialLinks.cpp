#include "backend/storage/SocialLinks.h"

namespace backend {

SocialLinks::SocialLinks(Database& database) : _database(database) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS socialLinks (player INTEGER, network TEXT, userId TEXT, "
        "PRIMARY KEY (player, network), UNIQUE (network, userId))");
}

std::optional<std::int64_t> SocialLinks::FindHolder(const SocialId& id) {
    const auto rows =
        _database.Run("SELECT player FROM socialLinks WHERE network = ? AND userId = ?", {id.network, id.userId});
    return rows.empty() ? std::nullopt : std::optional(rows[0].Number(0));
}

std::vector<SocialId> SocialLinks::Of(std::int64_t playerId) {
    std::vector<SocialId> ids;
    for (const Row& row : _database.Run("SELECT network, userId FROM socialLinks WHERE player = ?", {playerId}))
        ids.push_back({row.Text(0), row.Text(1)});
    return ids;
}

void SocialLinks::Link(std::int64_t playerId, const SocialId& id) {
    _database.Run("INSERT INTO socialLinks VALUES (?1, ?2, ?3) ON CONFLICT (player, network) DO UPDATE SET userId = ?3",
                  {playerId, id.network, id.userId});
}

}  // namespace backend
