/*
 * Declares the feed as two lists that share their indices: _itemsData holds the lines, newest
 * first, and _items the rows that draw them. The rows are made once in OnWake and then reused, so
 * a new line moves text between rows rather than objects.
 */
#pragma once
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/battle/hud/chat/BattleChatPanelItemData.h"
#include "game/features/events/BattleEvents.h"

class BattleChatPanelItem;
class StatTableObserver;

/// The feed of the latest kills and quick-chat commands, newest first. It gives way to every window.
class BattleChatPanel : public InterfaceModuleBase {
public:
    static constexpr int BATTLE_CHAT_PANEL_ITEMS_MAX_COUNT = 3;
    static inline engine::Ref<BattleChatPanel> Instance;

    static bool OnScreen() { return Instance && Instance->IsActive(); }
    void AddItem(const BattleChatPanelItemData& line);
    void UpdateChatItems();

protected:
    void OnWake() override;
    void OnFrame() override;
    // Redraws on a change, as lines may have expired or arrived while the feed was hidden.
    void AfterStateChange() override { UpdateChatItems(); }

private:
    void CreateItems();
    // Must come before the kill's own event, because OnTankKilled reads the shell type from here.
    void OnTankKilledInfo(const KillCauseEvent& damage) { _lastDamage = damage; }
    void OnTankKilled(const KillEvent& kill);
    void OnChatCommand(const EventInfo_U& payload);
    bool IsUnderTable() const;
    void FollowWindows();
    void OnMessageBox(const Novaru::Global::Messages::MessageBoxChangeVisibilityMessage& message);

    engine::Ref<engine::SceneObject> _itemsParent;
    engine::Template _itemPrefab;
    bool _itemsDirection = true;  // downward
    float _itemHeight = 60, _distanceBetweenItems = 10;
    engine::Ref<StatTableObserver> _statTable;

    std::vector<engine::Ref<BattleChatPanelItem>> _items;
    // Never longer than _items; AddItem drops the oldest line beyond that.
    std::deque<BattleChatPanelItemData> _itemsData;
    KillCauseEvent _lastDamage{};
    bool _isMessageBoxShown = false;
};
