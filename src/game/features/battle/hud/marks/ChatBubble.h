#pragma once
#include "engine/Engine.h"
#include "game/features/battle/hud/chat/BattleChatPanelItemData.h"

struct EventInfo_U;
namespace ui {
class TextMesh;
}

/// Shows a player's quick-chat command at his mark, for as long as its line is live.
class ChatBubble : public engine::Component {
public:
    /// The line for a BattleChatCommand; none if its payload is faulty.
    static std::optional<BattleChatPanelItemData> ReadCommand(const EventInfo_U& payload);

    void Show(const BattleChatPanelItemData& message);
    void Hide() { Owner().SetActive(false); }

protected:
    void OnFrame() override;

private:
    engine::OptionalRef<ui::TextMesh> _chatMessage;
    BattleChatPanelItemData _chatMessageData;
};
