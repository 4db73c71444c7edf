/*
 * A click on a tab button plays the tab sound, then one pass over the tabs activates the page
 * paired with that button and deactivates the others. A separate handler shows the calibration
 * button only while the gyroscope is the chosen control.
 */
#include "game/features/settings/SettingsTabs.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/state/profile/ProfileEnums.h"
#include "game/ui/pages/ShowHideGUIPage.h"

using Novaru::Global::Messages::PlaySoundMessage;

RECORD(SettingsPages, SettingsPage, SettingsPageBtn);
COMPONENT(SettingsTabs, _settingsPages, _calibrateBtn, PageSelectionClick, SetCalibrateBtn);

void SettingsTabs::PageSelectionClick(ui::TouchItem::Sender button) {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::TabSelectSound});
    for (const auto& [page, pageButton] : _settingsPages) {
        const bool isChosen = pageButton.Get() == button.Get();
        // Only the page about to be shown is moved, and a page without this component is simply
        // activated.
        if (auto* movable = page->Get<ShowHideGUIPage>(); movable && isChosen) movable->MoveToDefaultPosition();
        page->SetActive(isChosen);
        pageButton->SetOn(isChosen);
    }
}

void SettingsTabs::SetCalibrateBtn(engine::Ref<ui::ToggleGroup> controlOptions) {
    _calibrateBtn->Owner().SetActive(controlOptions->Index() == int(ControlOption::gyroscope));
}
