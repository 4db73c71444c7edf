#pragma once
#include "game/state/catalogue/rewards/Entity.h"

/// A sector of the options' wheel as a typed record.
struct RoulettItemInfo {
    explicit RoulettItemInfo(const engine::Json& record);
    int SectorIndex() const { return sector - 1; }

    int sector = 0;
    Novaru::Entity entity;
    Novaru::Core::Enums::BgColorType bgType;
};
