#pragma once

/// The way from the hangar into a battle.
class HangarBattleEntry {
public:
    /// To the choice of a map; a new player goes straight to the first one.
    virtual void OnToBattleClick() = 0;
    /// The same without that short cut.
    virtual void OnQuestsOk() = 0;

protected:
    ~HangarBattleEntry() = default;
};
