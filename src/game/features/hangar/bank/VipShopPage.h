#pragma once
#include "engine/Engine.h"

/// The hangar's page on which VIP time is sold.
class VipShopPage : public engine::Component {
public:
    static inline engine::Ref<VipShopPage> Instance;
    /// While it is the active page; the VIP cans of the fuel bar are left to its blinking then.
    static inline engine::PerRun<bool> IsOnScreen;

    virtual bool IsInitialized() const = 0;
};
