#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Checkout;
class ProfileInfo;

/// Acquires the standard weapon of a unit automatically: for the first unit when the hangar starts, and for every
/// purchased unit, which is then installed.
class ForceBuy : public engine::Component {
protected:
    void OnWake() override;

private:
    void OnHangarStarted();
    void OnUnitBought(int unitId);
    engine::Flow GetWeapon(int unitId, int decalId, bool thenInstall);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Checkout> _checkout;
    engine::Inject<ProfileInfo> _profileInfo;
    int _tankId = 1, _decalId = 1;
};
