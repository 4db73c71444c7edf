#pragma once
#include "engine/Engine.h"

class GameData;

/// Loads what the shops sell when the hangar starts.
class ShopManager : public engine::Component {
public:
    static inline engine::Ref<ShopManager> Instance;

    /// The modules, then the units. Without a catalogue in the options it logs that and loads nothing.
    virtual engine::Task<> Load_Async(engine::CancelToken token = {});

protected:
    void OnWake() override { Instance = this; }

private:
    engine::Inject<GameData> _gameData;
};
