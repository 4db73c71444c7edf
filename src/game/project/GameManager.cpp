/*
 * Derives the map and the resources folder from names, so enumerators must be spelled like their
 * scenes and folders. A scene without a matching MapId throws.
 */
#include "game/project/GameManager.h"

#include "game/project/Project.h"

GameManager::MapId GameManager::CurrentMap() {
    const std::string& scene = engine::Scenes::Current().ActiveName();
    if (auto map = engine::FromName<MapId>(scene)) return *map;
    throw std::invalid_argument("the scene '" + scene + "' has no map id");
}

std::string GameManager::CurrentResourcesFolder() {
    return std::string(engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()));
}
