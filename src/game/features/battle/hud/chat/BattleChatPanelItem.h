#pragma once
#include "engine/interface/Ui.h"
#include "game/features/battle/hud/chat/BattleChatPanelItemData.h"

/// One line of the feed: a player with his command, or with his weapon and his victim.
class BattleChatPanelItem : public engine::Component {
public:
    void Setup(const BattleChatPanelItemData& line);
    void Hide() const { _wrapper->SetActive(false); }

protected:
    void OnFrame() override;

private:
    bool CanBeShown() const;
    void ShowSender() const;
    void ShowKill() const;
    void ShowCommand() const;
    ui::Color ColorOf(const VehicleController* unit) const;

    engine::Ref<engine::SceneObject> _wrapper, _chatIcon;
    engine::Ref<ui::Sprite> _sprFlag, _skull;
    engine::Ref<ui::TextMesh> _lblPlayerNick, _lblMessage;
    float _lblPlayerNickMaxWidth = 300;
    ui::Color _ownColor, _allyColor, _enemyColor, _messageColor;
    BattleChatPanelItemData _data;
};
