#pragma once
#include "game/features/battle/camera/BattleCamera.h"

/// Marrowgate's battle camera: the lens slides along the crane, and the zoom hides the unit.
class BattleCameraMRG : public BattleCamera {
public:
    void ZoomIn() override;
    void ZoomOut() override;
    void ReloadZoomOut() override {}
    void ReturnToStart() override;
    void SetCamDefaultPosition(float x, float y, float z) override;

protected:
    void OnStart() override;
    void OnVehicleLeft(int playerId) override;
    /// Chooses the lens's place: the default one, or in front of what stands between it and the shoulder.
    void CheckObstacles();

private:
    engine::Placement _startPlace, _startCranePlace;
};
