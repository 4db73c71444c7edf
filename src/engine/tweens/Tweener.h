#pragma once
#include "engine/Engine.h"

namespace engine {

class TweenTrack;

/// Keeps the running tweens, and advances them once a frame in the order of their start.
class Tweener final : public Service, public Single<Tweener> {
public:
    void Add(std::shared_ptr<TweenTrack> track) { _tracks.push_back(std::move(track)); }

protected:
    void Initialize() override { FrameLoop::Current().onTween.Add(On<&Tweener::Advance>(this)); }

private:
    void Advance();

    std::vector<std::shared_ptr<TweenTrack>> _tracks;
};

}  // namespace engine
