/*
 * Keeps track of which numbered places of the map are free for a bonus. A number is in the free
 * list from OnWake until it is drawn or locked, and returns to its end when unlocked.
 */
#include "game/features/battle/pickups/BonusPoints.h"

#include "engine/text/Strings.h"
#include "game/common/logging/Log.h"
#include "game/common/random/RandomTools.h"

using Novaru::Core::Analysis::Log;

COMPONENT(BonusPoints);

namespace {
int NumberIn(std::string_view name) {
    // "Point12" gives 12. A name without digits gives an empty rest and so 0; the bound is needed
    // because substr throws when it starts past the end.
    const std::size_t firstDigit = std::min(name.find_first_of("0123456789"), name.size());
    return engine::ParseInteger(name.substr(firstDigit)).value_or(0);
}
}  // namespace

void BonusPoints::OnWake() {
    _instance = this;
    for (engine::SceneObject* child : Owner().Children()) {
        const int number = NumberIn(child->Name());
        if (_points.try_emplace(number, child).second) _free.push_back(number);
        else Log::Error(fmt::format("Invalid bonus point number ({0})", number), Owner());
    }
}

std::optional<BonusPoints::Point> BonusPoints::GetRandomPoint() {
    if (!_instance || _instance->_free.empty()) return std::nullopt;
    // The point that was freed last is drawn only if there is no other.
    const std::vector<int>& free = _instance->_free;
    // The number is copied out, since LockPoint erases it from this very list.
    const int number = free[std::size_t(MiscToolsCommon::random.Next(int(free.size()) - 1))];
    LockPoint(number);
    return Point{number, _instance->_points.at(number)->WorldPosition()};
}

void BonusPoints::LockPoint(int number) {
    if (_instance) std::erase(_instance->_free, number);
}

void BonusPoints::UnlockPoint(int number) {
    if (Has(number)) _instance->_free.push_back(number);
}
