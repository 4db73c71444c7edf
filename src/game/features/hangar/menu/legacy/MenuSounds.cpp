/*
 * Passes the clips of the older menu button sounds on to AudioDispatcher, through which each of
 * them is played.
 */
#include "game/features/hangar/menu/legacy/MenuSounds.h"

#include "game/features/sound/AudioDispatcher.h"

COMPONENT(MenuSounds, _backSound, _nextSound, _tankSelectSound, _decalSelectSound, _buyingSound,
          _buyingConsumablesSound, _moduleInstallSound, _crewInstallSound, _toBattleSound, _checkBoxSound,
          _smallArrowSound);

void MenuSounds::Play(const engine::AudioClipPointer& clip) { AudioDispatcher::PlayClip(clip); }
