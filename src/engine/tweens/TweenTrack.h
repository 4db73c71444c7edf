#pragma once
#include "engine/tweens/Tween.h"

namespace engine {

/// The state behind a Tween: its settings, and how far it has come.
class TweenTrack {
public:
    TweenTrack(const Life& owner, float seconds, Tween::Begin begin);

    bool IsRunning() const { return !_hasEnded && _owner.Holds(); }
    void Advance(double seconds) { Seek(_elapsed += seconds); }
    void Stop() { _hasEnded = true; }
    void Complete();

    Ease ease = Ease::OutQuad;
    LoopType loopType = LoopType::Restart;
    int loops = 1;
    double delay = 0;
    bool isRelative = false;
    Callback<> onComplete;

private:
    void Seek(double seconds);
    void ShowLoop(int loop, double share) const;

    Life _owner;
    double _seconds;  // of a loop
    Tween::Begin _begin;
    Tween::Show _show;
    double _elapsed = 0;
    bool _hasEnded = false;
};

}  // namespace engine
