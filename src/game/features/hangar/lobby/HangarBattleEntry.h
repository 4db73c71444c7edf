#pragma once

/// Starts a battle from the hangar.
class HangarBattleEntry {
public:
    /// Opens the map selection; a new player goes straight to the first map instead.
    virtual void OnToBattleClick() = 0;
    /// Opens the map selection, even for a new player.
    virtual void OnQuestsOk() = 0;

protected:
    ~HangarBattleEntry() = default;
};
