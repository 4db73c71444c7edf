#pragma once
#include "engine/interface/Ui.h"
#include "game/features/hangar/lobby/HangarPage.h"
#include "game/state/project/input/InputSettingsSaveLoad.h"

class SettingsTabs;

/// The page with the look sensitivity and, on a hand-held device, the settings of the on-screen stick.
class AdvancedSettingsUserInput : public HangarPage {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<AdvancedSettingsUserInput> Instance;

    void OpenPage();

protected:
    void Create() override;
    void ProfileChanged() override;
    void Show() override { ProfileChanged(); }

private:
    using Binding = std::pair<ui::Slider*, DeviceSlider>;

    /// Each slider with the setting that it edits.
    std::array<Binding, 5> Sliders() const;
    void SubmitForAdvancedInput();
    void SaveParams();
    void ResetToDefault();
    void OnMessageBox();

    engine::Inject<engine::Preferences> _preferences;
    engine::Ref<ui::Slider> _turretSensibility, _moveXSensibility, _moveYSensibility, _moveXDeadZone, _moveYDeadZone;
    engine::Ref<ui::ToggleGroup> _typeTurret;
    engine::Ref<SettingsTabs> _tabs;
    engine::Ref<engine::SceneObject> _btnStickTab;
};
