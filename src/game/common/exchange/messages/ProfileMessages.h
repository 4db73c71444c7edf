#pragma once
#include "game/common/data/JsonPrefs.h"

namespace Novaru::Global::Messages {

/// Loaded profile data has been applied; features read their own part of it.
struct ApplyLoadedDataMessage {
    ::JsonPrefs JsonPrefs;
};

/// The profile has changed while the hangar is shown.
struct ProfileInfoLoadedFromServerMessage {};

/// The balances after a change.
struct ProfileMoneyChangeMessage {
    int GoldAmount;
    int SilverAmount;
};

/// The player's units have changed.
struct ShopInfoLoadedFromServerMessage {};

/// The fuel was set; the amount is rounded down.
struct FuelUpdatedMessage {
    int FuelFilledAmmount;
};

/// The size of the fuel tank was set.
struct MaxFuelUpdatedMessage {
    int FuelTotalAmount;
};

/// The player has become or ceased to be a VIP.
struct VipStatusUpdatedMessage {
    bool IsPlayerVIP;
};

/// New experience has changed the player's level.
struct PlayerLevelChangedMessage {};

/// The player's name was set.
struct NickNameChangedMessage {};

/// The player has joined another clan, or left one.
struct ClanChangedMessage {};

/// The server has sent a new time of the last visit; fuel is due for the time since.
struct LastVisitUpdatedMessage {};

/// The server has said whether the player has chosen a nickname, which decides the price of the next one.
struct NickEnteredUpdatedMessage {};

/// The squad data of a profile change.
struct SquadsUpdatedMessage {
    engine::Json Platoons;
    bool AreSquadsEnabled;
    engine::Json Invites;  // null if the change names none
};

/// The fuel for inviting a friend has been given.
struct FriendInviteSuccessMessage {};

}  // namespace Novaru::Global::Messages

namespace Novaru::Core::Messages {

/// The profile changes of a server answer are merged.
struct ProfileChangeMessage {};

}  // namespace Novaru::Core::Messages
