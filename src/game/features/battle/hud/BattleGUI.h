#pragma once
#include "engine/Engine.h"
#include "game/state/project/IGameScene.h"

/// The root of the interface that is drawn over a battle.
class BattleGUI : public engine::Component, public IGameScene {
public:
    /// The current instance; null outside a battle.
    static inline engine::Ref<BattleGUI> Instance;

protected:
    void OnInjected() override {
        Instance = this;
        IGameScene::Battle = this;
    }
};
