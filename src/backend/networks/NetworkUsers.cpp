#include "backend/networks/NetworkUsers.h"

#include "engine/crypto/Digest.h"

namespace backend {

using engine::Sha256Hex;

namespace {

NetworkUser UserOf(const Row& row) { return {row.Number(0), row.Text(1), row.Text(2)}; }

std::optional<NetworkUser> FirstOf(const std::vector<Row>& rows) {
    return rows.empty() ? std::nullopt : std::optional(UserOf(rows[0]));
}

}  // namespace

std::string NetworkUser::FirstName() const { return name.substr(0, name.find(' ')); }

std::string NetworkUser::LastName() const { return name.contains(' ') ? name.substr(name.find(' ') + 1) : ""; }

void NetworkUsers::SetUp(Database& database) {
    database.Run(
        "CREATE TABLE IF NOT EXISTS networkUsers (id INTEGER PRIMARY KEY, network TEXT, name TEXT COLLATE NOCASE, "
        "device TEXT, token TEXT, ticket TEXT, UNIQUE (network, name))");
    database.Run("CREATE TABLE IF NOT EXISTS networkMembers (user INTEGER, club INTEGER, UNIQUE (user, club))");
}

void NetworkUsers::EndSessions(Database& database) {
    database.Run("UPDATE networkUsers SET token = NULL, ticket = NULL");
}

bool NetworkUsers::IsKnown(std::string_view network, std::string_view name) {
    return !_database.Run("SELECT 1 FROM networkUsers WHERE network = ? AND name = ?", {network, name}).empty();
}

void NetworkUsers::MakeRoom() {
    if (_database.Run("SELECT count(*) FROM networkUsers").at(0).Number(0) < MAX_USERS) return;
    _database.Run(
        "DELETE FROM networkUsers WHERE id = (SELECT min(id) FROM networkUsers WHERE CAST(id AS TEXT) NOT IN "
        "(SELECT userId FROM socialLinks WHERE network IN ('vkontakte', 'odnoklassniki')))");
    _database.Run("DELETE FROM networkMembers WHERE user NOT IN (SELECT id FROM networkUsers)");
}

std::optional<NetworkUser> NetworkUsers::SignIn(std::string_view network, std::string_view name,
                                                std::string_view deviceKey, std::string_view token) {
    const std::string device = Sha256Hex(deviceKey);
    if (_database.Run("SELECT count(*) FROM networkUsers").at(0).Number(0) < MAX_USERS)
        _database.Run("INSERT OR IGNORE INTO networkUsers (network, name, device) VALUES (?, ?, ?)",
                      {network, name, device});
    _database.Run("UPDATE networkUsers SET token = ?, ticket = ? WHERE network = ? AND name = ? AND device = ?",
                  {Sha256Hex(token), engine::RandomSecretHex(16), network, name, device});
    return FindByToken(network, token);
}

std::optional<NetworkUser> NetworkUsers::FindById(std::int64_t id) {
    return FirstOf(_database.Run("SELECT id, network, name FROM networkUsers WHERE id = ?", {id}));
}

std::optional<NetworkUser> NetworkUsers::FindByToken(std::string_view network, std::string_view token) {
    return FindByTokensDigest(network, Sha256Hex(token));
}

std::optional<NetworkUser> NetworkUsers::FindByTokensDigest(std::string_view network, std::string_view digest) {
    return FirstOf(
        _database.Run("SELECT id, network, name FROM networkUsers WHERE network = ? AND token = ?", {network, digest}));
}

std::vector<NetworkUser> NetworkUsers::FriendsOf(const NetworkUser& user) {
    std::vector<NetworkUser> friends;
    for (const Row& row :
         _database.Run("SELECT id, network, name FROM networkUsers WHERE network = ? AND id != ? ORDER BY id",
                       {user.network, user.id}))
        friends.push_back(UserOf(row));
    return friends;
}

std::string NetworkUsers::UploadTicketOf(std::int64_t id) {
    return _database.Run("SELECT ticket FROM networkUsers WHERE id = ?", {id}).at(0).Text(0);
}

std::optional<NetworkUser> NetworkUsers::FindByUploadTicket(std::string_view ticket) {
    return FirstOf(_database.Run("SELECT id, network, name FROM networkUsers WHERE ticket = ?", {ticket}));
}

void NetworkUsers::Join(std::int64_t userId, std::int64_t groupId) {
    _database.Run("INSERT OR IGNORE INTO networkMembers (user, club) VALUES (?, ?)", {userId, groupId});
}

bool NetworkUsers::IsMember(std::int64_t userId, std::int64_t groupId) {
    return !_database.Run("SELECT 1 FROM networkMembers WHERE user = ? AND club = ?", {userId, groupId}).empty();
}

}  // namespace backend
