#pragma once
#include <set>
#include <string>
#include <typeindex>

#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

namespace Novaru::Global::Messages {

/// The hangar's page switcher is ready, and so are the texts.
struct AfterLocalizationLoadMessage {};

/// The hangar has started; its features begin their work.
struct AfterHangarInitMessage {};

/// The queued windows may be shown now.
struct OnReadyToStartWindowsQueueMessage {};

/// Another second has passed. NovaruTimer sends the corrected Unix time, the hangar the seconds of this run.
struct HangarTimerTickMessage {
    std::int64_t LastTickInt;
};

/// The hangar shows another page.
struct PageChangedMessage {
    std::string PreviousPageName;
    std::string ActivePageName;
};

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

/// The message box was shown or hidden.
struct MessageBoxChangeVisibilityMessage {
    bool IsActive;
};

/// An open context menu shall close.
struct HideContextMenuMessage {};

/// The part of the screen in which the showcase takes touches has changed.
struct TouchableAreaChangedMessage {};

/// A tutorial asks the elements of some types to switch themselves on or off.
struct ChangeElementStateRequestMessage {
    engine::Ref<engine::Object> Sender;
    std::set<std::type_index> Recipients;
    bool State;

    bool ForMe(std::type_index type) const { return Recipients.contains(type); }
};

/// The list of maps was shown or hidden.
struct MapSelectionAppearedMessage {
    bool IsMapSelectionAppeared;
};

/// Another game mode is chosen.
struct GameModeChangedMessage {};

/// The player is on the way into a battle.
struct WentToBattleMessage {};

/// The player is on the way into a battle as a member of a squad.
struct SquadWentToBattleMessage {};

}  // namespace Novaru::Global::Messages
