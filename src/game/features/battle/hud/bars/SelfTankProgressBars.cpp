/*
 * Feeds the bars and labels of the own unit along two paths. Battle events lead to Refresh, which
 * reads the armor straight from the unit and keeps no copy. Magazine and reload come in through
 * UpdateBar, which the weapon calls once OnMainTankAppeared has handed it this component.
 */
#include "game/features/battle/hud/bars/SelfTankProgressBars.h"

#include "engine/interface/TextMesh.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/bars/ReloadIndicator.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/IShootable.h"
#include "game/features/events/Dispatcher.h"
#include "game/ui/indicators/ProgressBar.h"

using namespace engine;

COMPONENT(SelfTankProgressBars, reloadIndicator, _armorProgressBar, _weaponReloadProgressBar, _forceReloadProgressBar,
          _armor, _maxArmor, _magazine, _magazineSize);

namespace {
constexpr int RESPAWN_PRIORITY = 1;
constexpr float LOW_ARMOR = .25f;
}  // namespace

void SelfTankProgressBars::OnWake() {
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&SelfTankProgressBars::OnMainTankAppeared>(this));
    Dispatcher::Subscribe(EventId::TankHealthChanged, On<&SelfTankProgressBars::OnHealthChanged>(this));
    Dispatcher::Subscribe(EventId::TankRespawned, On<&SelfTankProgressBars::OnRespawned>(this), RESPAWN_PRIORITY);
}

void SelfTankProgressBars::OnMainTankAppeared() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own) return;
    Refresh();
    // Starts out as a full bar with a full magazine, since the weapon has not been handed this
    // component yet.
    UpdateBar(1, own->Data().magazine);
    if (_magazineSize) _magazineSize->SetText(fmt::format("/ {}", own->Data().magazine));
    if (auto* weapon = own->FindPart<IShootable>()) weapon->SetProgressBar(this);
}

void SelfTankProgressBars::OnHealthChanged(const HealthEvent& health) {
    // The event carries a player's id, so changes to other units are dropped here.
    if (health.playerId == BattleController::MyPlayerId()) Refresh();
}

void SelfTankProgressBars::OnRespawned(int playerId) {
    if (playerId == BattleController::MyPlayerId()) Refresh();
}

void SelfTankProgressBars::Refresh() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own) return;
    const float share = InverseLerp(0, float(own->MaxArmor()), float(own->Armor()));
    _armorProgressBar->SetPercentage(share);
    _armorProgressBar->SetBarColor(ui::Color(share < LOW_ARMOR ? "danger" : "good"));
    if (_armor) _armor->SetText(std::to_string(own->Armor()));
    if (_maxArmor) _maxArmor->SetText(fmt::format("/ {}", own->MaxArmor()));
}

void SelfTankProgressBars::UpdateBar(float percentage, int ammunition) {
    _weaponReloadProgressBar->SetPercentage(percentage);
    // Shows the same progress as the main reload bar in scenes that have this second one.
    if (_forceReloadProgressBar) _forceReloadProgressBar->SetPercentage(percentage);
    if (_magazine) _magazine->SetText(std::to_string(ammunition));
}
