#pragma once
#include "game/common/exchange/Services.h"
#include "game/state/project/framerate/FPSLimiterDataContainer.h"

namespace engine {
class Screen;
}

/// Limits the frame rate of hangar and battle from within a scene, with limits of its own and no verdict on the device.
class FpsLimitedEditor : public Novaru::ProjectLayer::FpsLimiter::FPSLimiterDataContainer {
public:
    double DefaultRefreshRate() const;
    void OnHangarInit();
    void OnWentToBattle();

protected:
    void OnWake() override;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::Screen> _screen;
};
