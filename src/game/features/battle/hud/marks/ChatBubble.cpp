#include "game/features/battle/hud/marks/ChatBubble.h"

#include "engine/interface/TextMesh.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"

COMPONENT(ChatBubble, _chatMessage);

std::optional<BattleChatPanelItemData> ChatBubble::ReadCommand(const EventInfo_U& payload) {
    const auto command = BattleChatCommands::Read(payload);
    return command ? BattleChatPanelItemData::TryCreate(command->senderId, int(command->id)) : std::nullopt;
}

void ChatBubble::Show(const BattleChatPanelItemData& message) {
    _chatMessageData = message;
    if (_chatMessage) _chatMessage->SetText(message.Message());
    Owner().SetActive(true);
}

void ChatBubble::OnFrame() {
    if (!_chatMessageData.IsLive()) Hide();
}
