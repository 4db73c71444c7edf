#pragma once
#include "engine/Engine.h"

/// A soldier in a battle.
class SoldierController : public engine::Component {
public:
    /// Whether this is the local player's soldier.
    virtual bool IsMain() const = 0;
};
