/*
 * Hands presses on a button to the quick chat and shows how far the pause after a command has run.
 * OnFrame reads the readiness from BattleChatCommands and sets both the button and the bar from
 * it, so the module keeps no timer of its own.
 */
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
        // Before the tutorial is completed the object is switched off, and the return comes ahead
        // of the base class's OnWake and of every subscription.
        if (!_profileInfo->IsBattleTutorialCompleted()) {
            Hide();
            return Owner().SetActive(false);
        }
        InterfaceModuleBase::OnWake();
        Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility,
                              On<&Module_ButtonOpenBattleCommands::GiveWayToWindow>(this));
        _button->onDown.Add(On<&Module_ButtonOpenBattleCommands::OnPressed>(this));
        ShowDelay(0);
    }

    /// The rest goes on while a window hides the button.
    void OnFrame() override {
        const float readiness = BattleChatCommands::Instance->Readiness();
        const bool isReady = readiness >= 1;
        // Once the button is active again there is nothing left to change. The first ready frame
        // still gets past this line, which activates the button and sets the bar back to 0; before
        // that, a readiness of 0.4 puts the bar at 0.4.
        if (isReady && _activationScript->Activated()) return;
        _activationScript->SetActivated(isReady);
        ShowDelay(isReady ? 0 : readiness);
    }

private:
    void OnPressed() const { BattleChatCommands::Instance->OnBattleChatBtnPressed(); }
    void OpenChatCommands() { BattleChatCommands::Instance->OpenChatCommands(); }

    void ShowDelay(float share) const {
        if (_delayProgressBar) _delayProgressBar->SetPercentage(share);
    }

    engine::Ref<ui::TouchItem> _button;
    engine::Ref<ActivatedUpDownButton> _activationScript;
    engine::OptionalRef<ProgressBar> _delayProgressBar;
};

COMPONENT(Module_ButtonOpenBattleCommands, _button, _activationScript, _delayProgressBar, OpenChatCommands);
