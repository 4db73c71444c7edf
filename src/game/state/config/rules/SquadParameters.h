#pragma once
#include "game/common/prices/Price.h"

/// Who may form a squad and what it costs: the options' "Platoons". Without them squads are off.
struct SquadParameters {
    /// Throws when a member is missing.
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
