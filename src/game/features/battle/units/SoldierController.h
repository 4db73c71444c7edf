#pragma once
#include "engine/Engine.h"

/// A soldier in a battle.
class SoldierController : public engine::Component {
public:
    /// Whether it is the one that this client's player leads.
    virtual bool IsMain() const = 0;
};
