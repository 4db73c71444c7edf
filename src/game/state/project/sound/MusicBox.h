#pragma once
#include "engine/sound/AudioSource.h"

/// The background music of the whole run: plays random tracks of the current scene, one after the other.
class MusicBox : public engine::Component {
public:
    static inline engine::Ref<MusicBox> Instance;

    /// These three do nothing without a music box.
    static void Play();
    static void Stop();
    /// Stops the music softly, unless other music follows before that.
    static void FadeOut();
    static float Volume();
    /// 0 stops the music; any other volume plays it.
    static void SetVolume(float volume);

protected:
    void OnWake() override;

private:
    using Tracks = std::vector<std::string>;
    using TracksByMap = std::map<int, Tracks>;

    void DeserializeAllTracks();
    void OnActiveSceneChanged(const std::string& scene);
    Tracks LoadMusic(std::string_view scene) const;
    void StartMusicRoutine();
    engine::Routine MusicRoutine(float length);
    engine::Routine FadingRoutine();
    std::string DrawTrackName() const;
    engine::AudioClipPointer GetRandomClip();

    engine::Inject<engine::Scenes> _scenes;
    std::string _allTracksJson;
    std::map<int, TracksByMap> _allTracks;  // by interface
    engine::Ref<engine::AudioSource> _audioSource;
    Tracks _currentSceneMusic;
    std::string _prevAudioClipName;
    engine::Routine _musicRoutine;
    bool _isPlayed = false;
};
