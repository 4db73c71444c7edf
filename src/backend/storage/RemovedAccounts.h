#pragma once

namespace backend {

class Database;

/// Lets the database forget a player as soon as his row in "accounts" is deleted, whoever does that: the server's host
/// may use a tool of his own, also while the server runs.
void ForgetRemovedAccounts(Database& database);

}  // namespace backend
