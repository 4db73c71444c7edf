#pragma once
#include "game/features/battle/units/UnitPart.h"
#include "game/features/battle/weapons/shooting/ShootingStates.h"
#include "game/features/events/EventId.h"

class IShootable;
struct EventInfo_II;

/// Turns the fire button into the starts and stops of bursts, and shares those with the unit's copies.
class ShootingController : public UnitPart, public ShootingStateMachine::IStateMachineSlave {
public:
    using Machine = ::ShootingStateMachine::StateMachine<Shooting::State, ShootingStates>;

    VehicleController& CurrentCreature() const { return Unit(); }
    /// The local player's unit chooses its mode by itself; a bot's brain sets that of its unit.
    Machine& ShootingStateMachine() { return _shootingStateMachine; }
    /// The player has let his handheld device fire for him, so he needs no fire button.
    bool IsAutoFire() const { return _isAutoFire; }

    bool FirePrimaryBtn() const;
    bool PunchBtn() const;

    /// These three act only on the unit's owner.
    void Shoot();
    void StopFire();
    void Punch() const;

    void OnUnitCreated() override;

protected:
    void OnFrame() override { _shootingStateMachine.Update(); }

private:
    void SetShootingMode();
    void Announce(EventId toOthers, EventId toSelf) const;
    void StartFireHandler(const EventInfo_II& burst);
    void StopFireHandler(const EventInfo_II& burst);
    bool IsOrderForThisCopy(const EventInfo_II& burst) const;
    void DeathHandler(const EventInfo_II& kill);

    engine::Inject<engine::Preferences> _preferences;
    engine::Ref<IShootable> _weapon;
    Shooting::NoShootState _noShoot{*this};
    Shooting::ManualShootState _manual{*this};
    Shooting::AutomaticShootingState _automatic{*this};
    Machine _shootingStateMachine{{{ShootingStates::noShoot, &_noShoot},
                                   {ShootingStates::manual, &_manual},
                                   {ShootingStates::automatic, &_automatic}}};
    bool _isAutoFire = false;
};
