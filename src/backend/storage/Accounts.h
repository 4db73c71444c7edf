#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "backend/storage/Database.h"
#include "engine/data/Json.h"

namespace backend {

/// A player's stored data.
struct Account {
    std::int64_t playerId = 0;
    engine::Json profile;      ///< in the form that the client loads
    std::int64_t savedAt = 0;  ///< the "timestamp" of the last save, counted from 1971; 0 before the first
};

/// What others are shown of a player. It is kept beside the profile, so that a list of players parses no profiles.
struct PlayerCard {
    std::int64_t playerId = 0;
    std::string nickName{};
    std::int64_t experience = 0, vipExpiration = 0;
};

/// The tables of accounts and of their devices, each with its own session. Of device ids and session tokens it keeps
/// only digests.
class Accounts {
public:
    /// A new account begins with a copy of the given profile.
    Accounts(Database& database, engine::Json starterProfile);

    const engine::Json& StarterProfile() const { return _starterProfile; }
    /// Lays members over the profile of the accounts that are created from now on.
    void AmendStarterProfile(const engine::Json& members) { _starterProfile.Merge(members); }

    std::optional<Account> FindById(std::int64_t playerId);
    std::optional<Account> FindByDevice(std::string_view deviceId);
    std::optional<Account> FindByToken(std::string_view token);
    /// Only the account's id, for which no profile is read.
    std::optional<std::int64_t> OwnerOf(std::string_view token) { return OwnerOf(_database, token); }
    /// The same over any connection to the database.
    static std::optional<std::int64_t> OwnerOf(Database& database, std::string_view token);
    std::optional<PlayerCard> CardOf(std::int64_t playerId);

    /// Gives it an id that nobody has had, even if the newest account was removed.
    Account Create(std::string_view deviceId);
    void Store(const Account& account);
    /// A new session token, which ends the device's former session.
    std::string BeginSession(std::string_view deviceId);
    /// The same for the device that created the account.
    std::string BeginSession(const Account& account);
    /// Moves a device to another account. It is found by its session token or, without one, by its id. Its session
    /// stays valid.
    void MoveDevice(std::string_view token, std::string_view deviceId, std::int64_t playerId);

    /// Called for each stored account, in the same transaction, to update tables that repeat parts of the profile.
    std::function<void(const Account&)> onStored;

private:
    Database& _database;
    engine::Json _starterProfile;
};

}  // namespace backend
