#include "game/features/battle/input/CursorManager.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Hand.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/input/Input.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace engine;
using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;

COMPONENT(CursorManager);

static constexpr glm::vec2 TABLES_TITLE{0, 290};

bool CursorManager::UnlockButtonIsDown() { return Novaru::Input::GetButton("UnlockMouse"); }

bool CursorManager::WasJustLocked() { return *_lockedInFrame == Time().frame; }

void CursorManager::OnWake() {
    using enum EventId;
    Dispatcher::Subscribe({OnBattleChatCommandsChangeVisibility, OnBattleSettingsChangeVisibility,
                           OnStatTableChangeVisibility, ShowCursor},
                          On<&CursorManager::OnPanel>(this));
    Dispatcher::Subscribe({BattleEnd, SquadBattleEnd, TroubleDisconnect}, On<&CursorManager::OnBattleEnd>(this));
    Dispatcher::Subscribe(MainTankAppeared, On<&CursorManager::OnMainTankAppeared>(this));
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        On<&CursorManager::OnMessageBox>(this));
    NotePanel(std::nullopt, Novaru::MessageBox::MessageBox::IsShown());  // one may still be open from the hangar
    Runtime::Current().onFocus.Add(On<&CursorManager::Evaluate>(this));
    Input::Current().onSourcesUpdate.Add(On<&CursorManager::Evaluate>(this));
}

void CursorManager::OnDestroyed() {
    UnlockCursor();
    _openPanels->clear();
}

void CursorManager::OnMainTankAppeared() {
    if (!BattleCamera::Instance || !BattleCamera::Instance->IsMouseControlled()) return Destroy();
    _isPlaying = true;
    Evaluate();
}

void CursorManager::NotePanel(Panel panel, bool isOpen) {
    if (isOpen) _openPanels->insert(panel);
    else _openPanels->erase(panel);
}

void CursorManager::OnPanel(EventId id, const EventInfo* payload) {
    if (const auto* isOpen = dynamic_cast<const EventInfo_B*>(payload)) NotePanel(id, isOpen->bool1);
    Evaluate();
}

void CursorManager::OnMessageBox(const MessageBoxChangeVisibilityMessage& message) {
    NotePanel(std::nullopt, message.IsActive);
    Evaluate();
}

void CursorManager::OnBattleEnd() {
    _isBattleEnded = true;
    Evaluate();
}

void CursorManager::Evaluate() {
    const bool isWindowOpen = IsGUIOnScreen() || Input::Current().Player().IsGivenAway();
    const bool shallLock = _isPlaying && !_isBattleEnded && !UnlockButtonIsDown() && !isWindowOpen;
    if (shallLock) _playedUntil = Time().unscaled;
    if (shallLock == Screen::Current().isCursorLocked) return;
    const bool isPlayersWish = !isWindowOpen && !_isBattleEnded;
    // Who still fires as a window comes up would press what lies there, and Wayland does not let the cursor be moved.
    if (!shallLock && !isPlayersWish && !ui::Hand::NextPress().IsFor(_playedUntil)) return;
    if (shallLock && std::exchange(_isFreedByPlayer, false)) _playersPlace = ui::Hand::Place();
    if (!shallLock) PlaceFreeCursor(isPlayersWish);
    Dispatcher::Send(EventId::ListenCursor, EventInfo_B(false));
    SetLocked(shallLock);
    if (shallLock) Dispatcher::Send(EventId::ListenCursor, EventInfo_B(true));
}

/// Who frees it with the key finds it where he left it. For a window it comes free on the score table's title, or above
/// a team battle's lower table, where no window has a button: it would lie on one that he has not seen yet.
void CursorManager::PlaceFreeCursor(bool isPlayersWish) {
    _isFreedByPlayer = isPlayersWish;
    ui::Hand::MoveTo(isPlayersWish ? _playersPlace : TABLES_TITLE);
    if (isPlayersWish || ui::Hand::HasRested()) return;
    // He still fires, and Wayland may have left it on a button.
    for (const ui::Seen& seen : _interface->WhatIsSeen())
        if (auto* item = seen.object->Get<ui::TouchItem>()) item->Guard();
}

void CursorManager::SetLocked(bool isLocked) {
    Screen::Current().isCursorVisible = !isLocked;
    Screen::Current().isCursorLocked = isLocked;
    if (isLocked) *_lockedInFrame = Time().frame;
}
