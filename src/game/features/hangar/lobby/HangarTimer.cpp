#include "game/features/hangar/lobby/HangarTimer.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/FuelBarManager.h"
#include "game/features/hangar/shops/units/VehicleShop.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Global::Messages::HangarTimerTickMessage;

COMPONENT(HangarTimer, _fuelBarManager);

void HangarTimer::Start() {
    _lastTick = GameData::GetCorrectedTime();
    engine::CallRepeatedly(engine::On<&HangarTimer::HangarTimerTick>(this), 0, 1);
}

void HangarTimer::HangarTimerTick() {
    RefuelByTime(GameData::GetCorrectedTime() - _lastTick);
    _lastTick = GameData::GetCorrectedTime();
    _messageBrokerGlobal->Publish(HangarTimerTickMessage{std::int64_t(_lastTick)});
    HangarState::OnTimerTick->Raise(GameData::CurrentTimeStamp().seconds);
}

void HangarTimer::RefuelByTime(double seconds) {
    _profileInfo->RefuelByTime(seconds);
    _fuelBarManager->SetFilledCanAmount(engine::ToInt(_profileInfo->Fuel()));
}

void HangarTimer::CheckForNewDay() {
    if (GameData::CorrectedCurrentTimeStamp().seconds < _profileInfo->nextDayServerTime) return;
    _profileInfo->doubleExpVehicles.clear();
    for (const auto& [unitId, upgrades] : _profileInfo->vehicleUpgrades) {
        _profileInfo->doubleExpVehicles.push_back(unitId);
        VehicleShop::MarkDoubleExp(unitId);
    }
}
