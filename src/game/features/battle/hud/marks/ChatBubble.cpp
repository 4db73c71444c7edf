#include "game/features/battle/hud/marks/ChatBubble.h"

#include "engine/interface/TextMesh.h"
#include "game/features/events/Dispatcher.h"

COMPONENT(ChatBubble, _chatMessage);

std::optional<BattleChatPanelItemData> ChatBubble::ReadCommand(const EventInfo_U& command) {
    if (command.Length() < 2) return std::nullopt;
    const int *playerId = command[0].As<int>(), *messageId = command[1].As<int>();
    if (!playerId || !messageId) return std::nullopt;
    return BattleChatPanelItemData::TryCreate(*playerId, *messageId);
}

void ChatBubble::Show(const BattleChatPanelItemData& message) {
    _chatMessageData = message;
    if (_chatMessage) _chatMessage->SetText(message.Message());
    Owner().SetActive(true);
}

void ChatBubble::OnFrame() {
    if (!_chatMessageData.IsLive()) Hide();
}
