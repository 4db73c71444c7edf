/*
 * Measures two costly requests of a world with 10,000 accounts: one player's score boards and the
 * closing of a tournament week. CrowdedWorld fills a database in its own folder and lets everyone
 * earn experience, and both benchmarks then work on it inside transactions.
 */
#include "Aim.h"
#include "backend/paths/Paths.h"

using namespace backend;

namespace {

/// 10,000 accounts, all in clans.
struct CrowdedWorld : Bench {
    static constexpr int ACCOUNTS = 10'000, CLAN_SIZE = 20;

    CrowdedWorld() {
        // One transaction spans all the inserts, since a commit for each account would make the
        // setup far slower.
        Database::Transaction transaction(world.database);
        std::int64_t clanId = 0;
        for (int index = 0; index < ACCOUNTS; ++index) {
            const std::int64_t id = world.accounts.Create(std::to_string(index)).playerId;
            // Account 0 founds a clan and 1 to 19 join it, account 20 founds the next, which makes
            // 500 clans.
            if (index % CLAN_SIZE == 0) clanId = world.clans.Create(std::to_string(index), "clan_1", id);
            else world.clans.AddMember(clanId, id);
        }
        transaction.Commit();
        PlayAWeek();
    }
    /// The last account earns least, so its place is the most work to find.
    void PlayAWeek() {
        Database::Transaction transaction(world.database);
        world.tournament.EndTime();
        for (int id = 1; id <= ACCOUNTS; ++id) {
            Account account = world.accounts.FindById(id).value();
            // The gain falls with the id: account 1 gets 9999 and account 10,000 gets 0.
            account.profile.Set("Experience", account.profile["Experience"].AsInteger() + ACCOUNTS - id);
            world.accounts.Store(account);
            world.tournament.NoteEndedBattle(id);
        }
        transaction.Commit();
    }

    ::TempFolder folder;
    // Declared after the folder, so the database is closed before its folder goes.
    World world{engine::Resources::FindFolder() / "server", folder.path / "server.sqlite"};
};

}  // namespace

static void BoardsAmong10000Accounts(benchmark::State& state) {
    CrowdedWorld crowd;
    const std::string path = "/statistics/setScore";
    const PathHandler handler = AllPaths().at(path);
    for (auto _ : state) {
        Database::Transaction transaction(crowd.world.database);
        // 9999 is the name given to the account created last, the one with the least gain.
        benchmark::DoNotOptimize(Call(crowd.world, engine::WebForm{{"device", "9999"}}).Run(path, handler));
        transaction.Commit();
    }
}
AIM(BoardsAmong10000Accounts, Under, 20);

static void CloseWeekOf10000Accounts(benchmark::State& state) {
    CrowdedWorld crowd;
    int days = 0;
    for (auto _ : state) {
        // The days add up, 7, 14, 21, so each round closes a later week.
        crowd.world.calendar.SetDaysAhead(days += 7);
        Database::Transaction transaction(crowd.world.database);
        crowd.world.tournament.CloseWeekIfOver();
        transaction.Commit();
        // The closed week needs a successor with new results, whose making must not count.
        state.PauseTiming();
        crowd.PlayAWeek();
        state.ResumeTiming();
    }
}
AIM(CloseWeekOf10000Accounts, Under, 1000);
