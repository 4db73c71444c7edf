#pragma once
#include "engine/interface/controls/Button.h"
#include "game/features/hangar/entry/MapSelector.h"
#include "game/features/hangar/lobby/HangarPage.h"
#include "game/features/matchmaking/IMapPage.h"
#include "game/state/project/MapId.h"

class MapSelectionScrollbar;

/// The page "MapSelection": a frame for each map of the server's list, and the buttons of the game modes.
class MapFramesCreator : public HangarPage, public IMapPage {
public:
    /// The current instance; null outside the hangar.
    static inline engine::Ref<MapFramesCreator> Instance;

    /// The map that the server's list marks as the tutorial's. Throws if there is none.
    static MapId GetTutorialMap();
    /// Whether the server's list enables the map, regardless of the player's level.
    static bool IsEnabled(MapId mapId);
    /// Whether this build has the map: the server may list maps that came later.
    static bool HasScene(MapId mapId);
    /// The map itself; for the random map, one of the open maps. Throws if none is open then.
    static MapId GetMapForBattle(MapId mapId);
    /// Logs an error and returns null if the map has no frame.
    static MapSelector* GetMapItemById(MapId mapId);

    std::vector<MapId> AvailableMaps() const override { return _availableMaps; }
    std::vector<MapId> ShownMaps() const override;
    void SetPlayersCount(MapId map, int count, bool isWaiting) override;
    /// The buttons stay hidden where the server allows only one mode.
    void SetGameModePanelVisible(bool isVisible);

protected:
    void Create() override;
    void Init() override;

private:
    void RefreshFrames();
    void ShowGameMode();
    void UpdateGameModeButtons();
    void OnModeSelected();

    engine::Template _mapSelectionFrame;
    engine::Ref<engine::SceneObject> _mapsContainer;
    engine::Ref<MapSelectionScrollbar> _strip;
    engine::Ref<ui::ToggleGroup> _modeButtonGroup;  // button i stands for the game mode i + 1

    std::vector<MapEntry> _shownMaps;
    std::vector<engine::Ref<MapSelector>> _mapSelectionFrames;  // one for each shown map
    std::vector<MapId> _availableMaps;
    bool _isGameModePanelAllowed = true;
};
