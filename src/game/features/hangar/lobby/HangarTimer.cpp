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

static constexpr double DAY_SAVE_INTERVAL = 60;

void HangarTimer::OnWake() {
    _messageBrokerGlobal->Receive<ApplyLoadedDataMessage>().Subscribe(engine::On<&HangarTimer::OnProfileLoaded>(this));
    _messageBrokerGlobal->Receive<LastVisitUpdatedMessage>().Subscribe(
        engine::On<&HangarTimer::RefuelForTimeAway>(this));
}

void HangarTimer::Start() {
    RefuelForTimeAway();
    _lastTick = GameData::CurrentTimeStamp().seconds;
    engine::CallRepeatedly(engine::On<&HangarTimer::HangarTimerTick>(this), 0, 1);
}

void HangarTimer::HangarTimerTick() {
    const double now = GameData::CurrentTimeStamp().seconds;
    _profileInfo->RefuelByTime(now - std::exchange(_lastTick, now));
    _messageBrokerGlobal->Publish(HangarTimerTickMessage{std::int64_t(GameData::GetCorrectedTime())});
    HangarState::OnTimerTick->Raise(now);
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
    // The save is repeated at intervals, as the server's day may begin a little later than the client's.
    if (_profileInfo->nextDayServerTime <= 0 || _lastTick < _nextDaySave) return;
    _nextDaySave = _lastTick + DAY_SAVE_INTERVAL;
    _profileInfo->SaveToServer();
}
