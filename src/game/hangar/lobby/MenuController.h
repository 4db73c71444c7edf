#pragma once
#include "engine/Engine.h"

/// The hangar's main menu.
class MenuController : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<MenuController> Instance;

    /// Gives the player the fuel that so many seconds bring.
    virtual void RefuelByTime(double seconds) = 0;
};
