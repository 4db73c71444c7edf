#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/events/EventId.h"

class EventInfo;
namespace ui {
class Interface;
}

/// Captures the cursor while a battle is played with the mouse, and frees it for windows and at the battle's end.
/// In a battle that is played by touch it removes itself.
class CursorManager : public engine::Component {
public:
    /// Whether a panel or a message box is open that needs the cursor.
    static bool IsGUIOnScreen() { return !_openPanels->empty(); }
    static bool IsOnlyChatOnScreen() {
        return _openPanels->size() == 1 && _openPanels->contains(EventId::OnBattleChatCommandsChangeVisibility);
    }
    /// For a window that has no event of its own. False releases only this request.
    static void SetIsGUIOnScreen(bool isOnScreen) { NotePanel(EventId::ShowCursor, isOnScreen); }
    static bool UnlockButtonIsDown();
    /// True in the frame in which the cursor was captured. The mouse's movement in it was still meant for the pointer.
    static bool WasJustLocked();

    static void LockCursor() { SetLocked(true); }
    static void UnlockCursor() { SetLocked(false); }

protected:
    void OnWake() override;
    void OnDestroyed() override;

private:
    /// A panel is identified by its visibility event. None stands for the message box, which has no such event.
    using Panel = std::optional<EventId>;

    static void NotePanel(Panel panel, bool isOpen);
    static void SetLocked(bool isLocked);
    void OnMainTankAppeared();
    void OnPanel(EventId id, const EventInfo* payload);
    void OnMessageBox(const Novaru::Global::Messages::MessageBoxChangeVisibilityMessage& message);
    void OnBattleEnd();
    void Evaluate();
    void PlaceFreeCursor(bool isPlayersWish);

    static inline engine::PerRun<std::set<Panel>> _openPanels;
    static inline engine::PerRun<std::optional<std::int64_t>> _lockedInFrame;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ui::Interface> _interface;
    bool _isPlaying = false, _isBattleEnded = false;
    bool _isFreedByPlayer = false;
    double _playedUntil = 0;     // the last moment at which no window needed the cursor
    glm::vec2 _playersPlace{0};  // where he left the cursor when he freed it last
};
