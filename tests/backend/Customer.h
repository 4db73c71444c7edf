#pragma once
#include "BareClient.h"
#include "backend/LocalServer.h"

/// A player who is logged in at a server of his own.
struct Customer : testing::Test, Stage {
    engine::Json Profile() { return server.ProfileOf(playerId); }
    /// Lays members over the stored profile.
    void Give(std::string_view members) {
        server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(playerId).value();
            account.profile.Merge(engine::Json::Parse(members));
            world.accounts.Store(account);
        });
    }
    static void Wait(int seconds) { engine::SetNow(engine::Now() + std::chrono::seconds(seconds)); }

    backend::LocalServer server{DataFolder()};
    BareClient caller{*this, server.ClientSettings()};
    const std::int64_t playerId = caller.LogIn()["playerId"].AsInteger();
};
