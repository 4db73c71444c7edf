/*
 * Reads the weekly tournament's section into awards by area and an end time, and keeps the
 * section's reader beside them.
 */
#include "game/state/config/sections/contests/TournamentAwardsGroup.h"

#include "game/state/config/OptionRecords.h"

using namespace Novaru::Core::Engine;
using namespace Novaru::Core::WeeklyAwards::Common;

namespace {

TournamentAwardsGroup::AwardsByArea GetWeeklyAwardsOrEmpty(const JsonPrefs& section) {
    TournamentAwardsGroup::AwardsByArea awards;
    // The lookup by area creates a list at its first award, which is why an area without awards
    // has no key.
    for (WeeklyAwardsArea area : engine::ValuesOf<WeeklyAwardsArea>())
        ForEachEntry(section, KeyOf(area),
                     [&](const engine::Json& award) { awards[area].emplace_back(area, JsonPrefs(award)); });
    return awards;
}

}  // namespace

bool TournamentAwardsGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    // Fails before anything is assigned, so the values of an earlier load stay.
    if (!section) return false;
    TournamentAwardsJSONPrefs = section;
    WeeklyAwards = GetWeeklyAwardsOrEmpty(*section);
    WeeklyTournamentEndTime = section->ValueLong("endTime");
    SetIsSet(true);
    return true;
}
