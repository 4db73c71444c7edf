#include "game/state/project/GameManager.h"

#include "game/state/project/Project.h"
#include "realtime/LocalPlayer.h"

GameManager::MapId GameManager::CurrentMap() {
    const std::string& scene = engine::Scenes::Current().ActiveName();
    if (auto map = engine::FromName<MapId>(scene)) return *map;
    throw std::invalid_argument("the scene '" + scene + "' has no map id");
}

std::string GameManager::CurrentResourcesFolder() {
    return std::string(engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()));
}

void GameManager::SetPropertiesNUll() {
    if (!realtime::LocalPlayer::Instance) return;
    realtime::Table properties;
    for (const char* key : {"hl", "at", "ra", "sp", "rf", "ir", "sc", "dt", "kl"}) properties.Set(key, {});
    realtime::LocalPlayer::Instance->SetCustomProperties(properties);
}
