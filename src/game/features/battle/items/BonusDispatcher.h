#pragma once

class VehicleController;

/// The rewards of a battle.
class BonusDispatcher {
public:
    /// The experience for a kill: credited at once if `instant`, otherwise dropped as a pick-up.
    static int ExperienceBonusAmount(const VehicleController& victim, const VehicleController& attacker, bool instant);
};
