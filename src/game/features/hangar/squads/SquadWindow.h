#pragma once
#include "engine/Engine.h"

/// The window with the player's squad.
class SquadWindow {
public:
    static inline engine::Ref<SquadWindow> Instance;

    virtual void Show() = 0;

protected:
    ~SquadWindow() = default;
};
