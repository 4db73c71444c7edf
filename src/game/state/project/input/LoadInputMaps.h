#pragma once
#include "engine/Engine.h"

namespace engine {
class InputMap;
}

/// Keeps the player's keys and input behaviours in the preferences, and restores them when a scene starts.
class LoadInputMaps : public engine::Component {
public:
    /// Loads what is stored; on the first run it stores the defaults.
    static void Restore();
    /// A map whose stored text is damaged gets its default keys.
    static void LoadAllMaps();
    static void SaveAllMaps();
    /// Brings back the default keys without storing them.
    static void LoadDefaultMaps();
    /// The maps whose keys the player may change.
    static std::vector<engine::InputMap*> UserAssignableMaps();

protected:
    void OnStart() override { Restore(); }
};
