#pragma once
#include "game/state/project/IHangar.h"

/// The state that the hangar's controller, its parts and its pages share. They include this, not the controller.
class HangarState : public IHangar {
public:
    /// Null outside the hangar.
    static inline engine::Ref<HangarState> Current;
    /// True until the run's first hangar is left, and again after the battle tutorial.
    static inline engine::PerRun<bool> FirstEnter{true};

    bool IsInitialized() const override { return _isInitialized; }

    /// True while `Checkout` waits for the server: no other purchase may begin, and Back does not offer to quit.
    bool isWaitingForSaving = false;

protected:
    ~HangarState() = default;

    bool _isInitialized = false;
};
