#pragma once
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/sound/VoiceEventKey.h"

struct EventInfo_U;
namespace ui {
class Interface;
}

/// The menu of the quick chat: six fixed commands for the team, or in a deathmatch for every human player.
class BattleChatCommands : public InterfaceModuleBase {
public:
    NAMED_ENUM_MEMBER(Id, std::int32_t, Attack, Affirmative, HelpMe, NotInterfere, Negative, Thanks);

    /// What a player has said.
    struct Command {
        int senderId;
        Id id;
    };

    /// The seconds between two commands of one player.
    static constexpr float BATTLE_CHAT_MESSAGE_SEND_INTERVAL = 15;
    static const std::map<Id, VoiceEventKey> chatVoiceDict;
    static inline engine::Ref<BattleChatCommands> Instance;

    /// Reads a BattleChatCommand's payload. None if it is faulty, or a command that only a later version knows.
    static std::optional<Command> Read(const EventInfo_U& payload);
    static bool OnScreen() { return Instance && Instance->IsActive(); }
    /// The share of the wait since the player's last command that is over: at 1 he may send the next.
    float Readiness() const;
    bool CanSend() const { return Readiness() >= 1; }
    /// Opens or closes the menu, unless the player's last command is too recent.
    void OpenChatCommands();
    /// Tells the touch controls that a button has taken the press.
    void OnBattleChatBtnPressed() const;
    void SendChatMessage(int senderId, Id command);

protected:
    void OnWake() override;
    void OnFrame() override;
    void AfterStateChange() override;

private:
    bool IsClickedBeside() const;
    void OnCommandClick(ui::TouchItem::Sender button);
    void OnOtherWindow(bool isShown);
    void OnMessageBox(const Novaru::Global::Messages::MessageBoxChangeVisibilityMessage& message);

    engine::Inject<ui::Interface> _interface;
    std::vector<engine::Ref<ui::TouchItem>> _buttons;
    std::optional<double> _lastCommandSendTime;  // real time
};
