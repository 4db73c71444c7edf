/*
 * Gives static access to the button clips held by one component, so that callers need no reference
 * to it. Waking stores the component in the shared `_current`, and each sound function picks one
 * of its clips and passes it to `Play`. A MenuSounds must therefore have woken before a sound is
 * asked for.
 */
#pragma once
#include "engine/Engine.h"
#include "engine/sound/AudioClip.h"

/// The older button sounds, a function each, called as `MenuController::NextSound()`. New code publishes a
/// PlaySoundMessage.
class MenuSounds : public engine::Component {
public:
    static void NextSound() { Play(_current->_nextSound); }
    static void BackSound() { Play(_current->_backSound); }
    static void BuyingSound() { Play(_current->_buyingSound); }
    static void SmallArrowSound() { Play(_current->_smallArrowSound); }
    static void BuyingConsumablesSound() { Play(_current->_buyingConsumablesSound); }
    static void CheckBoxSound() { Play(_current->_checkBoxSound); }
    static void ToBattleSound() { Play(_current->_toBattleSound); }
    static void ModuleInstallSound() { Play(_current->_moduleInstallSound); }
    static void CrewInstallSound() { Play(_current->_crewInstallSound); }
    static void TankSelectionSound() { Play(_current->_tankSelectSound); }
    static void DecalSelectSound() { Play(_current->_decalSelectSound); }

protected:
    // If several wake, the latest one supplies the clips from then on.
    void OnWake() override { _current = this; }

private:
    static void Play(const engine::AudioClipPointer& clip);

    static inline engine::Ref<MenuSounds> _current;
    engine::AudioClipPointer _backSound, _nextSound, _tankSelectSound, _decalSelectSound, _buyingSound,
        _buyingConsumablesSound, _moduleInstallSound, _crewInstallSound, _toBattleSound, _checkBoxSound,
        _smallArrowSound;
};
