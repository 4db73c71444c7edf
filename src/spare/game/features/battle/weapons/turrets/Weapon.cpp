#include "game/features/battle/weapons/turrets/Weapon.h"

#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/events/Dispatcher.h"

using namespace engine;

float Weapon::GetROF(const VehicleController& unit, ShellType shellType) {
    switch (shellType) {
        case ShellType::Usual: return unit.ROF();
        case ShellType::Missile_SACLOS: return VehicleController::DEFAULT_ROCKET_FIRE_RATE;
        case ShellType::IRCM: return unit.IRCMROF();
        default: throw std::out_of_range("shellType");
    }
}

bool Weapon::IsReady() const {
    return ReloadingTimeSeconds() <= Time().scaled - _lastShotTime && !(_owner->IsMine() && _reloading);
}

float Weapon::ReloadingTimeSeconds() const { return IShootable::FIRE_RATE_SECONDS / GetROF(*_owner, _shellType); }

float Weapon::Progress() const {
    return _correctOwnerMagazine > 0 ? float(_shotCounter) / float(_correctOwnerMagazine) : 0;
}

void Weapon::FillReloadingData(const TankData& data) {
    if (_correctOwnerMagazine != 0 && !Approximately(_correctOwnerReload, 0)) return;
    _correctOwnerReload = data.reloadTime;
    _shotCounter = _correctOwnerMagazine = data.magazine;
}

void Weapon::RegisterShot() {
    if (_reloading) return;
    _lastShotTime = Time().scaled;
    _shotCounter = std::max(_shotCounter - 1, 0);
    _reloadingProgress = Progress();
    if (_shotCounter == 0 && _owner->IsBot() && _owner->IsMine()) Reload();
}

void Weapon::Reload() {
    _shotCounter = 0;
    _reloadingProgress = 0;
    _reloading = true;
    _reloadingStartTime = Time().scaled;
}

void Weapon::ForceReload() {
    if (_reloading) return;
    if (_shotCounter < _correctOwnerMagazine) Reload();
    else LogInfo("shotCounter = {} correctOwnerMagazine = {}", _shotCounter, _correctOwnerMagazine);
}

void Weapon::InstantReload() {
    _shotCounter = _correctOwnerMagazine;
    _reloadingProgress = 1;
    _reloading = false;
}

void Weapon::UpdateWeapon() {
    if (!_reloading) return;
    const auto timeInReload = float(Time().scaled - _reloadingStartTime);
    _reloadingProgress = InverseLerp(0, _correctOwnerReload, timeInReload);
    if (timeInReload < _correctOwnerReload) return;
    InstantReload();
    if (_owner->IsMain()) Dispatcher::Send(EventId::MainVehWeaponReloaded, EventInfo_I(_owner->PlayerId()));
}
