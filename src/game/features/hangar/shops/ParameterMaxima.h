#pragma once
#include "game/features/hangar/shops/Shop.h"

/// The scales of the shops' bars: the most that each parameter can reach in a group of units.
class ParameterMaxima {
public:
    /// Of the target's kind the best item counts, of the other kinds what is installed.
    virtual void RecalcMaxStats(Shop::ItemType calculateTypes, Shop::ItemType targetType) = 0;

protected:
    ~ParameterMaxima() = default;
};
