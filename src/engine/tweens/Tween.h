#pragma once
#include "engine/Engine.h"
#include "engine/tweens/Ease.h"

namespace engine {

class TweenTrack;

/// Whether a repeat starts from the beginning again, or runs there and back.
NAMED_ENUM(LoopType, int, Restart, Yoyo)

/// A handle to a change of a value over time; `Tweens.h` has the functions that start one. The change runs by itself,
/// also when the handle is dropped, and ends with its owner. A handle to one that has ended ignores every call.
class Tween {
public:
    static constexpr int ENDLESS = -1;
    /// Shows the value at a share of its way.
    using Show = std::function<void(float share)>;
    /// Called once, when the delay is over: reads the start value. A relative tween adds its goal to that.
    using Begin = std::function<Show(bool isRelative)>;

    Tween() = default;
    Tween(const Object& owner, float seconds, Begin begin);

    // ---- settings, to be made right after the start
    /// The default is OutQuad.
    Tween SetEase(Ease ease) const;
    Tween SetDelay(float seconds) const;
    Tween SetRelative() const;
    /// Each way of a yoyo counts as one. A negative count is endless.
    Tween SetLoops(int count, LoopType type = LoopType::Restart) const;
    /// Called after the last loop, but not when it is stopped.
    Tween OnComplete(Callback<> callback) const;

    bool IsRunning() const;
    /// Ends it, and leaves the value where it is.
    void Stop() const;
    /// Ends it at its goal, and calls back.
    void Complete() const;

private:
    std::weak_ptr<TweenTrack> _track;
};

}  // namespace engine
