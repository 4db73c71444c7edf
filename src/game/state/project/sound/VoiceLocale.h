#pragma once
#include "engine/sound/AudioClip.h"
#include "game/common/localization/LocalizationLanguage.h"

/// The announcer's clips in one language.
struct VoiceLocale {
    Novaru::Core::Localization::Common::LocalizationLanguage language{};
    std::vector<engine::AudioClipPointer> clips;
};

RECORD(VoiceLocale, language, clips);
