/*
 * Builds one daily task from its JSON: the two rewards are read first, then the plain fields, and
 * last the goal is put into the units and range that the cards rely on.
 */
#include "game/features/hangar/rewards/tasks/Quest.h"

#include "game/common/data/CollectionExtensions.h"
#include "game/common/prices/SimplePrice.h"

namespace Novaru::SubCore::Quests {

using CollectionExtensions::Extract;

namespace {
constexpr int METRES_PER_KILOMETRE = 1000;

// A value that is not an object, such as a missing reward, gives no price.
std::optional<Core::Prices::Common::Price> ReadPrice(const engine::Json& price) {
    if (!price.IsObject()) return {};
    return Core::Prices::Common::SimplePrice::FromDictionary(price).ToPrice();
}
}  // namespace

Quest::Quest(const engine::Json& task) : Reward{ReadPrice(task["reward"]["base"]), ReadPrice(task["reward"]["vip"])} {
    Extract(task, "slotIndex", SlotId, false);
    Extract(task, "action", Action, false);
    Extract(task, "expirationTime", ExpirationTime, false);
    Extract(task, "isRewardReceived", IsRewardReceived, false);
    Extract(task, "amount", Amount, false);
    Extract(task, "progress", Progress, false);
    Extract(task, "difficulty", Difficulty, false);
    // A goal of 2500 metres becomes 2, since Amount is an int, while a progress of 2500 becomes
    // 2.5.
    if (Action == "move") {
        Amount /= METRES_PER_KILOMETRE;
        Progress /= METRES_PER_KILOMETRE;
    }
    // QuestPrefab divides by Amount, so it must not be 0.
    Amount = std::max(Amount, 1);
}

}  // namespace Novaru::SubCore::Quests
