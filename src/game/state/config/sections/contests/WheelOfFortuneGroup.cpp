/*
 * Loads the wheel's sectors and attempts; a missing section counts as success and changes nothing.
 */
#include "game/state/config/sections/contests/WheelOfFortuneGroup.h"

#include "game/state/config/OptionRecords.h"

using namespace Novaru::Core::Engine;
using Novaru::Core::WheelOfFortune::Common::RoulettItemInfoCommon;

bool WheelOfFortuneGroup::TakePrefs(JsonPrefs& options) {
    const auto section = FindSection(options, ParsingKey());
    if (!section) return true;
    RoulettItems = GetListOfTypeOrEmpty<RoulettItemInfoCommon>(*section, "sectors");
    // The current count is the fallback, so a section without "attempts" keeps it.
    RoulettAttemptsCount = section->ValueInt("attempts", RoulettAttemptsCount);
    SetIsSet(true);
    return true;
}
