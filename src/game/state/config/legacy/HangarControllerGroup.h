#pragma once
#include "game/state/config/TableSection.h"

namespace Novaru::Core::Engine {

/// The hangar's rules for the scores box and for refuelling.
class HangarControllerGroup : public TableSection<HangarControllerGroup> {
public:
    HangarControllerGroup() : TableSection("HangarController") {}

    int HideScoresTillLevel = 0;  // the highest level at which the scores box is hidden
    int RefuellingTime = 0;       // seconds for one can

    static auto Table() {
        return std::tuple{KeptOption{"hideScoresTillLevel", &HangarControllerGroup::HideScoresTillLevel},
                          Option{"refuellingTime", &HangarControllerGroup::RefuellingTime}};
    }

private:
    bool OnMissing() override {
        SetIsSet(true);
        return true;
    }
};

}  // namespace Novaru::Core::Engine
