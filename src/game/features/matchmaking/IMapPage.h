#pragma once

#include "game/state/project/MapId.h"

/// The part of the hangar's map page that shows how many players are in each map's room.
class IMapPage {
public:
    /// None while the page does not exist.
    static inline engine::Ref<IMapPage> Current;

    /// The maps that the player may enter.
    virtual std::vector<MapId> AvailableMaps() const = 0;
    /// The maps that have a frame.
    virtual std::vector<MapId> ShownMaps() const = 0;
    virtual void SetPlayersCount(MapId map, int count, bool isWaiting) = 0;

protected:
    ~IMapPage() = default;
};
