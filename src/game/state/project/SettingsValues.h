#pragma once
#include "engine/Engine.h"

/// The player's settings as the whole game reads them, whether or not a settings screen exists.
class SettingsValues {
public:
    /// Whether the name or flag has changed and is still to be sent to the other players in a battle.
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
    /// The settings that are sent to the other players in a battle, such as "Marlow, False".
    static std::string SerializedTransferableSettings();

private:
    static inline engine::PerRun<int> _graphicsLevel{4};
};
