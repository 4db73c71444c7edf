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

Tween Tween::SetUnscaled() const {
    if (auto track = _track.lock()) track->isUnscaled = true;
    return *this;
}

Tween Tween::OnStep(Callback<> callback) const {
    if (auto track = _track.lock()) track->onStep = std::move(callback);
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

Sequence::Sequence(const Object& owner) : Tween(owner, 0, {}) { SetEase(Ease::Linear); }

Sequence Sequence::Append(const Tween& part) const { return Add(part, false); }

Sequence Sequence::Join(const Tween& part) const { return Add(part, true); }

Sequence Sequence::AppendInterval(float seconds) const {
    if (auto track = _track.lock()) track->AddPart(std::make_shared<TweenTrack>(Life::Endless(), seconds), false);
    return *this;
}

Sequence Sequence::AppendCallback(Callback<> callback) const {
    auto call = std::make_shared<TweenTrack>(Life::Endless(), 0);
    call->onComplete = std::move(callback);
    if (auto track = _track.lock()) track->AddPart(std::move(call), false);
    return *this;
}

Sequence Sequence::Add(const Tween& part, bool isJoined) const {
    auto track = _track.lock(), added = part._track.lock();
    if (track && added) track->AddPart(std::move(added), isJoined);
    return *this;
}

}  // namespace engine
