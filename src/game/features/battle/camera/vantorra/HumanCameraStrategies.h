#pragma once
#include "engine/tweens/Tween.h"

class BattleCamera;
class HumanCameraMovementSettings;

/// One way of placing Vantorra's crane and setting its field of view. It acts once each time that it takes over.
class IHumanCameraStrategy {
public:
    using Settings = HumanCameraMovementSettings;

    virtual ~IHumanCameraStrategy() = default;
    /// Returns the place that the crane is heading for.
    virtual glm::vec3 Move(BattleCamera& camera, const Settings& settings) = 0;
    virtual void Stop() {}
};

/// A strategy that moves over time, and stops where it is when another takes over.
class HumanCameraGlide : public IHumanCameraStrategy {
public:
    void Stop() override;

protected:
    glm::vec3 Glide(BattleCamera& camera, const glm::vec3& position, float fieldOfView, float seconds);

private:
    engine::Tween _clipMove, _clipFov;
};

/// Raises the crane while the soldier does not fire.
class HumanCameraIdle final : public HumanCameraGlide {
public:
    glm::vec3 Move(BattleCamera& camera, const Settings& settings) override;
};

/// Lowers the crane while he fires.
class HumanCameraFire final : public HumanCameraGlide {
public:
    glm::vec3 Move(BattleCamera& camera, const Settings& settings) override;
};

/// Puts the lens beside his head at once, and hides him.
class HumanCameraZoom final : public IHumanCameraStrategy {
public:
    glm::vec3 Move(BattleCamera& camera, const Settings& settings) override;
};

/// Raises the crane at once, and shows him again.
class HumanCameraFromZoomToIdle final : public IHumanCameraStrategy {
public:
    glm::vec3 Move(BattleCamera& camera, const Settings& settings) override;
};
