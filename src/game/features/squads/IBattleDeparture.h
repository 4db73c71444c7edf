#pragma once
#include "engine/core/Ref.h"

/// The hangar's entry into a battle, for squad members who follow their captain.
class IBattleDeparture {
public:
    /// None outside the hangar.
    static inline engine::Ref<IBattleDeparture> Current;

    /// Whether this is a map that the server has enabled and this build has, whatever the player's level.
    virtual bool IsEnabledMap(int mapId) const = 0;
    virtual void FollowCaptain(int mapId) = 0;
    virtual bool IsBattleEntering() const = 0;

protected:
    ~IBattleDeparture() = default;
};
