#pragma once
#include <set>
#include <typeindex>

#include "engine/core/Ref.h"

namespace Novaru::Global::Messages {

/// The hangar's page switcher is ready, and so are the texts.
struct AfterLocalizationLoadMessage {};

/// The hangar has started; its features begin their work.
struct AfterHangarInitMessage {};

/// The queued windows may be shown now.
struct OnReadyToStartWindowsQueueMessage {};

/// Sent every second: by NovaruTimer with the corrected Unix time, by the hangar with the seconds since the game
/// started.
struct HangarTimerTickMessage {
    std::int64_t LastTickInt;
};

/// Switches the interface elements of the given types on or off during a tutorial.
struct ChangeElementStateRequestMessage {
    engine::Ref<engine::Object> Sender;
    std::set<std::type_index> Recipients;
    bool State;

    bool ForMe(std::type_index type) const { return Recipients.contains(type); }
};

/// Another game mode is chosen.
struct GameModeChangedMessage {};

/// The player is on the way into a battle.
struct WentToBattleMessage {};

/// The player is on the way into a battle as a member of a squad.
struct SquadWentToBattleMessage {};

}  // namespace Novaru::Global::Messages
