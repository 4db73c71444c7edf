#pragma once
#include "game/common/prices/Price.h"

/// Who may form a squad and what it costs: the options' "Platoons". Without them squads are off.
struct SquadParameters {
    /// Settings that lack a key leave squads off.
    static SquadParameters FromDictionary(const engine::Json& dictionary);

    bool isEnabled = false;
    bool isOnlyFriends = false;
    std::int64_t lifeTime = 0;
    int maxPlayers = 0;
    int playerLevel = 0;
    std::optional<Novaru::Core::Prices::Common::Price> price;
    int roomLevel = 0;
    std::int64_t waitingTime = 0;
};
