#pragma once
#include "game/features/battle/units/UnitPart.h"
#include "game/features/battle/weapons/shooting/ShootingStates.h"
#include "game/features/events/BattleEvents.h"

class IShootable;

/// Turns the fire button into the starts and stops of bursts, and shares those with the unit's copies.
class ShootingController : public UnitPart {
public:
    using Machine = ::ShootingStateMachine::StateMachine;

    VehicleController& CurrentCreature() const { return Unit(); }
    /// The local player's unit chooses its mode by itself; a bot's brain sets that of its unit.
    Machine& ShootingStateMachine() { return _shootingStateMachine; }
    /// The player has let his handheld device fire for him, so he needs no fire button.
    bool IsAutoFire() const { return _isAutoFire; }

    /// A press from before the unit's respawn does not count.
    bool FirePrimaryBtn() const;
    bool PunchBtn() const;

    /// These three act only on the unit's owner.
    void Shoot();
    void StopFire();
    void Punch() const;

    void OnUnitCreated() override;

protected:
    void OnFrame() override;

private:
    void SetShootingMode();
    void Announce(EventOf<EventInfo_II> toOthers, EventOf<EventInfo_II> toSelf) const;
    void StartFireHandler(const BurstEvent& burst);
    void StopFireHandler(const BurstEvent& burst);
    bool IsOrderForThisCopy(const BurstEvent& burst) const;
    void DeathHandler(const KillEvent& kill);

    engine::Ref<IShootable> _weapon;
    Shooting::NoShootState _noShoot{*this};
    Shooting::ManualShootState _manual{*this};
    Shooting::AutomaticShootingState _automatic{*this};
    Machine _shootingStateMachine{{{ShootingStates::noShoot, &_noShoot},
                                   {ShootingStates::manual, &_manual},
                                   {ShootingStates::automatic, &_automatic}}};
    bool _isAutoFire = false, _needsNewPress = false;
};
