#pragma once

#include "engine/Engine.h"

namespace Bots {

/// Gives the player's soldier an AutoMode in every battle, once the run has asked for that.
class AutoPlay : public engine::Component {
public:
    /// Holds for the battle that is running, and for every later one.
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
