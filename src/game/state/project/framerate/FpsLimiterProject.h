#pragma once
#include "game/state/project/framerate/FPSLimiterDataContainer.h"

namespace Novaru::ProjectLayer::FpsLimiter {

/// Holds the limits of the frame rate, and the one recommended for this device.
class FpsLimiterProject : public engine::Service {
public:
    explicit FpsLimiterProject(FPSLimiterDataContainer& limits) : _limits(&limits) {}

    const FPSLimiterDataContainer& Limits() const { return *_limits; }
    /// The recommended frame rate limit for battles; below 1 the device needs none.
    int RecommendedBattleFPS() const { return _recommendedBattleFPS; }

protected:
    void Initialize() override;

private:
    engine::Ref<FPSLimiterDataContainer> _limits;
    int _recommendedBattleFPS = 0;
};

}  // namespace Novaru::ProjectLayer::FpsLimiter
