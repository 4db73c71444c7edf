#pragma once
#include <optional>
#include <string>
#include <vector>

#include "backend/storage/Database.h"

namespace backend {

/// A user who has signed in at the double of a social network.
struct NetworkUser {
    std::int64_t id = 0;
    std::string network, name;

    /// The name up to its first blank, and the rest.
    std::string FirstName() const;
    std::string LastName() const;
};

/// The users of the networks' double, with their groups. Of device keys and tokens only digests are kept.
class NetworkUsers {
public:
    static constexpr std::int64_t MAX_USERS = 1000;

    static void SetUp(Database& database);
    /// Each user must sign in again.
    static void EndSessions(Database& database);
    explicit NetworkUsers(Database& database) : _database(database) {}

    bool IsKnown(std::string_view network, std::string_view name);
    /// Of MAX_USERS, lets the oldest one go whom no player of the game is.
    void MakeRoom();
    /// Registers the name for the device, and replaces the user's token. None if the name belongs to another device, or
    /// if there are MAX_USERS already.
    std::optional<NetworkUser> SignIn(std::string_view network, std::string_view name, std::string_view deviceKey,
                                      std::string_view token);
    std::optional<NetworkUser> FindById(std::int64_t id);
    std::optional<NetworkUser> FindByToken(std::string_view network, std::string_view token);
    std::optional<NetworkUser> FindByTokensDigest(std::string_view network, std::string_view digest);
    /// All other users of the same network.
    std::vector<NetworkUser> FriendsOf(const NetworkUser& user);

    /// The secret in the address to which the user may upload pictures.
    std::string UploadTicketOf(std::int64_t id);
    std::optional<NetworkUser> FindByUploadTicket(std::string_view ticket);

    void Join(std::int64_t userId, std::int64_t groupId);
    bool IsMember(std::int64_t userId, std::int64_t groupId);

private:
    Database& _database;
};

}  // namespace backend
