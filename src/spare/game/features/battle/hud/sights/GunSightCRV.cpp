/*
 * Switches the missile mark between two colours on two events. A launch request lights it if the
 * own weapon is ready at that moment, and a request that is withdrawn puts it out. Firing the
 * guided missile puts it out as well.
 */
#include "engine/interface/Sprite.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/events/Dispatcher.h"

/// The mark of the guided missile: lit while a launch is asked for and the weapon is ready, until the missile is fired.
class GunSightCRV : public engine::Component {
protected:
    void OnWake() override {
        Light(false);
        Dispatcher::Subscribe(EventId::SACLOSLaunchRequired, engine::On<&GunSightCRV::OnLaunchRequired>(this));
        Dispatcher::Subscribe(EventId::SecondaryWeaponUsed, engine::On<&GunSightCRV::OnSecondaryWeaponUsed>(this));
    }

private:
    // Without an own unit, or a shootable part on it, the answer is no.
    static bool IsWeaponReady() {
        const VehicleController* own = BattleController::MyVehicle();
        const IShootable* weapon = own ? own->FindPart<IShootable>() : nullptr;
        return weapon && weapon->IsReady();
    }

    // Readiness is read only when this event comes, so the mark does not follow later changes of
    // the weapon.
    void OnLaunchRequired(bool isRequired) { Light(isRequired && IsWeaponReady()); }
    void OnSecondaryWeaponUsed(const SecondaryWeaponEvent& use) {
        // Shots of other players and of other shell types leave the mark alone.
        if (use.playerId == BattleController::MyPlayerId() && use.shellType == int(ShellType::Missile_SACLOS))
            Light(false);
    }
    void Light(bool isLit) {
        _sprMissileAimed->SetColor(isLit ? _missileAimedActiveColor : _missileAimedInactiveColor);
    }

    engine::Ref<ui::Sprite> _sprMissileAimed;
    ui::Color _missileAimedActiveColor, _missileAimedInactiveColor;
};

COMPONENT(GunSightCRV, _sprMissileAimed, _missileAimedActiveColor, _missileAimedInactiveColor);
