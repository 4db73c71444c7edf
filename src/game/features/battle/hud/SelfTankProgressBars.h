#pragma once

/// The own unit's magazine and reload, as the interface shows them. It registers itself with the unit's weapon.
class SelfTankProgressBars {
public:
    /// How full the magazine is, from 0 to 1, and its cartridges.
    virtual void UpdateBar(float percentage, int ammunition) = 0;
    /// The ring of a running reload: its length in seconds, and how far it has come.
    virtual void SetReloadTime(float seconds) = 0;
    virtual void SetReloadPercentage(float percentage) = 0;

protected:
    ~SelfTankProgressBars() = default;
};
