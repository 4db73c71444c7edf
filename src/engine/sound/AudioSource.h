#pragma once
#include "engine/sound/AudioClip.h"
#include "engine/sound/Curve.h"

namespace engine {

class Audio;

/// How a sound gets softer between its source's two distances.
NAMED_ENUM(AudioRolloff, int, Logarithmic, Linear, Custom)

/// Plays clips at its object. They advance in real time, heard or not, and end when it is switched off.
class AudioSource : public Component {
public:
    /// A clip that is playing.
    struct Voice {
        std::uint64_t number;
        AudioClipPointer clip;
        float volumeScale = 1;
        bool isOneShot = false;
        double time = 0;  // seconds into the clip
    };
    /// Each is read at the listener's distance as a share of `maxDistance`, and holds over the plain value.
    struct Curves {
        Curve spread, reverbZoneMix, spatialBlend, customRolloff;
    };

    const AudioClipPointer& Clip() const { return _clip; }
    /// Stops the old one.
    void SetClip(AudioClipPointer clip);
    /// Plays its clip from the beginning.
    void Play();
    /// Plays a clip once, together with the other clips of this source.
    void PlayOneShot(AudioClipPointer clip, float volumeScale = 1);
    /// Ends the one-shots too.
    void Stop() { _voices.clear(); }
    bool IsPlaying() const { return !_voices.empty(); }
    const std::vector<Voice>& Voices() const { return _voices; }

    float volume = 1;  // 0 to 1
    float pitch = 1;   // 2 is twice as fast, and an octave higher
    bool loop = false, playOnWake = false;
    std::string output;  // its group in the mixer

    float spatialBlend = 0;  // 0: heard the same everywhere; 1: heard from where it is
    float spread = 0;        // degrees: how wide it seems; at 180 it has no direction
    AudioRolloff rolloffMode = AudioRolloff::Logarithmic;
    float minDistance = 1, maxDistance = 500;
    Curves curves;
    /// Whether the filters on its own object, and those on the listener's, leave it alone.
    bool bypassEffects = false, bypassListenerEffects = false;
    bool bypassReverbZones = false;

protected:
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    friend class Audio;
    void Begin(AudioClipPointer clip, float volumeScale, bool isOneShot);
    void Advance(double seconds);

    Inject<Audio> _audio;
    AudioClipPointer _clip;
    std::vector<Voice> _voices;
};

}  // namespace engine
