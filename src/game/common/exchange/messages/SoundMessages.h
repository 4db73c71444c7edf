#pragma once
#include <cstdint>

#include "engine/core/Enum.h"

namespace Novaru::Global::Messages {

/// The voice shall say the line of a VoiceEventKey; -1 is none.
struct VoiceRequiredMessage {
    int VoiceEventId;
};

/// A sound of the interface shall be played.
struct PlaySoundMessage {
    NAMED_ENUM_MEMBER(ButtonSounds, std::uint8_t, Back, Common, SmallArrow, Buying, CheckBox, DecalSelect,
                      PatternSelect, SoldierSelect, SoldierInstall, MapSelect, ToConsumable, BuyingConsumables,
                      ToBattle, ModuleInstall, TabSelectSound)

    ButtonSounds Sound;
};

}  // namespace Novaru::Global::Messages
