/*
 * Plays interface clips through one audio source placed on the listening camera's object. OnWake
 * publishes the instance and builds that source from the settings of a template; the static
 * methods go through PlaySimpleSound and stay silent until then.
 */
#include "game/features/battle/sound/BattleSoundManager.h"

#include "engine/graphics/Camera.h"
#include "engine/sound/AudioListener.h"
#include "game/state/project/SettingsValues.h"

using namespace engine;

COMPONENT(BattleSoundManager, _propertySource, _buttonClickSound, _checkBoxSound, _smallArrowSound, PlayArrowClick);

void BattleSoundManager::OnWake() {
    Instance = this;
    // On the listener's object the source moves along with it, so the camera's travel does not
    // change how a click sounds.
    _source = &FindListener().Add<AudioSource>();
    _source->rolloffMode = _propertySource->rolloffMode;
    _source->output = _propertySource->output;
    _source->minDistance = _propertySource->minDistance;
    _source->maxDistance = _propertySource->maxDistance;
    _source->volume = _propertySource->volume;
    _source->spatialBlend = _propertySource->spatialBlend;
    _source->spread = _propertySource->spread;
    _source->curves = _propertySource->curves;
}

/// The first camera that listens; without one, the manager's own object.
SceneObject& BattleSoundManager::FindListener() const {
    for (const Camera* camera : Scenes::Current().FindAll<Camera>())
        if (camera->Owner().Get<AudioListener>()) return camera->Owner();
    return Owner();
}

void BattleSoundManager::PlayClick() {
    // Checked here too, because the clip is read through Instance before PlaySimpleSound can test
    // it.
    if (Instance) PlaySimpleSound(Instance->_buttonClickSound);
}

void BattleSoundManager::PlayCheckBox() {
    if (Instance) PlaySimpleSound(Instance->_checkBoxSound);
}

void BattleSoundManager::PlaySimpleSound(const AudioClipPointer& clip) {
    if (Instance && Instance->_source) Instance->_source->PlayOneShot(clip, SettingsValues::SoundVolume());
}
