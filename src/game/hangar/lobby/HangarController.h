#pragma once
#include "engine/Engine.h"
#include "game/exchange/Services.h"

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
    /// The next hangar shall open on its main menu, not on the results of a battle.
    static inline engine::PerRun<bool> IsHangarReloadRequired;

    /// Whether it has finished its start.
    bool IsInitialized() const { return _isInitialized; }
    /// What shows the hangar's interface.
    ui::Canvas* GuiCamera() const;

protected:
    void OnWake() override { Instance = this; }
    void OnStart() override { RealStart_Async(); }
    void OnDestroyed() override { *FirstEnter = false; }

private:
    engine::Flow RealStart_Async();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    bool _isInitialized = false;
};
