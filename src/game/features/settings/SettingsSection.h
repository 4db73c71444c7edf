#pragma once
#include "engine/Engine.h"

class ProfileInfo;

/// A group of related controls on the settings page. The page finds all sections among its descendants, even hidden
/// ones.
class SettingsSection : public engine::Component {
public:
    /// Adapts the section to the device and the options; called when the hangar has started and when the player goes
    /// back.
    virtual void Init() {}
    /// Sets the controls to the stored values, discarding the player's changes.
    virtual void Load() {}
    /// Writes the controls' values to the profile or the preferences; the page saves both.
    virtual void Store() {}

protected:
    engine::Inject<ProfileInfo> _profileInfo;
};
