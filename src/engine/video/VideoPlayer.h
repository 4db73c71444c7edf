#pragma once
#include "engine/sound/AudioSource.h"
#include "engine/video/Film.h"

namespace engine {

class RenderTexture;

/// Downloads a film and plays it once, in real time, whether or not it is seen and heard. The sound comes from the
/// `AudioSource` of its object, with the film's own volume.
class VideoPlayer final : public Component {
public:
    /// A preparation that takes longer has failed.
    static constexpr double LONGEST_PREPARATION = 15;

    /// An "http:" or "https:" address; any other is a failed preparation.
    std::string url;

    /// Stops, forgets its film and gets the one at `url`. `onPrepared` or `onFailed` follows, never inside the call.
    void Prepare();
    bool IsPrepared() const { return _film != nullptr; }
    /// Its prepared film from the beginning. `onStarted` follows in a later frame, and `onEnded` after the last
    /// picture.
    void Play();
    bool IsPlaying() const { return _isPlaying; }
    /// Also forgets its film, and gives up a preparation.
    void Stop();

    /// All are 0 without a film.
    int FrameCount() const { return _film ? int(_film->pictures.frames.size()) : 0; }
    glm::ivec2 Size() const { return _film ? _film->pictures.size : glm::ivec2(0); }
    /// The picture that it has got to, from 0 on, and the seconds into the film.
    int Frame() const;
    double Position() const;
    void SetVolume(float volume);
    /// Where it shows its pictures; none at first.
    void SetTargetTexture(Ref<RenderTexture> texture) { _targetTexture = texture; }

    Event<> onPrepared, onStarted, onEnded;
    /// With the reason.
    Event<const std::string&> onFailed;

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnDisabled() override { Stop(); }

private:
    struct LoadedFilm {
        Film pictures;
        AudioClipPointer sound;  // none: it is silent
    };
    using FilmPointer = std::shared_ptr<const LoadedFilm>;
    static FilmPointer Read(std::string_view bytes);
    static Task<FilmPointer> Get(std::string url, PartOfWait = {});
    Flow Load(std::string url, CancelToken token);
    Routine ShowPictures();
    void EndPlaying();

    Ref<RenderTexture> _targetTexture;
    Ref<AudioSource> _sound;
    FilmPointer _film;
    CancelSource _preparation;
    Routine _showing;
    bool _isPlaying = false;
    std::optional<double> _startTime;  // on the real clock; none before its first frame
};

}  // namespace engine
