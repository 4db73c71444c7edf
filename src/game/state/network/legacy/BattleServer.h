#pragma once
#include "engine/Engine.h"

namespace Http {

/// Reports a battle's start, events and end to the game server.
class BattleServer {
public:
    virtual ~BattleServer() = default;
    /// The end of a battle was reported, and the answer is not there yet.
    virtual bool IsWaitingForBattleEnd() const = 0;

    /// As the game server gave it; -1 while a battle is being prepared.
    engine::Property<int> BattleId{-1};
};

}  // namespace Http
