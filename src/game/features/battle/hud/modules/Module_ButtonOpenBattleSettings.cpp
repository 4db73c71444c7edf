/*
 * Passes a press on the button to BattleSettings and ties the button's visibility to two events:
 * the own unit's appearance shows it, and the score table's changes go to GiveWayToWindow.
 */
#include "engine/interface/controls/TouchItem.h"
#include "game/features/battle/hud/BattleSettings.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/events/Dispatcher.h"

using engine::On;

/// The button that opens the battle's settings. It comes with the own unit, and gives way to the score table.
class Module_ButtonOpenBattleSettings : public InterfaceModuleBase {
protected:
    void OnWake() override {
        InterfaceModuleBase::OnWake();
        _btnBattleSettings->onDown.Add(On<&Module_ButtonOpenBattleSettings::OnPressed>(this));
        Dispatcher::Subscribe(EventId::MainTankAppeared, On<&Module_ButtonOpenBattleSettings::Show>(this));
        Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility,
                              On<&Module_ButtonOpenBattleSettings::GiveWayToWindow>(this));
    }

private:
    void OnPressed() const { BattleSettings::Instance->OnBattleSettingsBtnPressed(); }
    // It is listed in COMPONENT, so renaming it means changing that line too; OnPressed is bound
    // in OnWake instead.
    void OpenBattleSettings() { BattleSettings::Instance->OpenBattleSettings(); }

    engine::Ref<ui::TouchItem> _btnBattleSettings;
};

COMPONENT(Module_ButtonOpenBattleSettings, _btnBattleSettings, OpenBattleSettings);
