/*
 * Reports at start that the preferences file was damaged. The damage mark is read from the
 * preferences and picks one of two messages. It is deleted only after the player has read the
 * message, so a notice cut short leaves it in place.
 */
#include "game/features/settings/DamagedPreferencesNotice.h"

#include "engine/storage/PreferencesDamage.h"
#include "game/common/localization/Localizer.h"
#include "game/ui/messagebox/MessageBox.h"

using engine::PreferencesDamage;

COMPONENT(DamagedPreferencesNotice);

void DamagedPreferencesNotice::OnStart() {
    const auto damage = PreferencesDamage(_preferences->GetInt(engine::PREFERENCES_DAMAGE_KEY));
    if (damage == PreferencesDamage::None) return;
    const char* key = damage == PreferencesDamage::RestoredFromBackup ? "MB_PreferencesRestored" : "MB_PreferencesLost";
    Tell(Localizer::Instance->GetText(key));
}

engine::Flow DamagedPreferencesNotice::Tell(std::string text) {
    co_await Novaru::MessageBox::MessageBox::ShowUntilRead(std::move(text));
    _preferences->DeleteKey(engine::PREFERENCES_DAMAGE_KEY);
}
