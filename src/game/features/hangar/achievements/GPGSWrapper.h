#pragma once

/// Reports changes of the player's money as events of the games service.
namespace GPGSWrapper {

/// The first report only notes the totals.
void LogBalanceChange(int silverTotal, int goldTotal);

}  // namespace GPGSWrapper
