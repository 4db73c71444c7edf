#pragma once
#include "engine/Engine.h"
#include "game/common/identity/Player.h"

/// Shows a player's picture.
class Avatar : public engine::Component {
public:
    /// Starts showing this player's picture, with a placeholder until it has loaded.
    virtual void Init(const NV::Models::Player& player) = 0;
    virtual void DownloadAvatar() = 0;
};
