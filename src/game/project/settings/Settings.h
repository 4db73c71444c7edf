#pragma once
#include "engine/Engine.h"

class VolumeSettings;

/// The hangar's page of settings.
class Settings : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<Settings> Instance;

    /// The player's quality level, from 0 to 4.
    static int GraphicsLevel() { return *_graphicsLevel; }
    /// From 0 to 0.5: those of this page, else those of the battle's window, else 0.
    static float SoundVolume();
    static float MusicVolume();
    /// Paints a unit again after its materials were swapped.
    static void RefreshBodykit(engine::SceneObject& object);

    /// Shows anew what another nickname costs.
    virtual void UpdateChangeNickPrice() = 0;

protected:
    static inline engine::PerRun<int> _graphicsLevel{4};
    engine::Owned<VolumeSettings> _volumeSettings;
};
