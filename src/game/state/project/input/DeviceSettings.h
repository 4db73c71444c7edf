#pragma once
#include "game/common/storage/StoredSlider.h"
#include "platform/Device.h"

/// A switch that the player sets for this device: its key in the preferences, and how it is until he sets it.
struct DeviceSwitch {
    enum class Default { Off, On, OnIfHandheld, OnIfDesk };

    bool IsOn() const {
        const bool isHandheld = platform::Device().IsHandheld();
        const bool isOn =
            byDefault == Default::On || byDefault == (isHandheld ? Default::OnIfHandheld : Default::OnIfDesk);
        return engine::Preferences::Current().GetInt(key, isOn) == 1;
    }
    void Set(bool isOn) const { engine::Preferences::Current().SetInt(key, isOn); }

    const char* key;
    Default byDefault;
};

/// The same for a slider from 0 to 1.
struct DeviceSlider {
    float Value() const { return StoredSlider(key, byDefault); }
    void Set(float value) const { engine::Preferences::Current().SetFloat(key, value); }

    const char* key;
    float byDefault;
};

/// What the player can set for his controls on this device.
namespace DeviceSettings {

inline constexpr DeviceSwitch AUTO_FIRE{"AutoFire", DeviceSwitch::Default::OnIfHandheld},
    STICKY_AIM{"StickyAim", DeviceSwitch::Default::OnIfHandheld},
    MOUSE_CONTROL{"MouseControl", DeviceSwitch::Default::OnIfDesk},
    TURRET_BUTTON{"TurretButtonActive", DeviceSwitch::Default::On},
    SWAP_CONTROLS{"SwapControls", DeviceSwitch::Default::Off};
inline constexpr DeviceSlider LOOK{"TurretRotationSensitivity", .5f}, CAMERA_DISTANCE{"CamToTankScrollValue", .4f};
/// The on-screen stick's.
inline constexpr DeviceSlider SENSITIVITY_X{"MoveJXSensibility", .65f}, SENSITIVITY_Y{"MoveJYSensibility", .65f},
    DEAD_ZONE_X{"MoveJDeadZoneX", .07f}, DEAD_ZONE_Y{"MoveJDeadZoneY", .07f};

}  // namespace DeviceSettings
