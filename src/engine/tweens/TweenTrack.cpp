#include "engine/tweens/TweenTrack.h"

namespace engine {

static constexpr double TOLERANCE = 1e-6;  // sums of frame times are not exact

TweenTrack::TweenTrack(const Life& owner, float seconds, Tween::Begin begin)
    : _owner(owner), _seconds(std::isfinite(seconds) ? std::max(0.f, seconds) : 0), _begin(std::move(begin)) {}

void TweenTrack::Complete() {
    if (loops == Tween::ENDLESS) loops = 1;
    Seek(delay + _seconds * loops);
}

/// Goes to a time. Both the change of the value and the callback may stop or complete it meanwhile.
void TweenTrack::Seek(double seconds) {
    if (!IsRunning() || seconds + TOLERANCE < delay) return;
    if (_begin) _show = std::exchange(_begin, {})(isRelative);
    const double played = std::max(0., seconds - delay);
    const bool isOver = _seconds == 0 || (loops != Tween::ENDLESS && played + TOLERANCE >= _seconds * loops);
    if (!isOver) {
        const int loop = ToInt((played + TOLERANCE) / _seconds);
        return ShowLoop(loop, played / _seconds - loop);
    }
    ShowLoop(std::max(loops, 1) - 1, 1);
    if (!IsRunning()) return;
    _hasEnded = true;
    onComplete();
}

void TweenTrack::ShowLoop(int loop, double share) const {
    const bool isBackwards = loopType == LoopType::Yoyo && loop % 2 == 1;
    _show(Eased(ease, float(isBackwards ? 1 - share : share)));
}

}  // namespace engine
