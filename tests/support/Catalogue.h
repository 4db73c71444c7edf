/*
 * Fixes the server time and the player's level for a test, and builds prices in either currency.
 * Constructing the game already sets the clock to START and starts it; a later SetTime gives the
 * server time anew and starts the clock again.
 */
#pragma once
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Game.h"
#include "support/ServerOptions.h"

/// The game with the server's clock running, for tests of what is sold and for how long.
class GameWithClock : public Game {
public:
    static constexpr std::int64_t START = 2'000'000'000;

    GameWithClock() { SetTime(START); }
    void SetTime(std::int64_t unixSeconds) {
        GameData& gameData = Get<GameData>();
        GameData::TakeServerTime(unixSeconds);
        gameData.StartClock();
    }
    void ReachLevel(int level) {
        auto& profile = Get<ProfileInfo>();
        // Each round lifts the experience to the next threshold, or by one point where that
        // threshold is not above the present value, so that the experience grows in every round.
        while (profile.Level() < level)
            profile.SetExperience(std::max(profile.NextExperience(), profile.Experience() + 1));
    }
};

constexpr Novaru::Core::Prices::Common::Price Silver(int value) {
    return {value, Novaru::Core::Prices::Common::PriceCurrency::Silver};
}
constexpr Novaru::Core::Prices::Common::Price Gold(int value) {
    return {value, Novaru::Core::Prices::Common::PriceCurrency::Gold};
}
