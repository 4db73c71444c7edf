#pragma once
#include "engine/Engine.h"

namespace ui {
class Canvas;
}

/// Runs the hangar's scene.
class HangarController : public engine::Component {
public:
    /// None outside the hangar.
    static inline engine::Ref<HangarController> Instance;
    /// Until the run's first hangar is left, and again after the battle tutorial.
    static inline engine::PerRun<bool> FirstEnter{true};
    /// Once a second while the hangar is open, with GameData::CurrentTimeStamp.
    static inline engine::PerRun<engine::Event<double>> OnTimerTick;
    /// A profile has arrived while another scene was active.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    /// Whether it has finished its start.
    virtual bool IsInitialized() const = 0;
    /// What shows the hangar's interface, or none.
    virtual ui::Canvas* GuiCamera() const = 0;
};
