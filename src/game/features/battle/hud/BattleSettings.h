#pragma once
#include "engine/Engine.h"
#include "game/state/project/sound/IVolumeControls.h"

/// The window of settings that is shown over a running battle.
class BattleSettings : public engine::Component, public IVolumeControls {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleSettings> Instance;

protected:
    void OnInjected() override {
        Instance = this;
        IVolumeControls::InBattle = this;
    }
};
