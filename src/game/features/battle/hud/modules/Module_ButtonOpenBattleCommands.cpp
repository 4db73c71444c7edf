#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/battle/hud/chat/BattleChatCommands.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/indicators/ProgressBar.h"

using engine::On;

/// The button of the quick chat. After each own command it rests, while a bar fills, until the next may be sent.
class Module_ButtonOpenBattleCommands : public InterfaceModuleBase {
protected:
    void OnWake() override {
        if (!_profileInfo->IsBattleTutorialCompleted()) {
            Hide();
            return Owner().SetActive(false);
        }
        InterfaceModuleBase::OnWake();
        Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility,
                              On<&Module_ButtonOpenBattleCommands::GiveWayToWindow>(this));
        Dispatcher::Subscribe(EventId::BattleChatCommand, On<&Module_ButtonOpenBattleCommands::OnCommand>(this));
        _button->onDown.Add(On<&Module_ButtonOpenBattleCommands::OnPressed>(this));
        ShowDelay(0);
    }

    /// The rest goes on while a window hides the button.
    void OnFrame() override {
        if (_activationScript->Activated()) return;
        const double share =
            (engine::Time().real - _commandTime) / BattleChatCommands::BATTLE_CHAT_MESSAGE_SEND_INTERVAL;
        _activationScript->SetActivated(share >= 1);
        ShowDelay(share < 1 ? float(share) : 0);
    }

private:
    void OnPressed() const { BattleChatCommands::Instance->OnBattleChatBtnPressed(); }
    void OpenChatCommands() { BattleChatCommands::Instance->OpenChatCommands(); }

    void OnCommand(const EventInfo_U& command) {
        const int* senderId = command.Length() > 0 ? command[0].As<int>() : nullptr;
        if (!senderId || *senderId != BattleController::MyPlayerId()) return;
        _activationScript->SetActivated(false);
        _commandTime = engine::Time().real;
    }

    void ShowDelay(float share) const {
        if (_delayProgressBar) _delayProgressBar->SetPercentage(share);
    }

    engine::Ref<ui::TouchItem> _button;
    engine::Ref<ActivatedUpDownButton> _activationScript;
    engine::OptionalRef<ProgressBar> _delayProgressBar;
    double _commandTime = 0;  // when the player's last command was sent
};

COMPONENT(Module_ButtonOpenBattleCommands, _button, _activationScript, _delayProgressBar, OpenChatCommands);
