#pragma once
#include "engine/tweens/Tween.h"

namespace engine {

/// The state behind a Tween: its settings, how far it has come, and for a sequence its parts.
class TweenTrack {
public:
    TweenTrack(const Life& owner, float seconds, Tween::Begin begin = {});

    bool IsRunning() const { return !_hasEnded && _owner.Holds(); }
    /// Whether a sequence drives it.
    bool IsPart() const { return _isPart; }
    void AddPart(std::shared_ptr<TweenTrack> part, bool isJoined);

    void Advance(const Clock& clock);
    void Stop();
    void Complete();

    Ease ease = Ease::OutQuad;
    LoopType loopType = LoopType::Restart;
    int loops = 1;
    double delay = 0;
    bool isRelative = false, isUnscaled = false;
    Callback<> onStep, onComplete;

private:
    struct Part {
        std::shared_ptr<TweenTrack> track;
        double start;
    };
    static constexpr double BEFORE_START = -1;

    double LoopSeconds() const;
    double PlayedSeconds() const { return loops == Tween::ENDLESS ? INFINITY : LoopSeconds() * loops; }
    void Seek(double seconds);
    void Rewind();
    void ShowLoop(int loop, double share);

    Life _owner;
    double _seconds;
    Tween::Begin _begin;
    Tween::Show _show;
    std::vector<Part> _parts;
    double _lastStart = 0;  // of the part that was appended last

    double _elapsed = 0;
    double _shown = BEFORE_START;  // seconds since the end of the delay
    int _loopsDone = 0;
    bool _isPart = false, _hasEnded = false;
};

}  // namespace engine
