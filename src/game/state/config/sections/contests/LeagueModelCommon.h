#pragma once
#include "engine/data/Json.h"
#include "game/common/identity/League.h"
#include "game/common/prices/Price.h"

namespace Novaru::Core::Leagues::Common {

/// The range of experience of one league, and its award.
struct LeagueModelCommon {
    explicit LeagueModelCommon(const engine::Json& league);

    std::uint64_t MinExperience;
    std::uint64_t MaxExperience;
    Enums::League League;
    std::optional<Prices::Common::Price> Award;
};

}  // namespace Novaru::Core::Leagues::Common
