/*
 * Collects kills and quick-chat commands into a short history and draws it on a fixed set of rows.
 * The handlers of both build a data line and pass it to AddItem, which trims the history and has
 * UpdateChatItems redraw the rows. A kill needs two events: OnTankKilledInfo stores the damage
 * that OnTankKilled then reads for the weapon. Window events go to FollowWindows, which decides
 * anew whether the feed may be seen.
 */
#include "game/features/battle/hud/chat/BattleChatPanel.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/features/battle/hud/chat/BattleChatPanelItem.h"
#include "game/features/battle/hud/table/StatTableObserver.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"

using engine::On;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

COMPONENT(BattleChatPanel, _itemsParent, _itemPrefab, _itemsDirection, _itemHeight, _distanceBetweenItems, _statTable);

void BattleChatPanel::OnWake() {
    using enum EventId;
    Instance = this;
    // Rows must exist before the first line arrives: AddItem trims the history to the number of
    // rows, so with none it would drop the line at once.
    CreateItems();
    InterfaceModuleBase::OnWake();
    Dispatcher::Subscribe(TankKilledInfo, On<&BattleChatPanel::OnTankKilledInfo>(this));
    Dispatcher::Subscribe(TankKilled, On<&BattleChatPanel::OnTankKilled>(this));
    Dispatcher::Subscribe(BattleChatCommand, On<&BattleChatPanel::OnChatCommand>(this));
    Dispatcher::Subscribe({OnStatTableChangeVisibility, StatTableHideClick, OnBattleChatCommandsChangeVisibility,
                           OnBattleSettingsChangeVisibility},
                          On<&BattleChatPanel::FollowWindows>(this));
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        On<&BattleChatPanel::OnMessageBox>(this));
}

void BattleChatPanel::CreateItems() {
    // With the default 60 and 10 and the downward direction the step is -70, which puts the rows
    // at 0, -70 and -140.
    const float step = (_itemHeight + _distanceBetweenItems) * (_itemsDirection ? -1.f : 1.f);
    for (int index = 0; index < BATTLE_CHAT_PANEL_ITEMS_MAX_COUNT; ++index) {
        engine::SceneObject& item = _itemPrefab.CopyTo(*_itemsParent);
        item.SetPosition({0, step * float(index), 0});
        _items.emplace_back(item.Get<BattleChatPanelItem>())->Hide();
    }
}

void BattleChatPanel::OnFrame() {
    // Catches a table that comes to cover the feed without one of the window events. This check
    // just hides; FollowWindows brings the feed back.
    if (IsActive() && IsUnderTable()) Hide();
}

void BattleChatPanel::AddItem(const BattleChatPanelItemData& line) {
    if (!BattleController::Instance) return;
    _itemsData.push_front(line);
    if (_itemsData.size() > _items.size()) _itemsData.pop_back();
    UpdateChatItems();
}

void BattleChatPanel::UpdateChatItems() {
    for (std::size_t index = 0; index < _items.size(); ++index) {
        // A row past the end of the history, or one whose line has expired, is hidden; Setup may
        // still hide a row for its own reasons.
        if (index < _itemsData.size() && _itemsData[index].IsLive()) _items[index]->Setup(_itemsData[index]);
        else _items[index]->Hide();
    }
}

void BattleChatPanel::OnTankKilled(const KillEvent& kill) {
    const auto [victimId, killerId] = kill;
    for (const int playerId : {_lastDamage.victimId, victimId, killerId})
        if (playerId == 0 || !BattleController::FindVehicle(playerId)) return;
    // The shell type is taken over only if the remembered damage belongs to this victim; otherwise
    // 0 is stored.
    AddItem({.photonPlayerId = killerId,
             .messageId = victimId,
             .showingTime = engine::Time().real,
             .isNecrolog = true,
             .whatKilledme = _lastDamage.victimId == victimId ? _lastDamage.shellType : 0,
             .veh = BattleController::FindVehicle(killerId)});
}

void BattleChatPanel::OnChatCommand(const EventInfo_U& payload) {
    const auto command = BattleChatCommands::Read(payload);
    if (!command) return;
    AddItem({.photonPlayerId = command->senderId,
             .messageId = int(command->id),
             .showingTime = engine::Time().real,
             .veh = BattleController::FindVehicle(command->senderId)});
}

bool BattleChatPanel::IsUnderTable() const { return StatTable::OnScreen() && !_statTable->IsHideRight(); }

/// Checks all windows, because one that opens closes another.
void BattleChatPanel::FollowWindows() {
    SetActive(!IsUnderTable() && !BattleChatCommands::OnScreen() && !BattleSettings::OnScreen() && !_isMessageBoxShown);
}

void BattleChatPanel::OnMessageBox(const MessageBoxChangeVisibilityMessage& message) {
    // Kept in a field because later window events must respect the box too, and they bring no word
    // of it.
    _isMessageBoxShown = message.IsActive;
    FollowWindows();
}
