#pragma once

#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class BaseTurret;
class ProgressBar;
namespace ui {
class Interface;
class TextMesh;
}  // namespace ui

/// Shows the health of the turret above it, and a friendly turret's remaining seconds, over its object's place on the
/// screen. It is hidden while scenery stands between that place and the camera.
class TurretIndicator : public engine::Component {
public:
    /// Takes the look of the turret's side. It does nothing until the player's own unit exists.
    void Init();

protected:
    void OnWake() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    std::optional<glm::vec2> PlaceOnScreen() const;

    engine::Inject<ui::Interface> _interface;
    engine::Template _look;
    ui::Color _friendColor, _enemyColor;

    engine::Ref<BaseTurret> _turret;
    engine::Ref<engine::SceneObject> _canvas, _plate;
    engine::Ref<ProgressBar> _hpBar;
    engine::Ref<ui::TextMesh> _timeText;
};
