#pragma once
#include "engine/Engine.h"

/// The state that the hangar's controller, its parts and its pages share. They include this, not the controller.
class HangarState {
public:
    /// None outside the hangar.
    static inline engine::Ref<HangarState> Current;
    /// True until the run's first hangar is left, and again after the battle tutorial.
    static inline engine::PerRun<bool> FirstEnter{true};
    /// Once a second while the hangar is open, with GameData::CurrentTimeStamp. Each hangar begins without listeners.
    static inline engine::PerRun<engine::Event<double>> OnTimerTick;

    /// Whether the shops are loaded and the player's figures shown.
    bool IsInitialized() const { return _isInitialized; }

    /// A purchase is on its way to the server: no other may begin, and Back does not offer to quit.
    bool isWaitingForSaving = false;

protected:
    ~HangarState() = default;

    bool _isInitialized = false;
};
