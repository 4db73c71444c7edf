/// What the whole game reads of the settings, whether or not their page exists.
#include "game/battle/hud/BattleSettings.h"
#include "game/hangar/showcase/BodykitController.h"
#include "game/project/settings/Settings.h"
#include "game/project/sound/VolumeSettings.h"

// The page counts only once it has its volume settings; until then the battle's window is asked,
// even if the page exists.
float Settings::SoundVolume() {
    if (Instance && Instance->_volumeSettings) return Instance->_volumeSettings->SoundVolume();
    return BattleSettings::Instance ? BattleSettings::Instance->SoundVolume() : 0;
}

// Asks the same sources in the same order as SoundVolume.
float Settings::MusicVolume() {
    if (Instance && Instance->_volumeSettings) return Instance->_volumeSettings->MusicVolume();
    return BattleSettings::Instance ? BattleSettings::Instance->MusicVolume() : 0;
}

// An object without a BodykitController is left as it is. The defaults are refreshed before the
// current materials.
void Settings::RefreshBodykit(engine::SceneObject& object) {
    auto* bodykit = object.Get<BodykitController>();
    if (!bodykit) return;
    bodykit->RefreshDefaultMaterials();
    bodykit->RefreshCurrentMaterials();
}
