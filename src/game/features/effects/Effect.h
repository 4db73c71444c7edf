#pragma once
#include "game/features/effects/PoolObject.h"

namespace VFX {

/// A pooled effect: plays when taken from its pool, and returns there by itself.
class Effect : public Pool::PoolObject {
public:
    /// Without `waitForEnd` it returns to the pool at once, and may be taken again while it still plays.
    void OnTakenFromPool(bool waitForEnd = true) override;
    void OnReturnedToPool() override {}
    void OnPreWarm() override;

    virtual void Play() = 0;
    virtual void Stop() = 0;
    virtual bool IsPlaying() const = 0;
    /// Grows each time the effect is taken from its pool. If it has changed, another user has the effect now.
    int UseNumber() const { return _useNumber; }

private:
    engine::Routine ReturnAfterEnd();

    bool _dontReturnAfterStop = false;  // templates may set it, but it has no effect
    int _useNumber = 0;
    engine::Routine _playing;
};

}  // namespace VFX
