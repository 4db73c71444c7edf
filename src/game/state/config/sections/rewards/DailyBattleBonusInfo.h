#pragma once
#include "game/state/catalogue/rewards/EntityCommon.h"

/// What the first battle of one day gives.
struct DailyBattleBonusInfo {
    explicit DailyBattleBonusInfo(const engine::Json& day);

    int Day = 0;
    Novaru::Core::Enums::BgColorType BgType = Novaru::Core::Enums::BgColorType::none;
    Novaru::Core::Entity::Common::EntityVipWithAdsCommon Entity;
};
