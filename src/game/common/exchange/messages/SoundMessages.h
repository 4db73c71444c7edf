#pragma once
#include <cstdint>

#include "engine/core/Enum.h"

namespace Novaru::Global::Messages {

/// Requests the voice line of a VoiceEventKey; -1 means no line.
struct VoiceRequiredMessage {
    int VoiceEventId;
};

/// Requests a sound of the interface.
struct PlaySoundMessage {
    NAMED_ENUM_MEMBER(ButtonSounds, std::uint8_t, Back, Common, SmallArrow, Buying, CheckBox, DecalSelect,
                      PatternSelect, SoldierSelect, SoldierInstall, MapSelect, ToConsumable, BuyingConsumables,
                      ToBattle, ModuleInstall, TabSelectSound)

    ButtonSounds Sound;
};

}  // namespace Novaru::Global::Messages
