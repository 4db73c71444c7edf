#pragma once

#include "engine/physics/LayerMask.h"
#include "game/features/battle/shells/ShellType.h"

class BaseTurret;
class BattleItem;
class ITargetable;
class VehicleController;

/// The explosion of the item on the same object. It spares no side, only what stands behind cover.
class Blast : public engine::Component {
public:
    /// Hurts what is within the consumable's radius, and sets off the mines there. Only for the client that deals the
    /// item's damage. The killer is credited with the units; turrets are always hit by the item's owner.
    void Explode(int killerId) const;
    /// Shows it on this client.
    void Show() const;

protected:
    void OnWake() override;

private:
    const std::string& EffectPath() const;
    void HitTurret(const BaseTurret& turret) const;
    void HitUnit(VehicleController& unit, int killerId) const;
    bool Reaches(const ITargetable& target) const;

    /// What its hits on units are sent as, and those on turrets.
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
