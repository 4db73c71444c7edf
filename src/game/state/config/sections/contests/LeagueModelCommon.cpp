/*
 * Fills one league's record from its JSON object, with a fallback for the bounds and the league
 * itself.
 */
#include "game/state/config/sections/contests/LeagueModelCommon.h"

#include "game/common/data/CollectionExtensions.h"

namespace Novaru::Core::Leagues::Common {

using CollectionExtensions::ExtractOrDefault;

LeagueModelCommon::LeagueModelCommon(const engine::Json& league)
    : MinExperience(ExtractOrDefault<std::uint64_t>(league, "minExperience")),
      MaxExperience(ExtractOrDefault<std::uint64_t>(league, "maxExperience")),
      League(ExtractOrDefault(league, "league", Enums::League::None)) {
    // Without this key Award stays empty, so test it before use.
    if (league.Has("award")) Award = Prices::Common::Price::FromDictionary(league["award"]);
}

}  // namespace Novaru::Core::Leagues::Common
