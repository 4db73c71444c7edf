/*
 * Reads settings from whichever objects currently hold them, the open volume controls or the
 * player's profile, and has a unit's materials refreshed.
 */
#include "game/state/project/SettingsValues.h"

#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/quality/IRepaintable.h"
#include "game/state/project/sound/IVolumeControls.h"

namespace {

// The hangar's controls win if both exist; the result is null if neither does.
const IVolumeControls* OpenVolumeControls() {
    return IVolumeControls::InHangar ? IVolumeControls::InHangar.Get() : IVolumeControls::InBattle.Get();
}

}  // namespace

void SettingsValues::RefreshBodykit(engine::SceneObject& object) {
    auto* bodykit = object.Get<IRepaintable>();
    // An object without IRepaintable is left as it is.
    if (!bodykit) return;
    bodykit->RefreshDefaultMaterials();
    bodykit->RefreshCurrentMaterials();
}

float SettingsValues::SoundVolume() {
    const auto* controls = OpenVolumeControls();
    return controls ? controls->SoundVolume() : 0;
}

float SettingsValues::MusicVolume() {
    const auto* controls = OpenVolumeControls();
    return controls ? controls->MusicVolume() : 0;
}

std::string SettingsValues::SerializedTransferableSettings() {
    // The profile must exist by now, since its instance is used unchecked.
    const ProfileInfo& profile = *ProfileInfo::Instance;
    return fmt::format("{}, {}", profile.PlayerName(), profile.isHideMyFlag ? "True" : "False");
}
