#pragma once

#include "engine/Engine.h"

/// The bots of the running battle, of which the master removes one when a player needs a place.
class IBotRoster {
public:
    static constexpr int FIRST_BOT_ID = 900;
    static bool IsBotId(int playerId) { return playerId >= FIRST_BOT_ID; }

    /// None in a battle without bots.
    static inline engine::Ref<IBotRoster> Current;

    /// Removes a bot, and delays the creation of the next one.
    virtual void KickBot(int botId) = 0;

protected:
    ~IBotRoster() = default;
};
