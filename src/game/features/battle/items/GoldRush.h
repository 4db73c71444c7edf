#pragma once

/// The pot of gold into which players stake, and which its leader may collect.
class GoldRush {
public:
    virtual void SetActivated(bool isActivated) = 0;
    /// Sends the local player's stake to the master.
    virtual void MakeStake(int gold) = 0;

    // These follow the room's properties.
    virtual void SetTotalStake(int gold) = 0;
    virtual void SetLeader(int playerId) = 0;
    virtual void SetAwardPermission(bool isAllowed) = 0;

protected:
    ~GoldRush() = default;
};
