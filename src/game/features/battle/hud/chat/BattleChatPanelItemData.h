#pragma once
#include <optional>
#include <string>

/// One line of the battle's chat: a player's quick-chat command.
struct BattleChatPanelItemData {
    static constexpr double LIVE_TIME = 10;  // seconds

    /// A line that is shown from now on; none if that player is not in the battle.
    static std::optional<BattleChatPanelItemData> TryCreate(int playerId, int messageId);

    /// The command in the player's language.
    std::string Message() const;
    bool IsLive() const;

    int photonPlayerId = 0, messageId = 0;
    double showingTime = 0;  // real time
};
