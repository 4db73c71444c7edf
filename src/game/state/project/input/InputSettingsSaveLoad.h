#pragma once
#include "engine/Engine.h"
#include "game/state/project/input/DeviceSettings.h"

/// The stored settings of the on-screen stick and of turning the turret. Setting one writes it to the preferences.
class InputSettingsSaveLoad : public engine::Component {
public:
    static constexpr DeviceSlider TURRET_SENSIBILITY{"TurretSensibility", .5f};
    /// 0 is a stick that floats to the finger, any other a fixed one.
    static constexpr auto TURRET_TYPE_KEY = "TurretControlType";
    static constexpr int TURRET_TYPE_INDEX_DEFAULT = 0;

    int TurretTypeIndex() const { return _turretTypeIndex; }
    float TurretSensibility() const { return _turretSensibility; }
    float DeadZoneX() const { return _deadZoneX; }
    float DeadZoneY() const { return _deadZoneY; }
    float SensetivityX() const { return _sensetivityX; }
    float SensetivityY() const { return _sensetivityY; }

    void SetTurretTypeIndex(int index);
    void SetTurretSensibility(float value) { _turretSensibility = Store(TURRET_SENSIBILITY, value); }
    void SetDeadZoneX(float value) { _deadZoneX = Store(DeviceSettings::DEAD_ZONE_X, value); }
    void SetDeadZoneY(float value) { _deadZoneY = Store(DeviceSettings::DEAD_ZONE_Y, value); }
    void SetSensetivityX(float value) { _sensetivityX = Store(DeviceSettings::SENSITIVITY_X, value); }
    void SetSensetivityY(float value) { _sensetivityY = Store(DeviceSettings::SENSITIVITY_Y, value); }
    void ResetToDefault();

protected:
    void OnWake() override { Load(); }

private:
    void Load();
    static float Store(const DeviceSlider& slider, float value);

    engine::Inject<engine::Preferences> _preferences;
    float _turretSensibility = 0, _sensetivityX = 0, _sensetivityY = 0, _deadZoneX = 0, _deadZoneY = 0;
    int _turretTypeIndex = 0;
};
