#pragma once
#include "game/features/effects/PoolObject.h"

namespace VFX {

/// A pooled effect: plays when it is taken, and returns by itself.
class Effect : public Pool::PoolObject {
public:
    /// Without waiting for its end it is back in the pool at once, and may be handed out again while it plays.
    void OnTakenFromPool(bool waitForEnd = true) override;
    void OnReturnedToPool() override {}
    void OnPreWarm() override;

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual bool IsPlaying() const = 0;

private:
    engine::Routine ReturnAfterEnd();

    bool _dontReturnAfterStop = false;  // templates may set it, but it has no effect
    engine::Routine _playing;
};

}  // namespace VFX
