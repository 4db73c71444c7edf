#include "game/features/hangar/crews/CrewsManager.h"

#include "game/common/logging/Log.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/ServerClock.h"
#include "game/state/config/sections/shops/CrewsGroup.h"

namespace Novaru::Core::Crews {

GameTimeStamp CrewsManager::CurrentTimeStamp() { return ServerClock::CurrentTimeStamp(); }

bool CrewsManager::IsEnabled() const { return Data() && Data()->IsEnabled; }

const Engine::CrewsGroup* CrewsManager::Data() const {
    return _gameDataContainer ? &_gameDataContainer->Crews() : nullptr;
}

void CrewsManager::Initialize() {
    if (!Data()) Analysis::Log::Error(this, "Data is null", {.color = "orange"});
    Instance = this;
    IProfileCrews::Current = this;
    _disposableTimer = engine::Interval(1).Subscribe(engine::On(this, [this] { TickEvent.Raise(CurrentTimeStamp()); }));
}

void CrewsManager::Dispose() {
    Instance = nullptr;
    IProfileCrews::Current = nullptr;
    _disposableTimer.End();
}

}  // namespace Novaru::Core::Crews
