#pragma once
#include "engine/Engine.h"
#include "game/common/identity/Player.h"

/// Shows a player's picture.
class Avatar : public engine::Component {
public:
    /// A placeholder stands for this player until the picture comes.
    virtual void Init(const NV::Models::Player& player) = 0;
    virtual void DownloadAvatar() = 0;
};
