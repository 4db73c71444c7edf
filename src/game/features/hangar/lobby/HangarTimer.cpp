#include "game/features/hangar/lobby/HangarTimer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using namespace Novaru::Global::Messages;

COMPONENT(HangarTimer);

void HangarTimer::OnWake() {
    _messageBrokerGlobal->Receive<ApplyLoadedDataMessage>().Subscribe(engine::On<&HangarTimer::OnProfileLoaded>(this));
    _messageBrokerGlobal->Receive<LastVisitUpdatedMessage>().Subscribe(
        engine::On<&HangarTimer::RefuelForTimeAway>(this));
}

void HangarTimer::Start() {
    RefuelForTimeAway();
    _lastTick = GameData::GetCorrectedTime();
    engine::CallRepeatedly(engine::On<&HangarTimer::HangarTimerTick>(this), 0, 1);
}

void HangarTimer::HangarTimerTick() {
    _profileInfo->RefuelByTime(GameData::GetCorrectedTime() - _lastTick);
    _lastTick = GameData::GetCorrectedTime();
    _messageBrokerGlobal->Publish(HangarTimerTickMessage{std::int64_t(_lastTick)});
    HangarState::OnTimerTick->Raise(GameData::CurrentTimeStamp().seconds);
}

void HangarTimer::OnProfileLoaded() {
    if (_profileInfo->MaxFuel() < 1) _profileInfo->SetMaxFuel(GameData::STANDART_FUEL_CAN_AMOUNT);
    RefuelForTimeAway();
}

void HangarTimer::RefuelForTimeAway() {
    _profileInfo->RefuelByTime(GameData::CurrentTimeStamp() - _profileInfo->lastVisit);
}

void HangarTimer::CheckForNewDay() {
    if (GameData::CorrectedCurrentTimeStamp().seconds < _profileInfo->nextDayServerTime) return;
    _profileInfo->doubleExpVehicles.clear();
    for (const auto& [unitId, upgrades] : _profileInfo->vehicleUpgrades) {
        _profileInfo->doubleExpVehicles.push_back(unitId);
        VehicleShop::MarkDoubleExp(unitId);
    }
}
