#include "game/features/hangar/entry/MapFramesCreator.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/entry/MapSelectionScrollbar.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"

using namespace Novaru::Global::Messages;
using engine::On;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::GameMode;

COMPONENT(MapFramesCreator, _mapSelectionFrame, _mapsContainer, _strip, _modeButtonGroup, OnModeSelected);

namespace {

/// The server's list, without the maps that this build does not know.
std::vector<MapEntry> ListedMaps() {
    std::vector<MapEntry> maps;
    for (const engine::Json& item : GameData::Instance->mapsList.Items()) {
        const JsonPrefs entry(item);
        const auto id = engine::FromNumber<MapId>(entry.ValueInt("mapId", -1));
        if (!id) continue;
        maps.push_back({.id = *id,
                        .level = entry.ValueInt("mapLevel"),
                        .fuelRequired = entry.ValueInt("fuelRequired"),
                        .isEnabled = entry.ValueBool("isEnabled"),
                        .isTutorial = entry.ValueBool("tutorMap")});
    }
    return maps;
}

}  // namespace

void MapFramesCreator::Create() {
    Instance = this;
    IMapPage::Current = this;
    _messageBrokerGlobal->Receive<GameModeChangedMessage>().Subscribe(On<&MapFramesCreator::ShowGameMode>(this));
    _messageBrokerGlobal->Receive<PlayerLevelChangedMessage>().Subscribe(On<&MapFramesCreator::RefreshFrames>(this));
}

// ---- the maps

void MapFramesCreator::Init() {
    _shownMaps = ListedMaps();
    for (const MapEntry& map : _shownMaps)
        if (map.IsOpenAt(_profileInfo->Level()) && HasScene(map.id)) _availableMaps.push_back(map.id);
    if (_availableMaps.size() < 2)
        std::erase_if(_shownMaps, [](const MapEntry& map) { return map.id == MapId::random_map; });

    while (_mapSelectionFrames.size() < _shownMaps.size())
        _mapSelectionFrames.emplace_back(_mapSelectionFrame.CopyTo(*_mapsContainer).Get<MapSelector>());
    RefreshFrames();
    _strip->SetFrames(_mapSelectionFrames);
    ShowGameMode();
}

void MapFramesCreator::RefreshFrames() {
    for (std::size_t index = 0; index < _shownMaps.size(); ++index) _mapSelectionFrames[index]->Init(_shownMaps[index]);
}

std::vector<MapId> MapFramesCreator::ShownMaps() const {
    std::vector<MapId> ids(_shownMaps.size());
    std::ranges::transform(_shownMaps, ids.begin(), &MapEntry::id);
    return ids;
}

void MapFramesCreator::SetPlayersCount(MapId map, int count, bool isWaiting) {
    if (MapSelector* frame = GetMapItemById(map)) frame->SetPlayersCount(count, isWaiting);
}

MapId MapFramesCreator::GetTutorialMap() {
    for (const MapEntry& map : ListedMaps())
        if (map.isTutorial) return map.id;
    throw std::out_of_range("Tutorial map not selected in admin panel");
}

bool MapFramesCreator::IsEnabled(MapId mapId) {
    return std::ranges::any_of(ListedMaps(), [&](const MapEntry& map) { return map.id == mapId && map.isEnabled; });
}

bool MapFramesCreator::HasScene(MapId mapId) {
    return engine::Resources::Current().Find(engine::Format("scenes/{0}.scene", mapId)).has_value();
}

MapId MapFramesCreator::GetMapForBattle(MapId mapId) {
    if (mapId != MapId::random_map) {
        engine::LogLine(engine::Format("Go to map {0}.", mapId));
        return mapId;
    }
    engine::LogLine(engine::Format("Go to map {0}, Chosen random map", mapId));
    const std::vector<MapId>& maps = Instance->_availableMaps;
    return maps.at(std::size_t(engine::Random::Current().Range(0, int(maps.size()))));
}

MapSelector* MapFramesCreator::GetMapItemById(MapId mapId) {
    if (!Instance) {
        Log::Error("GetMapItemById(). Instance == null!");
        return nullptr;
    }
    for (const auto& frame : Instance->_mapSelectionFrames)
        if (frame->MapId() == mapId) return frame.Get();
    Log::Error(engine::Format("GetMapItemById(). Not Found mapId {0}", mapId));
    return nullptr;
}

// ---- the game modes

void MapFramesCreator::SetGameModePanelVisible(bool isVisible) {
    _isGameModePanelAllowed = isVisible;
    UpdateGameModeButtons();
}

void MapFramesCreator::ShowGameMode() {
    _modeButtonGroup->SetIndex(std::max(int(_projectData->Mode()) - 1, 0));
    UpdateGameModeButtons();
}

void MapFramesCreator::UpdateGameModeButtons() {
    int mode = 0, shownCount = 0;
    for (engine::SceneObject* button : _modeButtonGroup->Owner().Children()) {
        button->SetActive(std::ranges::count(_gameData->rules.gameModes, GameMode(++mode)) > 0);
        shownCount += button->IsActive();
    }
    _modeButtonGroup->Owner().SetActive(_isGameModePanelAllowed && shownCount > 1);
}

void MapFramesCreator::OnModeSelected() {
    const auto mode = GameMode(_modeButtonGroup->Index() + 1);
    if (mode != _projectData->Mode()) _projectData->SetMode(mode);
    Play(Sound::TabSelectSound);
    ShowGameMode();  // until the battle tutorial is done, the mode stays as it is
}
