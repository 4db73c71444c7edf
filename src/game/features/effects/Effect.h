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
    /// Counts how often it was taken: tells whoever keeps it whether it has gone to somebody else.
    int UseNumber() const { return _useNumber; }

private:
    engine::Routine ReturnAfterEnd();

    bool _dontReturnAfterStop = false;  // templates may set it, but it has no effect
    int _useNumber = 0;
    engine::Routine _playing;
};

}  // namespace VFX
