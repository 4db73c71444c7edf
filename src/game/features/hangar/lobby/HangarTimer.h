#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;

/// The hangar's clock. It credits the fuel that time brings: at the start, and when the profile changes, for the time
/// since the last visit, then once a second. Countdowns subscribe to its tick.
class HangarTimer : public engine::Component {
public:
    /// Starts ticking, with the first tick at once.
    void Start();
    /// When the profile's next day begins, gives each of the player's units its double experience again, and saves the
    /// profile: the server answers with the day's spins, tasks and bonus.
    void CheckForNewDay();

protected:
    void OnWake() override;

private:
    void OnProfileLoaded();
    void RefuelForTimeAway();
    void HangarTimerTick();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    double _lastTick = 0, _nextDaySave = 0;  // by the server's clock
};
