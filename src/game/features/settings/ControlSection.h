#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/settings/SettingsSection.h"

/// The settings of the battle's controls. Some are saved in the profile, others on the device; those that this game
/// does not offer are hidden and keep their values.
class ControlSection : public SettingsSection {
public:
    void Init() override;
    void Load() override;
    void Store() override;

private:
    void LoadFromDevice();
    void LoadFromProfile();
    void StoreOnDevice();
    void StoreInProfile();

    engine::OptionalRef<engine::SceneObject> _keysRow, _layoutRow;  // for a desk, and for a hand-held device
    // Saved on the device
    engine::Ref<ui::Toggle> _activatedTurretCenterButton, _reverseControls, _mouseControlledCamera, _autoFire;
    // Saved in the profile
    engine::Ref<ui::Toggle> _invert, _fireOnDoubleTap;
    engine::OptionalRef<ui::Toggle> _sliderControl, _camToTankDistanceCheckbox;
    engine::OptionalRef<ui::ToggleGroup> _controlOptionBtnGroup;  // in the order of ControlOption
};
