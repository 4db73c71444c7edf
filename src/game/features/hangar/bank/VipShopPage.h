#pragma once
#include "engine/Engine.h"

/// The hangar's page on which VIP time is sold.
class VipShopPage : public engine::Component {
public:
    static inline engine::Ref<VipShopPage> Instance;
    /// True while this is the active page; the page then blinks the fuel bar's VIP cans itself.
    static inline engine::PerRun<bool> IsOnScreen;

    virtual bool IsInitialized() const = 0;
};
