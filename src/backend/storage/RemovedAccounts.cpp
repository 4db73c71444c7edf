#include "backend/storage/RemovedAccounts.h"

#include "backend/storage/Database.h"

namespace backend {

/// "players" keeps the row, so that no other account gets the id, and "payments" the receipts that were redeemed.
void ForgetRemovedAccounts(Database& database) {
    Database::Transaction transaction(database);
    database.Run("DROP TRIGGER IF EXISTS accountRemoved");
    database.Run(R"(CREATE TRIGGER accountRemoved AFTER DELETE ON accounts BEGIN
        UPDATE players SET needsReload = 1 WHERE id IN (SELECT player FROM clanMembers
            WHERE clan = (SELECT clan FROM clanMembers WHERE player = old.id));
        INSERT OR IGNORE INTO platoonNews SELECT player FROM platoonPlayers
            WHERE platoon = (SELECT platoon FROM platoonPlayers WHERE player = old.id);

        -- A device that had only logged in goes back to the account of its first start.
        UPDATE devices SET token = NULL, account = (SELECT id FROM accounts WHERE accounts.device = devices.device)
            WHERE account = old.id;
        DELETE FROM devices WHERE account IS NULL;
        DELETE FROM playerCards WHERE player = old.id;
        DELETE FROM logins WHERE player = old.id;
        DELETE FROM socialLinks WHERE player = old.id;
        DELETE FROM battles WHERE player = old.id;
        DELETE FROM answers WHERE player = old.id;
        DELETE FROM feedback WHERE player = old.id;
        DELETE FROM friendships WHERE old.id IN (player, other);
        DELETE FROM chatMessages WHERE sender = old.id;
        DELETE FROM chatBlacklists WHERE old.id IN (player, other);
        DELETE FROM tournamentFighters WHERE player = old.id;
        DELETE FROM scores WHERE entrant = old.id AND area <> 'clans';

        DELETE FROM clanMembers WHERE player = old.id;
        DELETE FROM clanApplications WHERE player = old.id;
        DELETE FROM clans WHERE id NOT IN (SELECT clan FROM clanMembers);
        DELETE FROM scores WHERE area = 'clans' AND entrant NOT IN (SELECT id FROM clans);

        DELETE FROM platoons WHERE owner = old.id;
        DELETE FROM platoonPlayers WHERE player = old.id OR platoon NOT IN (SELECT id FROM platoons);
        DELETE FROM platoonInvitations WHERE player = old.id OR platoon NOT IN (SELECT id FROM platoons);
        END)");
    transaction.Commit();
}

}  // namespace backend
