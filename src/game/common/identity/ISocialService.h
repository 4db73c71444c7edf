#pragma once
#include "game/common/identity/Player.h"

/// The game's link to one social network.
class ISocialService {
public:
    /// The player's id on that network.
    virtual std::string Uid() const = 0;
    /// The logged-in player; empty before the login.
    virtual std::optional<NV::Models::Player> Player() const = 0;

protected:
    ~ISocialService() = default;
};
