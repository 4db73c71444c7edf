#pragma once
#include "game/state/config/TableSection.h"
#include "game/state/config/sections/contests/RoulettItemInfoCommon.h"

/// The sectors of the wheel of fortune, and how often it may be spun.
class WheelOfFortuneGroup : public Novaru::Core::Engine::TableSection<WheelOfFortuneGroup> {
public:
    WheelOfFortuneGroup() : TableSection("WheelOfFortune") {}

    std::vector<Novaru::Core::WheelOfFortune::Common::RoulettItemInfoCommon> RoulettItems;
    int RoulettAttemptsCount = 0;

    static auto Table() {
        using namespace Novaru::Core::Engine;
        return std::tuple{Option{"sectors", &WheelOfFortuneGroup::RoulettItems},
                          KeptOption{"attempts", &WheelOfFortuneGroup::RoulettAttemptsCount}};
    }
};
