#pragma once
#include "engine/Engine.h"

class VehicleController;

/// One line of the battle's chat: a player's quick-chat command, or a kill.
struct BattleChatPanelItemData {
    static constexpr double LIVE_TIME = 10;  // seconds

    /// A line that is shown from now on; none if that player is not in the battle.
    static std::optional<BattleChatPanelItemData> TryCreate(int playerId, int messageId);

    /// The command in the player's language.
    std::string Message() const;
    bool IsLive() const;
    /// Without `veh`, these are "unknown" and a space.
    std::string Country() const;
    std::string PlayerNickname() const;

    /// The sender and his command, or the killer and his victim.
    int photonPlayerId = 0, messageId = 0;
    double showingTime = 0;  // real time
    /// Whether the line reports a kill, and the `ShellType` of the deadly hit.
    bool isNecrolog = false;
    int whatKilledme = -1;
    /// The sender's unit; none once he has left.
    engine::Ref<VehicleController> veh{};
};
