#pragma once
#include "game/features/voice/VoiceLocale.h"

class ProfileInfo;

/// Plays the lines of a voice set, one at a time. A line interrupts the current one unless that has a higher priority.
class VoiceManager : public engine::Component {
public:
    /// Does nothing if the set has no such line in the player's language.
    void Play(VoiceEventKey key);

    /// If `useDelay` is set, the line for a delivered module is played after `delayBefore` seconds.
    bool useDelay = false;
    float delayBefore = 0;
    /// While the player's own unit crashes, only the line `Crashing` is played.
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
