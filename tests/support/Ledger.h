#pragma once
#include <string>
#include <vector>

#include "backend/World.h"

/// Checks a game server's bookkeeping from outside: every change of a purse or of belongings must be a purchase at the
/// catalogue's price, or an earning, and each of them counts once. The database itself notes the changes, so those of
/// a server that was killed are there, too.
class Ledger {
public:
    /// The rules that the server needs for this: no discounts on what is paid with gold or silver.
    static engine::Json Rules();
    static void Open(backend::World& world);
    /// A line for each change since the last time that nothing explains.
    static std::vector<std::string> Audit(backend::World& world);
};
