#pragma once
#include "game/features/hangar/shops/Shop.h"

/// The scales of the shops' bars: the most that each parameter can reach in a group of units.
class ParameterMaxima {
public:
    /// Recomputes the maxima from the best item of the target type and the installed items of the other types.
    virtual void RecalcMaxStats(Shop::ItemType calculateTypes, Shop::ItemType targetType) = 0;

protected:
    ~ParameterMaxima() = default;
};
