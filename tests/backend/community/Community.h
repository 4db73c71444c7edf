#pragma once
#include "../Customer.h"
#include "backend/World.h"

constexpr std::int64_t LEVEL_4 = 1500;  // in experience

/// A server with the caller as player 1, and further players on request.
struct Community : Customer {
    using Json = engine::Json;
    using World = backend::World;

    /// A new player who is logged in, and has earned that much this week.
    BareClient Join(std::int64_t experience = 0) {
        BareClient client(*this, server.ClientSettings());
        Earn(client.LogIn()["playerId"].AsInteger(), experience);
        return client;
    }
    /// Accounts that have never sent a request.
    void AddAccounts(int count, std::int64_t experience = 0) {
        server.Visit([&](World& world) {
            for (int added = 0; added < count; ++added) {
                backend::Account account = world.accounts.Create(std::to_string(++_lastDevice));
                account.profile.Set("Experience", experience);
                world.accounts.Store(account);
            }
        });
    }
    void Earn(std::int64_t id, std::int64_t experience) {
        server.Visit([&](World& world) {
            backend::Account account = world.accounts.FindById(id).value();
            account.profile.Set("Experience", account.profile["Experience"].AsInteger() + experience);
            world.accounts.Store(account);
        });
    }
    Json Boards() { return caller.Post("/statistics/setScore", {{"nickName", "Liar"}, {"score", "999999"}})["stats"]; }
    /// One member of each row: "2 1 3".
    static std::string Column(const Json& rows, std::string_view key) {
        std::string column;
        for (const Json& row : rows.Items()) column += (column.empty() ? "" : " ") + row[key].ToText();
        return column;
    }

private:
    int _lastDevice = 0;
};
