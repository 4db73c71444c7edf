#include "engine/tweens/TweenTrack.h"

namespace engine {

namespace {
constexpr double TOLERANCE = 1e-6;              // sums of frame times are not exact
constexpr double SHORTEST_ENDLESS_LOOP = 1e-2;  // bounds the loops of one frame
}  // namespace

TweenTrack::TweenTrack(const Life& owner, float seconds, Tween::Begin begin)
    : _owner(owner), _seconds(std::isfinite(seconds) ? std::max(0.f, seconds) : 0), _begin(std::move(begin)) {}

void TweenTrack::AddPart(std::shared_ptr<TweenTrack> part, bool isJoined) {
    if (part.get() == this || part->_isPart || _isPart)
        throw std::logic_error("a tween joins one sequence, after it has got its own parts");
    part->_isPart = true;
    if (part->loops == Tween::ENDLESS) part->loops = 1;
    if (!isJoined) _lastStart = _seconds;
    _seconds = std::max(_seconds, _lastStart + part->delay + part->PlayedSeconds());
    _parts.push_back({std::move(part), _lastStart});
}

void TweenTrack::Advance(const Clock& clock) {
    _elapsed += isUnscaled ? clock.unscaledDelta : clock.delta;
    Seek(_elapsed);
}

void TweenTrack::Stop() {
    _hasEnded = true;
    for (const Part& part : _parts) part.track->Stop();
}

void TweenTrack::Complete() {
    if (loops == Tween::ENDLESS) loops = _loopsDone + 1;
    Seek(delay + PlayedSeconds());
    Stop();
}

double TweenTrack::LoopSeconds() const {
    return loops == Tween::ENDLESS ? std::max(_seconds, SHORTEST_ENDLESS_LOOP) : _seconds;
}

/// Goes to a time, through the end of every loop on the way. Any callback may stop or complete it meanwhile.
void TweenTrack::Seek(double seconds) {
    if (!IsRunning()) return;
    if (seconds + TOLERANCE < delay) return Rewind();
    const bool isAtEnd = seconds + TOLERANCE >= delay + PlayedSeconds();
    const double played = isAtEnd ? PlayedSeconds() : std::max(0., seconds - delay);
    const bool isNew = std::exchange(_shown, played) != played;
    if (!isNew && (_isPart || !isAtEnd)) return;
    if (_begin) _show = std::exchange(_begin, {})(isRelative);

    const int loopsDue = isAtEnd ? loops : ToInt((played + TOLERANCE) / LoopSeconds());
    _loopsDone = std::min(_loopsDone, loopsDue);  // a yoyo sequence runs its parts backwards
    while (_loopsDone < loopsDue && IsRunning()) {
        const int loop = _loopsDone;
        ShowLoop(loop, 1);
        if (!IsRunning()) return;
        _loopsDone = loop + 1;
        onStep();
        const bool startsOver = _loopsDone != loops && (loopType == LoopType::Restart || _loopsDone % 2 == 0);
        if (startsOver && IsRunning())
            for (std::size_t i = _parts.size(); i-- > 0;) _parts[i].track->Rewind();
    }
    if (!IsRunning()) return;
    if (!isAtEnd) return ShowLoop(_loopsDone, played / LoopSeconds() - _loopsDone);
    _hasEnded = !_isPart;
    onComplete();
}

/// Puts back the start value, if it has begun.
void TweenTrack::Rewind() {
    if (!IsRunning() || std::exchange(_shown, BEFORE_START) == BEFORE_START) return;
    _loopsDone = 0;
    if (_show) _show(0);
    for (std::size_t i = _parts.size(); i-- > 0;) _parts[i].track->Rewind();
}

void TweenTrack::ShowLoop(int loop, double share) {
    const bool isBackwards = loopType == LoopType::Yoyo && loop % 2 == 1;
    const double time = isBackwards ? 1 - share : share;
    const double way = ease == Ease::Linear ? Clamp(time, 0, 1) : Eased(ease, float(time));
    if (_show) _show(float(way));
    for (std::size_t i = 0; i < _parts.size() && IsRunning(); ++i) {
        const Part part = _parts[isBackwards ? _parts.size() - 1 - i : i];
        part.track->Seek(way * _seconds - part.start);
    }
}

}  // namespace engine
