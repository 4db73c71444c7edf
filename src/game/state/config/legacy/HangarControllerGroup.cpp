#include "game/state/config/legacy/HangarControllerGroup.h"

#include "game/state/config/OptionRecords.h"

namespace Novaru::Core::Engine {

bool HangarControllerGroup::TakePrefs(JsonPrefs& options) {
    if (const auto section = FindSection(options, ParsingKey())) {
        HideScoresTillLevel = section->ValueInt("hideScoresTillLevel", HideScoresTillLevel);
        RefuellingTime = section->ValueInt("refuellingTime");
    }
    SetIsSet(true);
    return true;
}

}  // namespace Novaru::Core::Engine
