#pragma once
#include "engine/Engine.h"

class ProfileInfo;

/// A few controls of the settings page that belong together. The page finds all that lie below it, shown or not.
class SettingsSection : public engine::Component {
public:
    /// Fits itself to the device and the options: when the hangar has started, and when the player backs out.
    virtual void Init() {}
    /// Shows what is stored, whatever the player has changed since.
    virtual void Load() {}
    /// Puts what is shown into the profile or the preferences; the page saves both.
    virtual void Store() {}

protected:
    engine::Inject<ProfileInfo> _profileInfo;
};
