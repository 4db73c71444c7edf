#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class FuelBarManager;
class ProfileInfo;

/// The hangar's clock: once a second it regenerates the player's fuel and raises the tick that countdowns subscribe to.
class HangarTimer : public engine::Component {
public:
    /// Starts ticking, with the first tick at once.
    void Start();
    void RefuelByTime(double seconds);
    /// When the profile's next day begins, gives each of the player's units its double experience again.
    void CheckForNewDay();

private:
    void HangarTimerTick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<FuelBarManager> _fuelBarManager;
    float _lastTick = 0;
};
