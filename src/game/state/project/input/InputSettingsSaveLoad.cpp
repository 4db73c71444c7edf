#include "game/state/project/input/InputSettingsSaveLoad.h"

#include "game/common/storage/StoredSlider.h"

COMPONENT(InputSettingsSaveLoad);

void InputSettingsSaveLoad::Load() {
    const auto stored = [](const Slider& slider) { return StoredSlider(slider.key, slider.byDefault); };
    _turretTypeIndex = _preferences->GetInt(TURRET_TYPE_KEY, TURRET_TYPE_INDEX_DEFAULT);
    _turretSensibility = stored(TURRET_SENSIBILITY);
    _sensetivityX = stored(SENSITIVITY_X);
    _sensetivityY = stored(SENSITIVITY_Y);
    _deadZoneX = stored(DEAD_ZONE_X);
    _deadZoneY = stored(DEAD_ZONE_Y);
}

float InputSettingsSaveLoad::Store(const Slider& slider, float value) {
    _preferences->SetFloat(slider.key, value);
    return value;
}

void InputSettingsSaveLoad::SetTurretTypeIndex(int index) {
    _preferences->SetInt(TURRET_TYPE_KEY, index);
    _turretTypeIndex = index;
}

void InputSettingsSaveLoad::ResetToDefault() {
    SetTurretTypeIndex(TURRET_TYPE_INDEX_DEFAULT);
    for (const Slider& slider : {TURRET_SENSIBILITY, SENSITIVITY_X, SENSITIVITY_Y, DEAD_ZONE_X, DEAD_ZONE_Y})
        Store(slider, slider.byDefault);
    Load();
}
