#pragma once
#include "BareClient.h"
#include "backend/LocalServer.h"
#include "backend/World.h"

constexpr int HOUR = 3600, DAY = 24 * HOUR;  // in seconds

// Records of a battle, for Customer::Fight.
constexpr const char* KILL = R"("path":"/battle/kill","experience":25)";
inline std::string Item(std::string_view kind, int amount) {
    return fmt::format(R"("path":"/battle/takeItem","item":"{}","amount":{})", kind, amount);
}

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
    /// No battle counts double until tomorrow.
    void EndDoubleExperience() {
        Give(fmt::format(R"({{"DoubleExpTanks":[],"NextDayServerTime":{}}})", server.UnixTime() + DAY));
    }
    /// The answer to a battle with these records, which the player leaves early.
    engine::Json Fight(std::vector<std::string> records) {
        const engine::Json start = caller.Post("/battle/start", {{"json", R"({"mapId":701,"tank":{"tankId":1}})"}});
        Wait(60);
        engine::WebForm form{{"battleId", start["battleId"].ToText()}};
        records.emplace_back(R"("path":"/battle/end")");
        for (int id = 0; const auto& members : records)
            form.AddField("events[]", fmt::format(R"({{{},"eventId":{}}})", members, id++));
        return caller.Post("/battle/events", form);
    }
    static void Wait(int seconds) { engine::SetNow(engine::Now() + std::chrono::seconds(seconds)); }

    backend::LocalServer server{DataFolder()};
    BareClient caller{*this, server.ClientSettings()};
    const std::int64_t playerId = caller.LogIn()["playerId"].AsInteger();
};
