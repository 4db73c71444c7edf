#pragma once

#include "engine/physics/LayerMask.h"
#include "game/features/battle/shells/ShellType.h"

class BaseTurret;
class BattleItem;
class ITargetable;
class VehicleController;

/// The explosion of the item on the same object. It hurts friends and enemies alike, unless they are behind cover.
class Blast : public engine::Component {
public:
    /// Hurts the units and turrets within the consumable's radius, and sets off the mines there. Called only on the
    /// client that deals the item's damage. Hits on units are credited to `killerId`, those on turrets always to the
    /// item's owner.
    void Explode(int killerId) const;
    /// Shows the explosion on this client.
    void Show() const;

protected:
    void OnWake() override;

private:
    const std::string& EffectPath() const;
    void ExplodeTurret(const BaseTurret& turret) const;
    void ExplodePlayer(VehicleController& unit, int killerId) const;
    bool CheckVictimAvailability(const ITargetable& target) const;

    /// The types that its hits on units and those on turrets are sent with.
    ShellType _shellType = ShellType::Landmine, _turretShellType = ShellType::Landmine;
    /// The layers that give cover.
    engine::LayerMask _vehCheckMask;
    /// The lines that look for cover begin this far above the item.
    float _height = .5f;
    /// Cover protects turrets, too.
    bool _sparesCoveredTurrets = false;
    /// A head within the radius is hit even if the body is outside.
    bool _reachesHeadsAlone = false;
    std::string _explosionLowEffectPath, _explosionHighEffectPath;

    engine::Ref<BattleItem> _item;
};
