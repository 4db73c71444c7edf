#include "engine/tweens/Tween.h"

#include "engine/tweens/TweenTrack.h"
#include "engine/tweens/Tweener.h"

namespace engine {

Tween::Tween(const Object& owner, float seconds, Begin begin) {
    auto track = std::make_shared<TweenTrack>(owner.LifeTime(), seconds, std::move(begin));
    _track = track;
    Tweener::Current().Add(std::move(track));
}

Tween Tween::SetEase(Ease ease) const {
    if (auto track = _track.lock()) track->ease = ease;
    return *this;
}

Tween Tween::SetDelay(float seconds) const {
    if (auto track = _track.lock()) track->delay = std::max(0.f, seconds);
    return *this;
}

Tween Tween::SetRelative() const {
    if (auto track = _track.lock()) track->isRelative = true;
    return *this;
}

Tween Tween::SetLoops(int count, LoopType type) const {
    if (auto track = _track.lock()) {
        track->loops = count < 0 ? ENDLESS : std::max(1, count);
        track->loopType = type;
    }
    return *this;
}

Tween Tween::OnComplete(Callback<> callback) const {
    if (auto track = _track.lock()) track->onComplete = std::move(callback);
    return *this;
}

bool Tween::IsRunning() const {
    auto track = _track.lock();
    return track && track->IsRunning();
}

void Tween::Stop() const {
    if (auto track = _track.lock()) track->Stop();
}

void Tween::Complete() const {
    if (auto track = _track.lock()) track->Complete();
}

}  // namespace engine
