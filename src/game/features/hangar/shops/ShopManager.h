#pragma once
#include "engine/Engine.h"

class GameData;

/// Loads what the shops sell when the hangar starts.
class ShopManager : public engine::Component {
public:
    static inline engine::Ref<ShopManager> Instance;

    /// Loads the modules, the units, the patterns and the decals. If the options have no catalogue, it logs that and
    /// loads nothing.
    virtual engine::Task<> Load_Async(engine::CancelToken token = {});

protected:
    void OnWake() override { Instance = this; }

private:
    engine::Inject<GameData> _gameData;
};
