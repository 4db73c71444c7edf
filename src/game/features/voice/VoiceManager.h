#pragma once
#include "game/features/voice/VoiceLocale.h"

class ProfileInfo;

/// The lines of a voice set. It speaks one at a time, and decides which of them gives way.
class VoiceManager : public engine::Component {
public:
    /// Does nothing if the set has no such line in the player's language.
    void Play(VoiceEventKey key);

    /// The line of a delivered module waits so many seconds, if it uses the delay.
    bool useDelay = false;
    float delayBefore = 0;
    /// While the own unit crashes, nothing is said but that.
    bool isCrashing = false;

protected:
    void OnWake() override;

private:
    using Language = Novaru::Core::Localization::Common::LocalizationLanguage;

    engine::Inject<ProfileInfo> _profileInfo;
    std::vector<VoiceLocale> _locales;
    std::map<std::pair<Language, VoiceEventKey>, VoiceClip> _clips;
    const VoiceClip* _previousClip = nullptr;  // the one of _clips that was started last
};
