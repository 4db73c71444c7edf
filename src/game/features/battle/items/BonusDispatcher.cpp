/*
 * Turns the victim's maximum armor into experience: divided by a value from the bonus table,
 * capped, rounded to a step, and scaled for instant kills of clanmates.
 */
#include "game/features/battle/items/BonusDispatcher.h"

#include "game/common/scene/MiscToolsCommon.h"
#include "game/features/battle/core/StaticContainer.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/state/config/GameData.h"

using Novaru::Core::Enums::BonusType;

namespace {
constexpr int EXPERIENCE_STEP = 5;
/// Another player states his own armor; this keeps the sums of the rewards from overflowing.
constexpr float MOST_EXPERIENCE = 1e6f;
}  // namespace

int BonusDispatcher::ExperienceBonusAmount(const VehicleController& victim, const VehicleController& attacker,
                                           bool instant) {
    if (&victim == &attacker) return 0;
    const GameData& gameData = *GameData::Instance;
    const int groupDelta = victim.VehicleGroup() - attacker.VehicleGroup();
    const auto& amounts = gameData.bonuses.BonusAmountsData;
    const float divider =
        amounts ? amounts->GetDividerValue(groupDelta, BonusType::Experience, victim.IsBot(), instant) : 1;
    // A divider below 1 counts as 1, which also rules out dividing by zero: an armor of 1000 gives
    // 250 with a divider of 4, but stays 1000 with .5.
    const float exact = std::min(float(victim.MaxArmor()) / std::max(divider, 1.f), MOST_EXPERIENCE);
    const int experience = MiscToolsCommon::Round(engine::RoundToInt(exact), EXPERIENCE_STEP);
    if (!instant || !StaticContainer::AreClanmates(&victim, &attacker)) return experience;
    // The ratio comes after the rounding, so the result need not be a multiple of the step.
    return engine::ToInt(gameData.ClanmateScoreBonusRatio * float(experience));
}
