#pragma once

#include "game/features/battle/units/UnitPart.h"

struct TeamLayerEvent;

/// A unit's side as this client sees it: its layer and tag, and the masks by which it finds the others.
class UnitMembership : public UnitPart {
public:
    /// False for a bot that found no free layer, and is being removed.
    bool SetMembership();
    /// Puts the unit's objects on its own layer, or on the parallel world's while it is unavailable.
    void ApplyLayers();

    int OwnLayer() const { return _ownLayer; }
    int HitMask() const { return _hitMask; }
    int EnemyLayerMask() const { return _enemyLayerMask; }
    int OthersLayerMask() const { return _othersLayerMask; }

    void OnAvailabilityChanged() override { ApplyLayers(); }

private:
    void ChooseSide();
    void OnMainTankAppeared();
    engine::Routine ResetMasksNextFrame();
    void ResetMasks();
    int PlayerEnemies() const;
    int BotEnemies() const;
    void OnNewLayerInTeamMask(const TeamLayerEvent& teamAndLayer);
    void OnOffLayerInTeamMask(const TeamLayerEvent& teamAndLayer);
    int MaskIfHostile(const TeamLayerEvent& teamAndLayer) const;

    int _ownLayer = 0, _botLayer = 0;
    int _hitMask = 0, _enemyLayerMask = 0, _othersLayerMask = 0;
};
