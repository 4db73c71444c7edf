#pragma once
#include "engine/Engine.h"

/// The window of settings that is shown over a running battle.
class BattleSettings : public engine::Component {
public:
    /// None outside a battle.
    static inline engine::Ref<BattleSettings> Instance;

    virtual float SoundVolume() const = 0;
    virtual float MusicVolume() const = 0;
};
