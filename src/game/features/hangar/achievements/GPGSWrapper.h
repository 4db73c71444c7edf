#pragma once

/// Reports changes of the player's money as events of the games service.
namespace GPGSWrapper {

/// An account's first call only stores the totals, as it has nothing to compare them with.
void LogBalanceChange(int silverTotal, int goldTotal);

}  // namespace GPGSWrapper
