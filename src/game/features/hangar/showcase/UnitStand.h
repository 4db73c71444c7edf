#pragma once
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/units/UserVehicle.h"

class ProfileInfo;

/// Puts the player's current unit on the hangar's stand, and makes it the shops' current unit.
class UnitStand : public engine::Component {
public:
    static inline engine::Ref<UnitStand> Instance;

    /// Shows the current unit; the stand stays empty if the hangar has no object for it.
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
