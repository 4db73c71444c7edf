#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/contests/RoulettItemInfoCommon.h"

/// The sectors of the wheel of fortune, and how often it may be spun.
class WheelOfFortuneGroup : public Novaru::Core::Engine::GameDataItemOf<WheelOfFortuneGroup> {
public:
    WheelOfFortuneGroup() : GameDataItemOf("WheelOfFortune") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::vector<Novaru::Core::WheelOfFortune::Common::RoulettItemInfoCommon> RoulettItems;
    int RoulettAttemptsCount = 0;
};
