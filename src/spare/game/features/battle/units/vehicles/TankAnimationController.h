#pragma once
#include "engine/animation/Animation.h"

/// Plays single clips on the `Animation` of a vehicle's object.
class TankAnimationController : public engine::Component {
public:
    /// Fades over to the clip. A missing one, or one that is playing, is ignored.
    void PlayClip(const engine::ClipPointer& clip);
    bool IsPlaying() const { return engine::Time().scaled < _lastClipEnds; }

private:
    double _lastClipEnds = 0;
};
