#include "Community.h"
#include "backend/storage/Feedback.h"

using namespace backend;

namespace {

struct RemovedAccounts : Community {
    /// As its host does it, with a tool of his own.
    void Remove(std::int64_t id) {
        server.Visit([&](World& world) { world.database.Run("DELETE FROM accounts WHERE id = ?", {id}); });
    }
    static std::string Ids(const Json& rows) { return Column(rows, "id"); }
};

TEST_F(RemovedAccounts, AreForgottenEverywhere) {
    BareClient ann = Join(LEVEL_4), bob = Join();
    AddAccounts(1);
    server.Visit([](World& world) {
        for (const auto& [captain, mate] : {std::pair{2, 1}, {3, 4}}) {
            const std::int64_t clan = world.clans.Create(fmt::format("Clan {}", captain), "clan_2", captain);
            world.clans.AddMember(clan, mate);
            world.platoons.Create(captain);
            world.platoons.Join(world.platoons.Of(captain)->id, mate);
            world.friendships.Set(captain, 1, Friendship::Pending);
            Feedback::Keep(world.database, captain, {0, "Hello", "captain@example.com"});
        }
        for (const int fighter : {1, 2, 3}) world.tournament.NoteEndedBattle(fighter);
    });
    ann.Post("/chat/setMessage", {{"text", "Hello"}});
    Remove(2);
    const std::string news = caller.Post("/chat/getMessages").ToText();
    EXPECT_THAT(news, testing::HasSubstr(R"("Platoons":[])"));
    EXPECT_THAT(news, testing::Not(testing::HasSubstr("Hello")));

    Remove(3);
    LocalServer restarted(DataFolder(), {}, {}, 7);
    caller.TurnTo(restarted.ClientSettings());
    EXPECT_EQ(Ids(Boards()["allTime"]["world"]["leaderBoard"]), "1 4");
    EXPECT_EQ(caller.Post("/statistics/friends")["status"], 1);
    restarted.Visit([](World& world) {
        EXPECT_EQ(world.clans.Of(1)->Commander(), 1);
        EXPECT_TRUE(world.friendships.Asking(1).empty());
        EXPECT_FALSE(world.platoons.Of(4));
        for (const int captain : {2, 3}) EXPECT_TRUE(Feedback::MessagesOf(world.database, captain).empty());
    });

    bob.TurnTo(restarted.ClientSettings());
    EXPECT_EQ(bob.LogIn()["playerId"], 5) << "he begins anew";
}

TEST_F(RemovedAccounts, LeaveADeviceThatHadOnlyLoggedInToItsOwnAccount) {
    BareClient ann = Join(), bob = Join();
    server.Visit([&](World& world) { world.accounts.MoveDevice(bob.token, {}, 2); });
    Remove(2);
    EXPECT_EQ(bob.LogIn()["playerId"], 3);
}

}  // namespace
