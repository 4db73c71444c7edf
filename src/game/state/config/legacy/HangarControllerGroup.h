#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// Two rules of the hangar.
class HangarControllerGroup : public GameDataItemOf<HangarControllerGroup> {
public:
    HangarControllerGroup() : GameDataItemOf("HangarController") {}
    bool TakePrefs(JsonPrefs& options) override;

    int HideScoresTillLevel = 0;  // the highest level at which the scores box is hidden
    int RefuellingTime = 0;       // seconds for one can
};

}  // namespace Novaru::Core::Engine
