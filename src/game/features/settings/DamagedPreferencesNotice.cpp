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
    Novaru::MessageBox::MessageBox::Show(
        {.text = Localizer::Instance->GetText(key), .callback = engine::On<&DamagedPreferencesNotice::OnClosed>(this)});
}

void DamagedPreferencesNotice::OnClosed() { _preferences->DeleteKey(engine::PREFERENCES_DAMAGE_KEY); }
