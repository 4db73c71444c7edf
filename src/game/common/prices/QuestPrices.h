#pragma once

/// What a completed chain of quests pays, in gold: the server pays it, and pages may show it.
namespace QuestPrices {

constexpr int OfChain(bool isVip) { return isVip ? 10 : 3; }

}  // namespace QuestPrices
