#include "game/state/config/sections/rewards/LevelUpAwardGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool LevelUpAwardGroup::TakePrefs(JsonPrefs& options) {
    if (!options.Contains(ParsingKey())) return true;
    // The server writes the list beside the section, under the plural.
    LevelUpBonusInfos = GetListOfTypeOrEmpty<LevelUpAwards::LevelUpBonusCommon>(options, "LevelUpAwards/levels");
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
