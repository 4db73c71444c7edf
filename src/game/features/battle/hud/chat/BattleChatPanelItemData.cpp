/*
 * Gives a line its texts and its lifetime, reading nickname and country from the unit if there is
 * one.
 */
#include "game/features/battle/hud/chat/BattleChatPanelItemData.h"

#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"

std::optional<BattleChatPanelItemData> BattleChatPanelItemData::TryCreate(int playerId, int messageId) {
    if (!BattleController::FindVehicle(playerId)) return std::nullopt;
    return BattleChatPanelItemData{
        .photonPlayerId = playerId, .messageId = messageId, .showingTime = engine::Time().real};
}

// Command number 3, for example, reads the text under "battleChatCommand_3".
std::string BattleChatPanelItemData::Message() const {
    return Localizer::Instance->GetText(fmt::format("battleChatCommand_{}", messageId));
}

// A line made at second 100 is live until just before second 110.
bool BattleChatPanelItemData::IsLive() const { return engine::Time().real < showingTime + LIVE_TIME; }

std::string BattleChatPanelItemData::Country() const {
    return veh ? engine::ToLowerAscii(veh->Data().country) : "unknown";
}

std::string BattleChatPanelItemData::PlayerNickname() const { return veh ? veh->PlayerName() : " "; }
