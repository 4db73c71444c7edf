/*
 * Keeps a copy of the control settings in fields, so that reading them does not touch the
 * preferences. Waking fills the fields, and each setter writes the preference and the field
 * together.
 */
#include "game/state/project/input/InputSettingsSaveLoad.h"

COMPONENT(InputSettingsSaveLoad);

void InputSettingsSaveLoad::Load() {
    _turretTypeIndex = _preferences->GetInt(TURRET_TYPE_KEY, TURRET_TYPE_INDEX_DEFAULT);
    _turretSensibility = TURRET_SENSIBILITY.Value();
    _sensetivityX = DeviceSettings::SENSITIVITY_X.Value();
    _sensetivityY = DeviceSettings::SENSITIVITY_Y.Value();
    _deadZoneX = DeviceSettings::DEAD_ZONE_X.Value();
    _deadZoneY = DeviceSettings::DEAD_ZONE_Y.Value();
}

float InputSettingsSaveLoad::Store(const DeviceSlider& slider, float value) {
    slider.Set(value);
    return value;
}

void InputSettingsSaveLoad::SetTurretTypeIndex(int index) {
    _preferences->SetInt(TURRET_TYPE_KEY, index);
    _turretTypeIndex = index;
}

void InputSettingsSaveLoad::ResetToDefault() {
    SetTurretTypeIndex(TURRET_TYPE_INDEX_DEFAULT);
    using namespace DeviceSettings;
    for (const DeviceSlider& slider : {TURRET_SENSIBILITY, SENSITIVITY_X, SENSITIVITY_Y, DEAD_ZONE_X, DEAD_ZONE_Y})
        Store(slider, slider.byDefault);
    // Store wrote the slider defaults to the preferences only, so the fields are read back here;
    // without this they would keep the old values.
    Load();
}
