#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class FuelBarManager;
class ProfileInfo;

/// The hangar's clock: once a second it refuels the player and tells everybody who counts something down.
class HangarTimer : public engine::Component {
public:
    /// The first tick comes at once.
    void Start();
    void RefuelByTime(double seconds);
    /// From the profile's next day on, each unit of the player earns double experience.
    void CheckForNewDay();

private:
    void HangarTimerTick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<FuelBarManager> _fuelBarManager;
    float _lastTick = 0;
};
