#pragma once
#include "engine/Engine.h"

/// The volume sliders of a settings screen. Both volumes run from 0 to 0.5.
class IVolumeControls {
public:
    /// Each is set by its settings screen, and is none while that screen's scene is not open.
    static inline engine::Ref<IVolumeControls> InHangar, InBattle;

    virtual float SoundVolume() const = 0;
    virtual float MusicVolume() const = 0;

protected:
    ~IVolumeControls() = default;
};
