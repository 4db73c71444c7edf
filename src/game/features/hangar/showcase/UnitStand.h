#pragma once
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/units/UserVehicle.h"

class ProfileInfo;

/// Puts the player's current unit on the hangar's stand, and makes it the one that the shops sell for.
class UnitStand : public engine::Component {
public:
    static inline engine::Ref<UnitStand> Instance;

    /// The stand stays empty for a unit that the hangar does not have.
    void ShowCurrentUnit();

protected:
    void OnWake() override;

private:
    void OnUnitsChanged();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<UserVehicle::Factory> _userVehicleFactory;
    engine::Owned<UserVehicle> _unit;
};
