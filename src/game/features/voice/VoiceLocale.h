#pragma once
#include "game/common/localization/LocalizationLanguage.h"
#include "game/features/voice/VoiceClip.h"

/// The announcer's lines in one language.
struct VoiceLocale {
    Novaru::Core::Localization::Common::LocalizationLanguage language{};
    std::vector<VoiceClip> clips;
};

RECORD(VoiceLocale, language, clips);
