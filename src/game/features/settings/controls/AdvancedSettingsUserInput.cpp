/*
 * Keeps five sliders and the turret type in step with the stored input settings. Loading, saving
 * and resetting the sliders all run over the pairs from Sliders(), while the turret type is an
 * integer preference handled beside them. Showing the page loads the stored values again, so
 * changes that were not submitted are dropped.
 */
#include "game/features/settings/controls/AdvancedSettingsUserInput.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/presentation/StateActiveChangeNotifier.h"
#include "game/features/settings/SettingsTabs.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Device.h"

using Novaru::Global::Messages::MessageBoxChangeVisibilityMessage;
using Stored = InputSettingsSaveLoad;

COMPONENT(AdvancedSettingsUserInput, _turretSensibility, _moveXSensibility, _moveYSensibility, _moveXDeadZone,
          _moveYDeadZone, _typeTurret, _tabs, _btnStickTab, SubmitForAdvancedInput, ResetToDefault);

void AdvancedSettingsUserInput::Create() {
    Instance = this;
    // The handler takes no message, so it reacts to each one whatever it says.
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        engine::On<&AdvancedSettingsUserInput::OnMessageBox>(this));
}

// A slider added here is loaded, saved and reset with the rest; the array's size must grow with
// it.
std::array<AdvancedSettingsUserInput::Binding, 5> AdvancedSettingsUserInput::Sliders() const {
    return {{{_turretSensibility.Get(), DeviceSettings::LOOK},
             {_moveXSensibility.Get(), DeviceSettings::SENSITIVITY_X},
             {_moveYSensibility.Get(), DeviceSettings::SENSITIVITY_Y},
             {_moveXDeadZone.Get(), DeviceSettings::DEAD_ZONE_X},
             {_moveYDeadZone.Get(), DeviceSettings::DEAD_ZONE_Y}}};
}

void AdvancedSettingsUserInput::ProfileChanged() {
    for (const auto& [slider, setting] : Sliders()) slider->SetValue(setting.Value());
    // Any number but 0 selects index 1, so a stray 7 in the preferences cannot become an index out
    // of range.
    _typeTurret->SetIndex(_preferences->GetInt(Stored::TURRET_TYPE_KEY, Stored::TURRET_TYPE_INDEX_DEFAULT) ? 1 : 0);
    _btnStickTab->SetActive(platform::Device().IsHandheld());
}

void AdvancedSettingsUserInput::OpenPage() {
    Play(Sound::Common);
    GUIPager::SetActivePage("AdvancedInputSettings", {.AddToHistory = false, .ShowBlackAlphaLayer = true});
    // The page starts on the main tab whichever was open before. Open acts as a click, so the tab
    // sound is published too.
    _tabs->Open(SettingsTabs::MAIN);
}

void AdvancedSettingsUserInput::SubmitForAdvancedInput() {
    Play(Sound::Common);
    SaveParams();
    GUIPager::Back();
}

void AdvancedSettingsUserInput::SaveParams() {
    for (const auto& [slider, setting] : Sliders()) setting.Set(slider->Value());
    _preferences->SetInt(Stored::TURRET_TYPE_KEY, _typeTurret->Index());
    _preferences->Save();
}

void AdvancedSettingsUserInput::ResetToDefault() {
    Play(Sound::Common);
    for (const auto& [slider, setting] : Sliders()) slider->SetValue(setting.byDefault);
    _typeTurret->SetIndex(Stored::TURRET_TYPE_INDEX_DEFAULT);
    // The defaults are stored at once, so leaving the page without submitting does not bring the
    // old values back.
    SaveParams();
}

void AdvancedSettingsUserInput::OnMessageBox() {
    // Without this test a message box would pull the player to the main menu from other pages as
    // well.
    if (_wrapper->Owner().IsActiveInScene()) GUIPager::SetActivePage(GUIPager::MAIN_MENU, {.AddToHistory = false});
}
