#pragma once
#include "engine/interface/Ui.h"
#include "game/features/battle/shells/ShellType.h"
#include "game/ui/controls/AbstractClassForButtons.h"

namespace engine {
class CustomController;
}

/// A button that fires one type of shell for as long as its finger stays on the screen, wherever that slides.
class FireButtonBase : public AbstractClassForButtons {
public:
    /// The touch area in pixels of the fire button that was measured last.
    static inline engine::PerRun<ui::Rect> Area;

    ShellType Type() const { return _shellType; }
    bool IsPressed() const { return _isPressed; }
    bool IsReloading() const { return _isReloading; }
    /// False if a window keeps it from being pressed.
    virtual bool FireButton_Down();
    virtual void FireButton_Up() { _isPressed = false; }
    void SimulateReloading() { _isReloading = true; }
    void SimulateClick() { FireButton_Down(); }

    ui::Rect Coord() const override { return {}; }
    bool NeedDeadzone() const override { return _sprFireButton->IsWorking(); }

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void OnReloaded(int shellType);

private:
    void OnMainVehicleAppeared();
    void OnInputSourceUpdate();

    engine::Ref<ui::TouchItem> _fireButton;
    engine::Ref<ui::Sprite> _sprFireButton;
    ShellType _shellType = ShellType::Usual;  // also its button's number on the touch controller
    float _areaScalingQualifier = .07f;
    engine::Ref<engine::CustomController> _touchController;
    bool _isPressed = false, _isReloading = false;
};
