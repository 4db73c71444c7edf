#include "backend/storage/Accounts.h"

#include "engine/crypto/Digest.h"

namespace backend {

using namespace engine;

namespace {

constexpr std::size_t TOKEN_BYTES = 24;

std::optional<Account> AccountOf(const std::vector<Row>& rows) {
    if (rows.empty()) return {};
    return Account{
        .playerId = rows[0].Number(0), .profile = Json::Parse(rows[0].Text(1)), .savedAt = rows[0].Number(2)};
}

}  // namespace

Accounts::Accounts(Database& database, Json starterProfile)
    : _database(database), _starterProfile(std::move(starterProfile)) {
    _database.Run(
        "CREATE TABLE IF NOT EXISTS accounts ("
        "id INTEGER PRIMARY KEY, device TEXT NOT NULL UNIQUE, profile TEXT, savedAt INTEGER)");
    _database.Run("CREATE TABLE IF NOT EXISTS devices (device TEXT PRIMARY KEY, token TEXT UNIQUE, account INTEGER)");
    // One that is missing here could neither find its account nor open a new one.
    _database.Run("INSERT OR IGNORE INTO devices (device, account) SELECT device, id FROM accounts");
    _database.Run(
        "CREATE TABLE IF NOT EXISTS playerCards (player INTEGER PRIMARY KEY, nickName TEXT, experience INTEGER, "
        "vipExpiration INTEGER)");
}

std::optional<Account> Accounts::FindById(std::int64_t playerId) {
    return AccountOf(_database.Run("SELECT id, profile, savedAt FROM accounts WHERE id = ?", {playerId}));
}

std::optional<Account> Accounts::FindByDevice(std::string_view deviceId) {
    return AccountOf(
        _database.Run("SELECT id, profile, savedAt FROM accounts JOIN devices ON account = id WHERE devices.device = ?",
                      {Sha256Hex(deviceId)}));
}

std::optional<Account> Accounts::FindByToken(std::string_view token) {
    return AccountOf(
        _database.Run("SELECT id, profile, savedAt FROM accounts JOIN devices ON account = id WHERE devices.token = ?",
                      {Sha256Hex(token)}));
}

std::optional<std::int64_t> Accounts::OwnerOf(Database& database, std::string_view token) {
    const auto rows = database.Run("SELECT account FROM devices WHERE token = ?", {Sha256Hex(token)});
    return rows.empty() ? std::nullopt : std::optional(rows[0].Number(0));
}

std::optional<PlayerCard> Accounts::CardOf(std::int64_t playerId) {
    const auto rows =
        _database.Run("SELECT nickName, experience, vipExpiration FROM playerCards WHERE player = ?", {playerId});
    if (rows.empty()) return {};
    return PlayerCard{playerId, rows[0].Text(0), rows[0].Number(1), rows[0].Number(2)};
}

Account Accounts::Create(std::string_view deviceId) {
    const auto rows = _database.Run(
        "INSERT INTO accounts (id, device) SELECT 1 + max(ifnull((SELECT max(id) FROM accounts), 0), "
        "ifnull((SELECT max(id) FROM players), 0)), ? RETURNING id",
        {Sha256Hex(deviceId)});
    Account account{.playerId = rows.at(0).Number(0), .profile = _starterProfile};
    _database.Run("INSERT INTO devices (device, account) VALUES (?, ?)", {Sha256Hex(deviceId), account.playerId});
    account.profile.Set("NickName", _starterProfile["NickName"].AsString() + std::to_string(account.playerId));
    Store(account);
    return account;
}

void Accounts::Store(const Account& account) {
    _database.Run("UPDATE accounts SET profile = ?, savedAt = ? WHERE id = ?",
                  {account.profile.ToText(), account.savedAt, account.playerId});
    const Json& profile = account.profile;
    const std::string nickName = profile["NickName"].StringOr("");
    _database.Run(
        "INSERT OR REPLACE INTO playerCards (player, nickName, experience, vipExpiration) VALUES (?, ?, ?, ?)",
        {account.playerId, nickName, profile["Experience"].IntegerOr(0), profile["VipExpiration"].IntegerOr(0)});
    if (onStored) onStored(account);
}

std::string Accounts::BeginSession(std::string_view deviceId) {
    std::string token = RandomSecretHex(TOKEN_BYTES);
    _database.Run("UPDATE devices SET token = ? WHERE device = ?", {Sha256Hex(token), Sha256Hex(deviceId)});
    return token;
}

std::string Accounts::BeginSession(const Account& account) {
    std::string token = RandomSecretHex(TOKEN_BYTES);
    _database.Run("UPDATE devices SET token = ? WHERE device = (SELECT device FROM accounts WHERE id = ?)",
                  {Sha256Hex(token), account.playerId});
    return token;
}

void Accounts::MoveDevice(std::string_view token, std::string_view deviceId, std::int64_t playerId) {
    if (token.empty())
        _database.Run("UPDATE devices SET account = ? WHERE device = ?", {playerId, Sha256Hex(deviceId)});
    else _database.Run("UPDATE devices SET account = ? WHERE token = ?", {playerId, Sha256Hex(token)});
}

}  // namespace backend
