#pragma once
#include "game/features/battle/camera/BattleCamera.h"

/// Vantorra's battle camera: the crane stands beside the unit, and only a soldier who aims or sprints can zoom.
class BattleCameraVTA : public BattleCamera {
public:
    static constexpr float MIN_DISTANCE_TO_AIM = 2.5f, MAX_DISTANCE_TO_AIM = 500;

    void ZoomIn() override;
    void ZoomOut() override;
    void ReloadZoomOut() override;
    void ReturnToStart() override;
    /// This game has no distance to set: the lens goes back to the crane's end.
    void SetCamDefaultPosition(float x, float y, float z) override;
    /// What lay in the middle of the view at the last zoom-in.
    const glm::vec3& LosPoint() const { return _losPoint; }

protected:
    void OnVehicleLeft(int playerId) override;
    void SwitchToMyVehicle() override;
    void OnBattleEnd() override;
    /// Chooses the lens's place: the default one, or in front of what stands between it and the unit.
    void CheckObstacles();

private:
    glm::vec3 FindLosPoint() const;

    glm::vec3 _losPoint{0};
};
