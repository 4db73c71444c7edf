#pragma once
#include "engine/Engine.h"

/// The player's settings as the whole game reads them, whether or not a settings screen exists.
class SettingsValues {
public:
    /// The name or the flag has changed, and the others in a battle have still to hear of it.
    static inline engine::PerRun<bool> TransferableSettingsChanged;
    /// How the device was held when the player calibrated it.
    static inline engine::PerRun<glm::vec3> InitialAcceleration;

    /// The player's quality level, from 0 to 4.
    static int GraphicsLevel() { return *_graphicsLevel; }
    static void SetGraphicsLevel(int level) { *_graphicsLevel = level; }
    /// Paints a unit again after its materials were swapped.
    static void RefreshBodykit(engine::SceneObject& object);
    /// The volumes, from 0 to 0.5: those of the hangar's page, else those of the battle's window, else 0.
    static float SoundVolume();
    static float MusicVolume();
    /// What the others in a battle are told: "Marlow, False".
    static std::string SerializedTransferableSettings();

private:
    static inline engine::PerRun<int> _graphicsLevel{4};
};
