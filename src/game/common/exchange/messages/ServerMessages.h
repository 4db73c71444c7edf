#pragma once
#include <string>
#include <variant>

#include "engine/core/Enum.h"
#include "engine/data/Json.h"

namespace Novaru::Global::Messages {

/// The options answer is applied and the game's clock runs.
struct ServerDataReceivedMessage {};

/// Loading the options has ended.
struct GameDataOptionsLoadedMessage {};

/// The older request layer has built an answer.
struct ServerResponseMessage {};

/// The server does not know the session's token.
struct FromRM_PlayerUnknownToken {};

/// The server wants the terms of use accepted first.
struct FromRM_PlayerEulaNotAccepted {};

/// The answer says that the player is banned.
struct FromRM_DataContainsKeyBanned {};

/// The server has given this device an id.
struct FromRM_SetDeviceId {
    std::string AppGuid;
};

/// The answer's "profileChanges" object.
struct FromRM_ApplyProfileChanges {
    engine::Json ProfileData;
};

/// One of the cases of a server answer that concern the whole application, or none.
using IFromResponseMessageData =
    std::variant<std::monostate, FromRM_PlayerUnknownToken, FromRM_PlayerEulaNotAccepted, FromRM_DataContainsKeyBanned,
                 FromRM_SetDeviceId, FromRM_ApplyProfileChanges>;

/// A server answer concerns the whole application.
struct FromResponseMessage {
    IFromResponseMessageData FromResponseMessageData;
};

/// A game server was chosen; the name is its id.
struct ProfileServerChoosedMessage {
    std::string ServerName;
};

/// Requests that the player choose a server again.
struct GoBackToServerChooseMessage {
    int HttpStatusCode;
};

/// It is known which social network the player comes from.
struct AfterSocialPlatformDefinedMessage {};

/// A request failed because the player is banned; the text may be empty.
struct PlayerBannedMessage {
    int PlayerId;
    std::string BanMessage;
};

/// A button of the ban window was pressed.
struct FromPlayerBannedWindowMessage {
    NAMED_ENUM_MEMBER(ButtonType, std::uint8_t, btnOk, btnSupport)

    ButtonType Button;
};

/// The player has accepted the terms of use.
struct EULAAcceptedMessage {};

/// An important update of the game is waiting.
struct GameUpdateRequiredMessage {};

/// The game runs for the first time since it was installed.
struct AppInstalledMessage {};

}  // namespace Novaru::Global::Messages
