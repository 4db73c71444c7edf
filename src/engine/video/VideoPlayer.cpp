#include "engine/video/VideoPlayer.h"

#include <deque>

#include "engine/async/Worker.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/Http.h"
#include "engine/sound/AudioSource.h"
#include "engine/text/Strings.h"
#include "engine/video/RenderTexture.h"

COMPONENT(engine::VideoPlayer);

namespace engine {

namespace {

bool IsWebAddress(std::string_view url) {
    const std::string_view scheme = url.substr(0, url.find("://"));
    return scheme.size() < url.size() && (EqualsIgnoringCase(scheme, "http") || EqualsIgnoringCase(scheme, "https"));
}

/// None for one that repeats the picture before it, is damaged, or has another size than its film.
ui::ImagePointer PictureOf(const Film& film, std::size_t frame) {
    if (film.frames.at(frame).empty()) return nullptr;
    auto pixels = ui::DecodePicture(film.frames.at(frame));
    if (!pixels || glm::ivec2(pixels->width, int(pixels->colors.size()) / pixels->width) != film.size) return nullptr;
    return ui::Image::FromPixels("film", pixels->width, std::move(pixels->colors));
}

}  // namespace

void VideoPlayer::OnWake() {
    _sound = &Owner().Add<AudioSource>();
    _sound->bypassEffects = _sound->bypassListenerEffects = _sound->bypassReverbZones = true;
}

// ---- preparing

void VideoPlayer::Prepare() {
    Stop();
    Load(url, _preparation.Token());
}

void VideoPlayer::Stop() {
    _preparation.Cancel();
    EndPlaying();
    _film.reset();
}

Flow VideoPlayer::Load(std::string url, CancelToken /*token*/) {
    std::string failure;
    try {
        _film = co_await Get(std::move(url));
    } catch (const std::exception& reason) {
        failure = reason.what();
    }
    if (IsPrepared()) onPrepared.Raise();
    else onFailed.Raise(failure);
}

Task<VideoPlayer::FilmPointer> VideoPlayer::Get(std::string url, PartOfWait) {
    co_await NextFrame();
    if (!IsWebAddress(url)) throw std::runtime_error("The video has no web address");
    HttpRequest request = HttpRequest::Get(std::move(url));
    request.timeout = LONGEST_PREPARATION;
    request.maxAnswerSize = Film::LARGEST_FILE;
    HttpResponse response = co_await SendWebRequest(std::move(request));
    if (!response.IsSuccess()) throw std::runtime_error("The video cannot be loaded: " + response.error);
    co_return co_await OnWorker([bytes = std::move(response.body)] { return Read(bytes); });
}

VideoPlayer::FilmPointer VideoPlayer::Read(std::string_view bytes) try {
    LoadedFilm film{ReadAvi(bytes), nullptr};
    if (!PictureOf(film.pictures, 0)) throw std::runtime_error("its first picture is damaged");
    if (auto sound = std::exchange(film.pictures.sound, {}))
        film.sound = std::make_shared<const AudioClip>("film", std::move(*sound));
    return std::make_shared<const LoadedFilm>(std::move(film));
} catch (const std::runtime_error& reason) {
    throw std::runtime_error(fmt::format("The video cannot be played: {}", reason.what()));
}

// ---- playing

void VideoPlayer::Play() {
    if (!_film) return;
    EndPlaying();
    _isPlaying = true;
}

void VideoPlayer::EndPlaying() {
    _isPlaying = false;
    _startTime.reset();
    _showing.Stop();
    if (_sound) _sound->SetClip(nullptr);
}

void VideoPlayer::SetVolume(float volume) { _sound->volume = volume; }

double VideoPlayer::Position() const { return _startTime ? Time().real - *_startTime : 0; }

int VideoPlayer::Frame() const {
    if (!_film) return 0;
    return std::min(int(Position() * _film->pictures.framesPerSecond), FrameCount() - 1);
}

void VideoPlayer::OnFrame() {
    if (!_isPlaying) return;
    if (!_startTime) {
        _startTime = Time().real;
        _sound->SetClip(_film->sound);
        _sound->Play();
        _showing = ShowPictures();
        onStarted.Raise();
    } else if (Position() >= _film->pictures.Length()) {
        EndPlaying();
        onEnded.Raise();
    }
}

/// Decodes a few pictures ahead. What there is no time for is left out.
Routine VideoPlayer::ShowPictures() {
    constexpr std::size_t PICTURES_AHEAD = 3;
    struct Coming {
        int frame;
        Task<ui::ImagePointer> picture;
    };
    std::deque<Coming> coming;
    for (int next = 0;;) {
        for (; coming.size() < PICTURES_AHEAD && next < FrameCount(); ++next) {
            next = std::max(next, Frame());
            coming.push_back(
                {next, OnWorker([film = _film, next] { return PictureOf(film->pictures, std::size_t(next)); })});
        }
        if (coming.empty()) co_return;
        const int frame = coming.front().frame;
        const ui::ImagePointer picture = co_await coming.front().picture;
        coming.pop_front();
        while (Frame() < frame) co_await NextFrame();
        const bool isLate = !coming.empty() && coming.front().frame <= Frame() && coming.front().picture.IsOver();
        if (picture && !isLate && _targetTexture) _targetTexture->SetPicture(picture);
    }
}

}  // namespace engine
