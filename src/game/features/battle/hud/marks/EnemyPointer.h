#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class VehicleController;
namespace ui {
class Sprite;
}

/// An arrow on an ellipse around its parent that points towards one enemy.
class EnemyPointer : public engine::Component {
public:
    /// `fieldSize` holds the ellipse's half-axes.
    void Follow(VehicleController& unit, const glm::vec2& fieldSize);
    /// Null once the unit is gone.
    VehicleController* Vehicle() const;

    /// The main enemy's arrow is larger and grey, and does not fade.
    bool IsMain() const { return _isMain; }
    void SetIsMain(bool isMain);
    void SetAlpha(float alpha);

protected:
    void OnLateFrame() override;

private:
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<VehicleController> _vehicle;
    glm::vec2 _fieldSize{0};
    glm::vec3 _regularScale{1};
    ui::Color _regularColor;
    bool _isMain = false;
};
