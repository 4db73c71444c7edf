#pragma once

#include "engine/Engine.h"

namespace Bots {

/// Once switched on, adds an AutoMode to the player's soldier in every battle.
class AutoPlay : public engine::Component {
public:
    /// Takes effect in the running battle and in all later ones.
    static void SwitchOn();
    static bool IsOn() { return *_isOn; }

protected:
    void OnWake() override;

private:
    void OnMainTankAppeared() { SteerOwnSoldier(); }
    static void SteerOwnSoldier();

    static inline engine::PerRun<bool> _isOn;
};

}  // namespace Bots
