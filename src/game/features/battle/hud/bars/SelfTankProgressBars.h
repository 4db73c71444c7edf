#pragma once
#include "engine/Engine.h"

class ProgressBar;
class ReloadIndicator;
struct HealthEvent;
namespace ui {
class TextMesh;
}

/// The own unit's armor, magazine and reload. It registers itself with the unit's weapon, which updates it.
class SelfTankProgressBars : public engine::Component {
public:
    /// How full the magazine is, from 0 to 1, and its cartridges.
    void UpdateBar(float percentage, int ammunition);
    /// Shows the armor anew.
    void Refresh();

    engine::Ref<ReloadIndicator> reloadIndicator;

protected:
    void OnWake() override;

private:
    void OnMainTankAppeared();
    void OnHealthChanged(const HealthEvent& health);
    void OnRespawned(int playerId);

    engine::Ref<ProgressBar> _armorProgressBar, _weaponReloadProgressBar;
    engine::OptionalRef<ProgressBar> _forceReloadProgressBar;
    engine::OptionalRef<ui::TextMesh> _armor, _maxArmor, _magazine, _magazineSize;
};
